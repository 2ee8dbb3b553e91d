import { useIsMutating, useMutation } from '@tanstack/react-query';
import { useRoute } from 'expo-router';
import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { qk } from '@/core/queryKeys';
import { requireUser, sessionGuard } from '@/core/session/guard';
import { operatorInFileName } from '@/network/workspace/merchantWorkspace.queries';
import { shareFile } from '@/platform/sharing';
import { useWaitForFocus } from '@/ui/page/useWaitForFocus';
import { sanitizeFileName } from '../pdfDocument';
import type { FinancialOverviewFilters } from './financialOverview';
import { useAccountOwner, useReadOverview } from './financialOverview.queries';

/** Label and MIME type of each format, and the first characters that prove a file to be of it. */
export const documentFormats = {
  pdf: { label: 'PDF', type: 'application/pdf', beginning: '%PDF-' },
  xlsx: {
    label: 'Excel',
    type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    beginning: 'PK',
  },
  csv: { label: 'CSV', type: 'text/csv', beginning: '' },
} as const;
export type FinancialExportFormat = keyof typeof documentFormats;

/** What a document contains: the report of one month, or the transactions of a period. It ignores the search. */
export type AccountDocument = { reportId: string } | { filters: FinancialOverviewFilters };

const TIMEOUT_MS = 60_000;
/** Number of transactions that the server puts into a document unless `take` asks for more. */
const USUAL_TAKE = 100;

/**
 * Shares the account as a file, once the screen that asked for it is in front. A screen shares one document at a time,
 * because a second share dialog would not open.
 */
export function useShareAccount() {
  const owner = useAccountOwner();
  const readOverview = useReadOverview();
  const waitForFocus = useWaitForFocus();
  const mutationKey = [...qk.finance.account(), 'document', useRoute().key];
  const isSharing = useIsMutating({ mutationKey }) > 0;

  /**
   * Number of transactions to ask the server for, so that a document contains those on all pages of the list. The list
   * may have been read a while ago, so a long one gets room for transactions that have been added since: without it,
   * the oldest would be missing.
   */
  async function takeFor({ search: _, take = USUAL_TAKE, ...filters }: FinancialOverviewFilters): Promise<number> {
    const { pageInfo } = (await readOverview({ ...filters, take, page: 1 })).financialV2;
    const known = (pageInfo?.totalPages ?? 1) * take;
    return known < USUAL_TAKE ? USUAL_TAKE : known + USUAL_TAKE;
  }

  const { mutateAsync: share } = useMutation({
    mutationKey,
    mutationFn: async ({ format, ...asked }: AccountDocument & { format: FinancialExportFormat }) => {
      const assertCurrentSession = sessionGuard();
      const user = requireUser(owner);
      const { type, beginning } = documentFormats[format];
      const locale = user.locale;
      const request = {
        ...call(user, { Accept: type }),
        timeoutMs: TIMEOUT_MS,
        answer: documentAnswer(beginning),
      };
      const operator = operatorInFileName(user);
      const isReport = 'reportId' in asked;
      const content = isReport
        ? await http({
            path: '/api/finance/v2/reports/{reportId}/export.{format}',
            values: { reportId: asked.reportId, format },
            query: { locale },
            ...request,
          })
        : await http({
            path: '/api/finance/v2/export.{format}',
            values: { format },
            query: { locale, ...periodOf(asked.filters), take: await takeFor(asked.filters) },
            ...request,
          });
      assertCurrentSession();
      const subject = isReport ? `report-${asked.reportId}` : 'account';
      const name = sanitizeFileName(`nolto-financial-${subject}-${locale}${await operator}.${format}`);
      await waitForFocus();
      await shareFile({ name, type, content }, name);
    },
  });
  return { share, isSharing };
}

function periodOf({ currency, status, from, to }: FinancialOverviewFilters) {
  return { currency, status, from, to };
}

const documentAnswer = (beginning: string) =>
  z
    .instanceof(Uint8Array<ArrayBuffer>)
    .refine((bytes) => bytes.length > 0 && [...beginning].every((letter, at) => bytes[at] === letter.charCodeAt(0)));
