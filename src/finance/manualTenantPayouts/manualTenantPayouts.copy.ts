/*
 * Holds the texts of the payout panel and its form in Arabic and English. Both pick the table of
 * the current language and then read a text by its key, in places with a code that came from the
 * data. Keys in capitals are such codes, so they have to stay equal to the codes that the payouts
 * use. The tests find buttons and messages by the English wording, so a change to it has to be
 * made there as well.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Action codes serve as the button labels and as the title of the form, and the codes of a
 * receiving method name it in the list of accounts. A request takes its title from `request`
 * instead. `otherAmount` quotes the label of DISPUTE_RECEIPT, so the two have to change together
 * in both languages.
 */
export const manualTenantPayoutsCopy = copyByLanguage({
  title: { ar: 'دفعات المنصة إلى المستأجر', en: 'Platform → tenant payouts' },
  hint: {
    ar: 'اطلب الالتزامات المرحلة فقط. الإبلاغ عن تحويل منفصل عن تأكيد استلامك الفعلي.',
    en: 'Request posted liabilities only. A transfer report is separate from your confirmation of actual receipt.',
  },
  refresh: { ar: 'تحديث الحالة', en: 'Refresh status' },
  unavailable: {
    ar: 'الدفعات غير متاحة. أعد المحاولة قبل أي إجراء.',
    en: 'Payouts are unavailable. Retry before taking action.',
  },
  available: { ar: 'المبلغ المرحل المتاح', en: 'Posted amount available' },
  request: { ar: 'طلب دفعة', en: 'Request a payout' },
  noAccount: {
    ar: 'لطلب دفعة تحتاج إلى حساب استلام متحقق منه.',
    en: 'To request a payout you need a verified receiving account.',
  },
  none: { ar: 'لا توجد طلبات دفعات يدوية من المنصة.', en: 'No manual platform payout requests.' },
  disputed: { ar: 'متنازع عليه · بقي الحجز', en: 'Disputed · reservation retained' },
  rejected: { ar: 'مرفوض · بقي الحجز', en: 'Rejected · reservation retained' },
  CANCEL_REQUEST: { ar: 'إلغاء الطلب', en: 'Cancel request' },
  CONFIRM_RECEIPT: { ar: 'تأكيد الاستلام', en: 'Confirm receipt' },
  REJECT_RECEIPT: { ar: 'لم أستلم', en: 'Not received' },
  DISPUTE_RECEIPT: { ar: 'اعتراض', en: 'Dispute' },
  sheetHint: {
    ar: 'إثبات استلام يدوي فقط. لا تنفذ نولتو هذا التحويل ولا تتحقق منه عبر مزود الدفع.',
    en: 'Manual receipt evidence only. NOLTO does not execute or provider-verify this transfer.',
  },
  exactAmount: { ar: 'المبلغ المبلغ عنه بدقة', en: 'Exact reported amount' },
  chooseAccount: { ar: 'اختر حساب استلام متحققاً منه', en: 'Choose a verified receiving account' },
  openAccounts: { ar: 'حسابات الاستلام', en: 'Receiving accounts' },
  noAccountInCurrency: { ar: 'لا يوجد حساب متحقق منه بهذه العملة.', en: 'No verified account takes this currency.' },
  SHAM_CASH: { ar: 'شام كاش', en: 'Sham Cash' },
  BANK_TRANSFER: { ar: 'تحويل بنكي', en: 'Bank transfer' },
  requestedAmount: { ar: 'المبلغ المطلوب', en: 'Requested amount' },
  receivedAmount: { ar: 'المبلغ المستلم فعلياً', en: 'Amount actually received' },
  reason: { ar: 'أساس الاستلام أو السبب (٨ أحرف على الأقل)', en: 'Receipt basis or reason (at least 8 characters)' },
  checked: {
    ar: 'تحققت من الأموال الفعلية وحساب الاستلام والعملة نفسها.',
    en: 'I checked actual funds, receiving account and exact currency.',
  },
  record: { ar: 'تسجيل الإجراء', en: 'Record action' },
  recorded: {
    ar: 'تم التسجيل وتحديث أرصدة الدفعات وسجل الاستلام.',
    en: 'Recorded. Your payout balances and receipt history were updated.',
  },
  notSent: {
    ar: 'تحقق من المبلغ وحساب الاستلام وأساس الاستلام.',
    en: 'Check the amount, receiving account and receipt basis.',
  },
  wentOn: {
    ar: 'تغيّرت حالة هذه الدفعة في هذه الأثناء. أغلق هذه النافذة لترى حالتها.',
    en: 'This payout has gone on meanwhile. Close this to see its status.',
  },
  otherAmount: {
    ar: 'إذا وصلك مبلغ مختلف فأغلق هذه النافذة واختر «اعتراض».',
    en: 'If another amount has arrived, close this and choose “Dispute”.',
  },
});

/**
 * The panel looks up the status of a payout here directly, so each status that a payout can have
 * needs an entry. The steps of its history go through a lookup that allows for unknown codes. Each
 * text says what has become of the money as well as the state: canceled and returned payouts
 * release their reservation.
 */
export const payoutStatusTexts = copyByLanguage({
  REQUESTED: { ar: 'محجوز · بانتظار تحويل المنصة', en: 'Reserved · awaiting platform transfer' },
  PROCESSING: { ar: 'تجهيز التحويل', en: 'Transfer preparation' },
  IN_TRANSFER: { ar: 'مبلغ عنه · بانتظار الاستلام الفعلي', en: 'Reported · awaiting actual receipt' },
  PAID: { ar: 'أكد المستلم يدوياً', en: 'Recipient confirmed manually' },
  CANCELED: { ar: 'ملغى · تم تحرير الحجز', en: 'Canceled · reservation released' },
  RETURNED: { ar: 'مُعاد · تم تحرير الحجز', en: 'Returned · reservation released' },
});
