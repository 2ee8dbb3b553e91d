/*
 * Turns a billing period, one statement or a list of orders into a file and hands it over for
 * sharing. A `BillingDocument` goes into `share`, whose mutation picks the way by `kind`: an
 * overview and a statement are fetched as printable content through `print`, while the CSV is
 * built on the device from the orders passed in, by way of `ledgerTable`. A failure on any of
 * these ways ends in the same dialog. The mutation's pending state is also what tells the screen
 * which kind is in progress.
 */
import { useMutation } from '@tanstack/react-query';
import { reasonForPeople } from '@/core/apiError';
import type { Language } from '@/core/market';
import { marketDay } from '@/core/marketDay';
import { type Money, majorText } from '@/core/money';
import { serverNow } from '@/core/serverClock';
import { requireUser, sessionGuard } from '@/core/session/guard';
import { displayFinancialReference } from '@/finance/financialReference';
import { merchantCsv, shareMerchantCsv } from '@/finance/merchantCsv';
import { sanitizeFileName, useSharePdf } from '@/finance/pdfDocument';
import {
  type FinanceStatement,
  type MerchantSettlementOrder,
  merchantSettlements,
} from '@/finance/statements/merchantSettlements';
import type { SettlementQuery } from '@/finance/statements/settlementAnswer';
import { currentTenantId, operatorInFileName } from '@/network/workspace/merchantWorkspace.queries';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { useWaitForFocus } from '@/ui/page/useWaitForFocus';
import { useSession } from '@/ui/reads/useSession';
import type { BillingChannel } from './billing';
import { billingCopy, settlementDetailStateCopy } from './billing.copy';
import { channelText, localizeSettlementPaymentValue } from './billingTexts';

/**
 * The overview takes a `SettlementQuery`, so a caller that holds "this month" must first turn it
 * into days with `settlementQuery`.
 */
type BillingDocument =
  | { kind: 'overview'; period: SettlementQuery; channel: BillingChannel }
  | { kind: 'statement'; statement: FinanceStatement }
  | { kind: 'csv'; orders: MerchantSettlementOrder[] };

/**
 * Creates settlement documents and opens Android's share sheet for them, one at a time: a second share sheet would not
 * open.
 */
export function useBillingDocuments() {
  const merchant = useSession('merchant');
  const { language } = useI18n();
  const waitForFocus = useWaitForFocus();
  const sharePdf = useSharePdf();
  const copy = billingCopy[language];

  async function print(name: string, query: SettlementQuery & { channel?: string }) {
    // Taken before the first await, so that it belongs to the session in which the request starts.
    // It is called once the answer is there and before sharing: if it throws, the content goes no
    // further.
    const assertCurrentSession = sessionGuard();
    const user = requireUser(merchant);
    // Not awaited here, so that it runs alongside the print request. Only the file name needs it.
    const operator = operatorInFileName(user);
    const content = await merchantSettlements.printSettlements(user, query);
    assertCurrentSession();
    await sharePdf(content, `${name}${await operator}`);
  }

  const { mutateAsync, isPending, variables } = useMutation({
    mutationFn: async (document: BillingDocument) => {
      // The day comes from the server's clock, not the phone's, so a wrongly set phone does not
      // put a wrong date in the file name.
      const today = marketDay(serverNow());
      if (document.kind === 'overview') {
        const { period, channel } = document;
        // ALL is a choice of the filter, not a channel. It becomes undefined, while ONLINE and COD
        // are passed on as they are.
        return print(`${copy.settlementPdf}-${today}`, { ...period, channel: channel === 'ALL' ? undefined : channel });
      }
      if (document.kind === 'statement') {
        // A statement is printed by its first and last day, as a custom period. Its id only serves
        // the reference in the file name.
        const { id, periodStart: from, periodEnd: to } = document.statement;
        return print(`${copy.statementPdf}-${displayFinancialReference(id, 'ST')}`, { range: 'custom', from, to });
      }
      // After the two returns above, only the CSV is left, which is why `document.orders` is
      // accessible below. A new kind needs its own branch before this line.
      const user = requireUser(merchant);
      await shareMerchantCsv({
        merchant: user,
        tenantId: await currentTenantId(user),
        content: merchantCsv(ledgerTable(document.orders, language)),
        fileName: sanitizeFileName(`merchant-settlements-${language}-${today}${await operatorInFileName(user)}.csv`),
        title: copy.exportCsv,
        waitForFocus,
      });
    },
  });

  async function share(document: BillingDocument): Promise<void> {
    // The error ends here, so the promise of `share` also resolves after a failure, and callers
    // cannot tell from it whether the file was shared. The dialog waits for focus first. If the
    // error has no reason fit for people, the general text is shown.
    await mutateAsync(document).catch(async (error) => {
      await waitForFocus();
      premiumAlert(copy.unableToOpenDocument, reasonForPeople(error, language) ?? copy.notReady);
    });
  }
  // The kind rather than a boolean, so that a screen with several export buttons can mark the
  // right one as busy.
  return { share, sharing: isPending ? variables.kind : undefined };
}

/**
 * Rows of the CSV export, with the column titles first. Values that the server does not send are marked as unavailable.
 */
export function ledgerTable(orders: MerchantSettlementOrder[], language: Language): (string | number)[][] {
  const copy = billingCopy[language];
  const { delivered, unavailable } = settlementDetailStateCopy[language];
  // A missing amount must not look like an amount of zero, so it becomes a text.
  const amount = (money: Money | undefined) => (money ? majorText(money) : unavailable);
  // Titles and cells belong together only by their position, 13 of each. A column that is added,
  // moved or removed must change in both lists, or the values after it end up under the wrong
  // title. Without orders, the title row alone remains.
  return [
    [
      copy.order,
      copy.statementReference,
      copy.createdAt,
      copy.deliveredAt,
      copy.driver,
      copy.paymentMethod,
      copy.paymentChannel,
      copy.customerTotal,
      copy.gross,
      copy.tenantMarkup,
      copy.deliveryFee,
      copy.merchantNet,
      copy.status,
    ],
    ...orders.map((order) => [
      displayFinancialReference(order.orderNumber, 'ORD'),
      '',
      // A day such as 2026-12-26, which every spreadsheet can sort and add up by month.
      marketDay(order.createdAt),
      marketDay(order.deliveredAt),
      order.driverName,
      localizeSettlementPaymentValue(order.paymentMethod, language),
      channelText(order, language),
      unavailable,
      amount(order.grossEligibleSales),
      amount(order.tenantShare),
      order.deliveryFee ? majorText(order.deliveryFee) : '0.00',
      amount(order.merchantNet),
      delivered,
    ]),
  ];
}
