/*
 * Reads the two merchant reports from the server and lets through only answers that pass the
 * parsers. Each request sends the server's name for the period, and the same name is then compared
 * with the answer.
 */
import { z } from 'zod';
import { readWith } from '@/core/answers';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { currentTenantId } from '@/network/workspace/merchantWorkspace.queries';
import {
  canonicalMerchantReportRange,
  parseMerchantDriverActivity,
  parseMerchantPerformance,
  type ReportPeriod,
} from './merchantReports';

/** The answers are validated below, because the rules depend on the signed-in store. */
const answer = z.unknown();

export async function getDriverActivityReport(merchant: MobileSession, period: ReportPeriod) {
  const range = canonicalMerchantReportRange(period);
  const [report, tenantId] = await Promise.all([
    http({ path: '/api/merchant/reports/driver-activity', query: { range }, ...call(merchant), answer }),
    currentTenantId(merchant),
  ]);
  // The tenant id comes from the lookup and not from the session, which may still name the
  // previous operator after a switch.
  const scope = { storeId: merchant.storeId, tenantId };
  return readWith((given) => parseMerchantDriverActivity(given, scope, range), report);
}

export async function getPerformanceReport(merchant: MobileSession, period: ReportPeriod) {
  const range = canonicalMerchantReportRange(period);
  const report = await http({ path: '/api/merchant/reports/performance', query: { range }, ...call(merchant), answer });
  // The session itself serves as the scope, since this answer carries a store id but no tenant id
  // to compare.
  return readWith((given) => parseMerchantPerformance(given, merchant, range), report);
}
