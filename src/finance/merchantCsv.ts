import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { serverNow } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { shareFile } from '@/platform/sharing';

type Cell = string | number;

/** The mark in front tells a spreadsheet that the text is not Latin. */
export function merchantCsv(rows: Cell[][]): string {
  return `\ufeff${rows.map((row) => row.map(escapeMerchantCsvCell).join(',')).join('\r\n')}`;
}

/** A spreadsheet would run a cell that begins like a formula. */
const FORMULA = /^(\s*[=+\-@]|[\t\r\n])/;

function escapeMerchantCsvCell(value: Cell): string {
  const text = FORMULA.test(String(value)) ? `'${value}` : String(value);
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

type MerchantCsv = {
  merchant: MobileSession;
  /** The operator whose figures these are. */
  tenantId: string | undefined;
  content: string;
  fileName: string;
  /** Above the apps that can take the file. */
  title: string;
  /** Waits until the person looks at the figures: nothing comes up over another screen. */
  waitForFocus: () => Promise<void>;
};

/** Hands figures of the store to another app, once the server has said that this merchant may still have them. */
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

function identityOf({ authUserId, storeId, sessionId }: MobileSession, tenantId: string | undefined) {
  const same = (expected: string | undefined) =>
    z
      .string()
      .min(1)
      .refine((found) => found === expected);
  return z.object({
    ok: z.literal(true),
    authenticated: z.literal(true),
    session: z.object({
      id: same(authUserId),
      userId: same(authUserId),
      role: z.literal('MERCHANT'),
      isActive: z.literal(true),
      approvalStatus: z.literal('APPROVED'),
      applicationOnly: z.literal(false).optional(),
      tenantId: same(tenantId),
      merchantId: same(storeId),
      sessionId: same(sessionId),
      accessTokenExpiresAt: z.string().refine((expiry) => Date.parse(expiry) > serverNow()),
    }),
  });
}
