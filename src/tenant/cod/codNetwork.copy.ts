/*
 * Turns codes of the cash network into Arabic or English text, and decides which text fits a batch
 * or a refused request. The tables are built by copyByLanguage and read first by language, then by
 * key. Two of them are exported as they are, while the labels, refusals and general errors are
 * reached only through codLabel and codErrorCopy, which add a fallback for a code without an
 * entry. No state is kept here: the caller passes in the language, the batch and the user each
 * time.
 */
import { hasStatus, refusalDetails } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import type { Explain } from '@/ui/commands/commandFailure';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { type Batch, canReceiveBatch, isDirectDeposit } from './cashNetwork';

/**
 * Statuses, holder types and cash point types share one set of keys, so a code that served two of
 * these purposes would read the same in both. The keys must equal the codes letter for letter, as
 * codLabel looks them up unchanged.
 */
const labels = copyByLanguage({
  AWAITING_RECEIVER: { ar: 'بانتظار الاستلام', en: 'Awaiting receipt' },
  RECEIVER_CONFIRMED: { ar: 'أكد المستلم', en: 'Receiver confirmed' },
  AWAITING_DRIVER_CONFIRMATION: { ar: 'بانتظار تأكيد السائق', en: 'Awaiting driver confirmation' },
  UNDER_REVIEW: { ar: 'فرق قيد المراجعة', en: 'Discrepancy under review' },
  CLOSED: { ar: 'مغلقة', en: 'Closed' },
  CANCELLED: { ar: 'ملغاة', en: 'Cancelled' },
  DRIVER: { ar: 'سائق', en: 'Driver' },
  MERCHANT: { ar: 'تاجر', en: 'Merchant' },
  TENANT: { ar: 'مستأجر', en: 'Tenant' },
  CASH_POINT: { ar: 'نقطة استلام', en: 'Cash point' },
  UNKNOWN: { ar: 'حائز غير محدد', en: 'Unspecified holder' },
  TENANT_OFFICE: { ar: 'مكتب المستأجر', en: 'Tenant office' },
  TENANT_BRANCH: { ar: 'فرع المستأجر', en: 'Tenant branch' },
  AUTHORIZED_CASHIER: { ar: 'أمين صندوق مخول', en: 'Authorized cashier' },
  GOVERNORATE_CENTER: { ar: 'مركز المحافظة', en: 'Governorate center' },
  REGIONAL_AGENT: { ar: 'وكيل منطقة', en: 'Regional agent' },
  BANK_DEPOSIT: { ar: 'إيداع بنكي', en: 'Bank deposit' },
  WALLET_PROVIDER: { ar: 'إيداع لدى مزود محفظة', en: 'Wallet deposit' },
  OTHER_AUTHORIZED_POINT: { ar: 'نقطة مخولة أخرى', en: 'Other authorized point' },
});

/** Label for the status of a batch, the type of a holder or the type of a cash point. */
export function codLabel(code: string, language: Language): string {
  // A code without an entry is still shown, with spaces for its underscores: 'PARTLY_PAID' becomes
  // 'PARTLY PAID', in Arabic too. A new code therefore never leaves an empty label.
  return knownText(labels[language], code) ?? code.replaceAll('_', ' ');
}

/**
 * batchHelp may join one of the two "notFor" texts with lostPin, so each has to read as full
 * sentences of its own. The roles are written out here while canReceiveBatch makes the actual
 * decision, so a change to that rule calls for a change to these words.
 */
export const batchHelpCopy = copyByLanguage({
  underReview: {
    ar: 'لا ينهي مراجعة هذا الفرق إلا الدعم. حتى ذلك الحين لا يمكن لهذا السائق تسليم نقد آخر.',
    en: 'Only support can settle this difference. Until then this driver cannot hand over any more cash.',
  },
  notForCashier: {
    ar: 'لا يمكنك تأكيد استلام هذا النقد. يمكن ذلك لمشرف المستأجر أو لمسؤول المالية أو لأمين صندوق مخول في هذه النقطة.',
    en: 'You cannot confirm this receipt. A tenant admin, a finance lead or an authorized cashier of this cash point can.',
  },
  notForManager: {
    ar: 'لا يمكنك تأكيد استلام هذا النقد. يمكن ذلك لمشرف المستأجر أو لمسؤول المالية أو لمدير العمليات.',
    en: 'You cannot confirm this receipt. A tenant admin, a finance lead or an operations manager can.',
  },
  lostPin: {
    ar: 'إن ضاع رمز التسليم، فاطلب من الدعم إلغاء الدفعة، ثم أنشئها من جديد.',
    en: 'If the handover PIN is lost, ask support to cancel the batch, then create it anew.',
  },
});

/**
 * Says who can receive a batch, if the user may not, and who can end one that may be stuck. While it is open, its driver
 * cannot hand over any more cash.
 */
export function batchHelp(batch: Batch, language: Language, user: MobileSession | null): string | undefined {
  const copy = batchHelpCopy[language];
  // This comes before the check of the user, because the answer is the same for everybody.
  if (batch.status === 'UNDER_REVIEW') return copy.underReview;
  // Past this line the batch waits for a receiver and is no direct deposit. The texts below speak
  // of a person who confirms the receipt and of a handover PIN, so the other statuses, such as
  // CLOSED, get no help.
  if (batch.status !== 'AWAITING_RECEIVER' || isDirectDeposit(batch.destinationType)) return undefined;
  // Someone who may confirm the receipt needs no word on who else can, only what to do without the
  // PIN.
  if (canReceiveBatch(batch, user)) return copy.lostPin;
  // A batch without a cash point counts as one without cashiers. With one authorized id the text
  // names the cashiers of the point; with an empty list, or no point, it names the operations
  // manager instead.
  const hasCashiers = (batch.cashPoint?.authorizedCashierIds ?? []).length > 0;
  return `${hasCashiers ? copy.notForCashier : copy.notForManager} ${copy.lostPin}`;
}

/**
 * Texts for codReportText, which writes the last three as 'expected=…' within a line, hence their
 * lower case in English. The 200 is part of both sentences, in Arabic digits in one of them, and
 * is not counted from the list. Change both together.
 */
export const codReportCopy = copyByLanguage({
  title: { ar: 'نولتو سوريا — تقرير شبكة النقد عند التسليم', en: 'NOLTO Devid — COD Network report' },
  note: {
    ar: 'الأرصدة نقد بعهدة الحائزين، وليست أرصدة محفظة إلكترونية.',
    en: 'Custody amounts are physical cash positions, not electronic wallet funds.',
  },
  batches: {
    ar: 'الدفعات المطابقة ضمن أحدث ٢٠٠ دفعة يعرضها الخادم:',
    en: 'Matching batches within the latest 200 returned by the server:',
  },
  expected: { ar: 'المتوقع', en: 'expected' },
  actual: { ar: 'المستلم', en: 'actual' },
  difference: { ar: 'الفرق', en: 'difference' },
});

/**
 * The keys are reasons sent by the server and must match them exactly. An entry is more precise
 * than the general texts in `errors` and wins over the one for a conflict. With status 403 only
 * COD_REMITTANCE_HANDOVER_AUTH_INVALID is looked up here, since codErrorCopy answers the others
 * before it reads this table.
 */
const refusals = copyByLanguage({
  COD_REMITTANCE_NOTHING_DUE: {
    ar: 'لا يوجد نقد مؤهل مستحق من السائق. حدّث نظرة العهدة.',
    en: 'No eligible driver cash is due. Refresh the custody overview.',
  },
  COD_REMITTANCE_ORDER_NOT_ELIGIBLE: {
    ar: 'أحد الطلبات لم يعد مؤهلًا. حدّث البيانات قبل اختياره مجددًا.',
    en: 'An order is no longer eligible. Refresh before selecting it again.',
  },
  COD_DRIVER_ALREADY_HAS_OPEN_BATCH: {
    ar: 'لدى السائق دفعة مفتوحة بالفعل. حدّث البيانات وافتح الدفعة الحالية. إن تعذر إكمالها، فاطلب من الدعم إلغاءها.',
    en: 'This driver already has an open batch. Refresh and open that batch. If it cannot be completed, ask support to cancel it.',
  },
  COD_CASH_POINT_CLOSED: {
    ar: 'نقطة الاستلام المختارة مغلقة حاليًا.',
    en: 'The selected cash point is currently closed.',
  },
  COD_CASH_POINT_CAPACITY_EXCEEDED: {
    ar: 'سعة نقطة الاستلام غير كافية. اختر نقطة أخرى أو عددًا أقل من الطلبات.',
    en: 'The cash point has insufficient capacity. Choose another point or fewer orders.',
  },
  COD_DIRECT_DEPOSIT_REFERENCE_REQUIRED: {
    ar: 'أدخل مرجع الإيداع البنكي أو إيداع المحفظة.',
    en: 'Enter the bank or wallet deposit reference.',
  },
  COD_REMITTANCE_HANDOVER_AUTH_INVALID: {
    ar: 'رمز تسليم النقد غير صحيح. اطلب من السائق التحقق منه.',
    en: 'The handover PIN or token is invalid. Ask the driver to check it.',
  },
  COD_REMITTANCE_RECEIVER_CONFIRM_NOT_ALLOWED: {
    ar: 'تغيرت حالة الدفعة. حدّث حالتها قبل المتابعة.',
    en: 'This batch has already changed. Refresh its status before continuing.',
  },
  COD_RECEIVER_NOT_AUTHORIZED_FOR_CASH_POINT: {
    ar: 'أنت غير مخول باستلام النقد في هذه النقطة.',
    en: 'You are not an authorized receiver for this cash point.',
  },
  COD_CASH_POINT_CASHIER_SCOPE_INVALID: {
    ar: 'اختر موظفين نشطين ومعتمدين ضمن المستأجر كأمناء صندوق.',
    en: 'Choose active, approved tenant staff as authorized cashiers.',
  },
});

/**
 * General texts for when no precise reason applies: `access` for status 403, `changed` for 409 and
 * `failed` for the rest.
 */
const errors = copyByLanguage({
  access: {
    ar: 'لا تملك صلاحية هذا الإجراء أو نقطة الاستلام.',
    en: 'You do not have access to this action or receiving point.',
  },
  changed: {
    ar: 'تغيرت البيانات. حدّثها ثم راجع العملية قبل إعادة المحاولة.',
    en: 'The data changed. Refresh and review the operation before retrying.',
  },
  failed: {
    ar: 'تعذر إتمام الطلب. راجع البيانات والاتصال ثم حاول مجددًا.',
    en: 'Unable to complete the request. Check the entered details and connection, then try again.',
  },
});

/**
 * Explains a refusal: first a missing right, then the server's own reason, then a colleague's change. A mistyped PIN is
 * no missing right, whatever its status.
 */
export function codErrorCopy(language: Language): Explain {
  return (refusal) => {
    const { code, error } = refusalDetails(refusal);
    // With `||` an empty code gives way to the `error` field as well, which `??` would not do.
    const reason = asString(code) || asString(error);
    // The order matters: a 403 with COD_RECEIVER_NOT_AUTHORIZED_FOR_CASH_POINT ends here with the
    // general access text, while a 403 for a wrong PIN goes on to its own entry.
    if (hasStatus(refusal, 403) && reason !== 'COD_REMITTANCE_HANDOVER_AUTH_INVALID') return errors[language].access;
    const known = knownText(refusals[language], reason);
    // A 409 with COD_CASH_POINT_CLOSED says that the point is closed, a 409 with an unlisted
    // reason says that the data changed, and a 500 with an unlisted reason gets the `failed` text.
    return known ?? (hasStatus(refusal, 409) ? errors[language].changed : errors[language].failed);
  };
}
