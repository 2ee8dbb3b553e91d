import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { serverNow } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { shareFile } from '@/platform/sharing';

type Cell = string | number;

/** The byte order mark at the start makes spreadsheets read the file as UTF-8, which Arabic text needs. */
export function merchantCsv(rows: Cell[][]): string {
  return `\ufeff${rows.map((row) => row.map(escapeMerchantCsvCell).join(',')).join('\r\n')}`;
}

/** Start of a cell that a spreadsheet would run as a formula. Such a cell gets an apostrophe in front. */
const FORMULA = /^(\s*[=+\-@]|[\t\r\n])/;

function escapeMerchantCsvCell(value: Cell): string {
  const text = FORMULA.test(String(value)) ? `'${value}` : String(value);
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

type MerchantCsv = {
  merchant: MobileSession;
  /** Id of the operator that the figures belong to. */
  tenantId: string | undefined;
  content: string;
  fileName: string;
  /** Title of the share dialog. */
  title: string;
  /**
   * Resolves once the screen with the figures is in front again, so that the dialog does not open over another screen.
   */
  waitForFocus: () => Promise<void>;
};

/** Shares figures of the store as a file, after the server has confirmed that this account may still read them. */
export async function shareMerchantCsv({
  merchant,
  tenantId,
  content,
  fileName,
  title,
  waitForFocus,
}: MerchantCsv): Promise<void> {
  await http({
    path: '/api/auth/whoami',
    ...call(merchant, { 'Cache-Control': 'no-cache' }),
    answer: identityOf(merchant, tenantId),
  });
  await waitForFocus();
  await shareFile({ name: fileName, type: 'text/csv', content }, title);
}

function identityOf({ authUserId, storeId, sessionId, ...merchant }: MobileSession, tenantId: string | undefined) {
  const same = (...expected: (string | undefined)[]) =>
    z
      .string()
      .min(1)
      .refine((found) => expected.includes(found));
  return z.object({
    ok: z.literal(true),
    authenticated: z.literal(true),
    session: z.object({
      id: same(authUserId),
      userId: same(authUserId),
      role: z.literal('MERCHANT'),
      isActive: z.literal(true),
      approvalStatus: z.literal('APPROVED'),
      applicationOnly: z.literal(false).nullish(),
      // After a switch to another operator, a server may go on naming the one of the sign-in.
      tenantId: same(tenantId, merchant.tenantId),
      merchantId: same(storeId),
      sessionId: same(sessionId),
      accessTokenExpiresAt: z.string().refine((expiry) => Date.parse(expiry) > serverNow()),
    }),
  });
}
