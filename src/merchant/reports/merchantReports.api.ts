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

export async function getDriverActivityReport(merchant: MobileSession, period: ReportPeriod) {
  const range = canonicalMerchantReportRange(period);
  const [answer, tenantId] = await Promise.all([
    http({ path: '/api/merchant/reports/driver-activity', query: { range }, ...call(merchant) }),
    currentTenantId(merchant),
  ]);
  return parseMerchantDriverActivity(answer, { storeId: merchant.storeId, tenantId }, range);
}

export async function getPerformanceReport(merchant: MobileSession, period: ReportPeriod) {
  const range = canonicalMerchantReportRange(period);
  const answer = await http({ path: '/api/merchant/reports/performance', query: { range }, ...call(merchant) });
  return parseMerchantPerformance(answer, merchant, range);
}
