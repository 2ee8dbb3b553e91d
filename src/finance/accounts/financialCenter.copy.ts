/*
 * Holds the Arabic and English texts of the financial account. A component picks its language
 * once, as in `financialCenterCopy[language]`, and then reads texts by key; `roleFinancialCopy` is
 * indexed by role before language, because its headings differ between the roles. Some keys are
 * chosen while the app runs, such as a transaction's title or the name of a period, so a search
 * for `copy.` followed by a key does not find every use. Several texts describe rules that other
 * code applies, and have to change together with it.
 */
import { copyByLanguage } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';

/**
 * `dayBegins` depends on `customPeriod`, which starts a day at 00:00 UTC: with Damascus three
 * hours ahead, that is 3:00 in the morning there. The date in `noDay` shows the form that
 * `customPeriod` accepts, with two digits for month and day; '2026-5-1' is refused.
 * `documentHoldsAll` is true only as long as `useShareAccount` leaves the search out of its
 * request. `empty` and `noneFound` are not interchangeable: the list shows the second as soon as
 * any filter differs from those at the start. `entries` follows a number, so it has to read well
 * after one.
 */
export const financialCenterCopy = copyByLanguage({
  available: { ar: 'المتاح', en: 'Available' },
  netPosition: { ar: 'صافي المركز المالي', en: 'Net financial position' },
  amountDue: { ar: 'المبلغ المستحق عليك', en: 'Amount due' },
  receivables: { ar: 'مستحقات لك', en: 'Receivables' },
  payables: { ar: 'مستحقات عليك', en: 'Payables' },
  pending: { ar: 'قيد الانتظار', en: 'Pending' },
  held: { ar: 'محتجز', en: 'Held' },
  inTransfer: { ar: 'قيد التحويل', en: 'In transfer' },
  paid: { ar: 'مدفوع', en: 'Paid' },
  refundsAdjustments: { ar: 'المبالغ المستردة والتعديلات', en: 'Refunds & adjustments' },
  merchantPayables: { ar: 'مستحقات المتاجر', en: 'Merchant payables' },
  driverPayables: { ar: 'مستحقات السائقين', en: 'Driver payables' },
  platformFees: { ar: 'رسوم المنصة', en: 'Platform fees' },

  trendSubtitle: {
    ar: 'حجم الحركات المقيّدة في السجل المالي المعتمد، لكل عملة على حدة.',
    en: 'Posted transaction volume from the authoritative ledger, separated by currency.',
  },
  noTrend: { ar: 'لا توجد حركة مقيّدة في هذه الفترة.', en: 'No posted trend is available for this period.' },

  transactions: { ar: 'أحدث الحركات', en: 'Recent transactions' },
  empty: { ar: 'لا توجد حركات مالية مقيّدة بعد.', en: 'No posted financial activity is available yet.' },
  noneFound: { ar: 'لا توجد حركات تطابق هذا الاختيار.', en: 'No transactions match this selection.' },
  searchedPeriod: { ar: 'الفترة التي شملها البحث', en: 'Period searched' },
  reference: { ar: 'المرجع', en: 'Reference' },
  matched: { ar: 'مطابَق', en: 'Matched' },
  review: { ar: 'يحتاج إلى مراجعة', en: 'Review required' },
  activity: { ar: 'حركة مالية', en: 'Financial activity' },
  refunded: { ar: 'مبلغ مسترد', en: 'Refunded' },
  search: { ar: 'البحث في الحركات', en: 'Search transactions' },
  find: { ar: 'بحث', en: 'Search' },
  documentHoldsAll: { ar: 'لا يقتصر هذا المستند على نتائج البحث', en: 'The search does not narrow this document' },
  searchPlaceholder: { ar: 'مرجع الطلب أو الحركة', en: 'Order or transaction reference' },
  details: { ar: 'التفصيل المالي', en: 'Financial breakdown' },
  ledgerEntries: { ar: 'التوزيعات المقيّدة', en: 'Posted allocations' },
  relatedOrder: { ar: 'الطلب المرتبط', en: 'Related order' },
  debit: { ar: 'مدين', en: 'Debit' },
  credit: { ar: 'دائن', en: 'Credit' },
  page: { ar: 'صفحة', en: 'Page' },

  error: { ar: 'تعذر تحميل السجل المالي.', en: 'Unable to load the financial ledger.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  refresh: { ar: 'تحديث الحساب', en: 'Refresh the account' },
  filters: { ar: 'عوامل التصفية', en: 'Filters' },
  period: { ar: 'الفترة', en: 'Period' },
  status: { ar: 'الحالة', en: 'Status' },
  currency: { ar: 'العملة', en: 'Currency' },
  allStatuses: { ar: 'كل الحالات', en: 'All statuses' },
  allCurrencies: { ar: 'كل العملات', en: 'All currencies' },
  reset: { ar: 'إعادة الضبط', en: 'Reset' },
  startDate: { ar: 'تاريخ البداية', en: 'Start date' },
  endDate: { ar: 'تاريخ النهاية', en: 'End date' },
  dayBegins: {
    ar: 'يبدأ اليوم في هذا الحساب الساعة 3:00 فجرًا بتوقيت دمشق.',
    en: 'In this account, a day begins at 3:00 in the morning, Damascus time.',
  },
  apply: { ar: 'تطبيق', en: 'Apply' },
  noDay: { ar: `اكتب التاريخ هكذا: ${inOwnDirection('2026-05-31')}`, en: 'Write the date like this: 2026-05-31' },
  endsBeforeStart: { ar: 'تاريخ النهاية قبل تاريخ البداية.', en: 'The end date is before the start date.' },

  monthlyReports: { ar: 'التقارير الشهرية', en: 'Monthly reports' },
  reportsHint: {
    ar: 'تقارير ثابتة أُنشئت من السجل المالي.',
    en: 'Immutable reports generated from the financial ledger.',
  },
  entries: { ar: 'حركة', en: 'transactions' },
  downloadError: { ar: 'تعذر فتح المستند المالي.', en: 'Unable to open the financial document.' },
  shorterPeriod: { ar: 'اختر فترة أقصر ثم حاول مرة أخرى.', en: 'Choose a shorter period, then try again.' },
});

/**
 * The keys are the values of `AccountPeriod`. `periodOf` in the transaction list looks a name up
 * by period, so a new period without a text here fails the type check there. The names are rounder
 * than the lengths behind them: '6M' counts back 183 days and '1Y' 365, not calendar months or
 * years.
 */
export const periodCopy = copyByLanguage({
  '7D': { ar: '7 أيام', en: '7 days' },
  '30D': { ar: '30 يومًا', en: '30 days' },
  '90D': { ar: '90 يومًا', en: '90 days' },
  '6M': { ar: '6 أشهر', en: '6 months' },
  '1Y': { ar: 'سنة', en: '1 year' },
  CUSTOM: { ar: 'فترة مخصصة', en: 'Custom period' },
});

/** Headings of the account that differ by role. */
export const roleFinancialCopy = {
  driver: copyByLanguage({
    title: { ar: 'محفظة الأرباح', en: 'Earnings wallet' },
    subtitle: {
      ar: 'أرباح التوصيل والكشوف وعهدة النقد والجاهزية للدفع، دون خلط الالتزامات بالدخل.',
      en: 'Delivery earnings, statements, COD custody and payout readiness without mixing liabilities with income.',
    },
    gross: { ar: 'أرباح التوصيل', en: 'Delivery earnings' },
    trend: { ar: 'حركة الأرباح والمدفوعات', en: 'Earnings and payout activity' },
  }),
  merchant: copyByLanguage({
    title: { ar: 'محفظة المتجر وتسوياته', en: 'Merchant wallet & settlements' },
    subtitle: {
      ar: 'مستحقات المبيعات والمبالغ المستردة والرسوم والجاهزية للدفع في عرض واحد موثوق.',
      en: 'Sales entitlements, refunds, fees and payout readiness in one trusted view.',
    },
    gross: { ar: 'إجمالي المبيعات', en: 'Gross sales' },
    trend: { ar: 'حركة المبيعات والتسويات', en: 'Sales and settlement activity' },
  }),
  tenant: copyByLanguage({
    title: { ar: 'الحساب المالي للمستأجر', en: 'Tenant financial account' },
    subtitle: {
      ar: 'الإيرادات والالتزامات ومركز التسوية من السجل المقيّد.',
      en: 'Revenue, obligations and settlement position from the posted ledger.',
    },
    gross: { ar: 'أرباح المستأجر', en: 'Tenant earnings' },
    trend: { ar: 'حركة الإيرادات والالتزامات', en: 'Revenue and obligation activity' },
  }),
};
/**
 * Follows the table above, so a role added there belongs to this type at once. `accountRoles` in
 * the queries is a separate list of the same three roles, and decides whose account can be read.
 */
export type AccountRole = keyof typeof roleFinancialCopy;
