/*
 * Holds the Arabic and English wording for payments in one table and turns a key into the text of
 * one language. A key can travel in place of a text: paymentTimeline labels each milestone with
 * one, such as `paymentConfirmed`, and paymentCopy resolves it together with a language. The
 * waiting texts are spread in first, so a key written again further down replaces theirs without a
 * type error. `satisfies` checks the table yet keeps its exact keys, on which PaymentCopyKey
 * rests. The subject of a support ticket needs a value put into it, so it stands outside the table
 * as one function for each language.
 */
import type { Language } from '@/core/market';
import type { CopyTable } from '@/ui/language/copyTable';
import { waitingPaymentTexts } from './waitingPayment.copy';

/** Texts about payments that customers and the wallet's workspaces share. */
export const paymentTexts = {
  ...waitingPaymentTexts,

  // Choosing how to pay, and the payment label of an order.
  productsAndDeliveryElectronically: { ar: 'المنتجات والتوصيل إلكترونياً', en: 'Products and delivery electronically' },
  productsElectronicallyDeliveryInCash: {
    ar: 'المنتجات إلكترونياً · التوصيل نقداً',
    en: 'Products electronically · delivery in cash',
  },
  paymentAndDeliveryMode: { ar: 'طريقة الدفع والتوصيل', en: 'Payment and delivery mode' },
  payViaShamCash: { ar: 'الدفع عبر شام كاش', en: 'Pay via Sham Cash' },
  cashOnDelivery: { ar: 'نقداً عند التسليم', en: 'Cash on delivery' },
  payEasilyWithShamCash: { ar: 'ادفع بسهولة عبر شام كاش', en: 'Pay easily with Sham Cash' },
  payWithShamCash: { ar: 'الدفع عبر شام كاش', en: 'Pay with Sham Cash' },
  continueWithShamCash: { ar: 'مراجعة الدفع عبر شام كاش', en: 'Review Sham Cash payment' },

  // Paying for an order, renewing an expired payment, asking for a cancellation.
  isolatedSandboxNoRealPayments: {
    ar: 'بيئة اختبار معزولة · لا دفعات حقيقية',
    en: 'Isolated sandbox · no real payments',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  youReportedATransferDoNotPayAgain: {
    ar: 'أبلغت عن تحويل لهذه الدفعة. إن خرج المبلغ من محفظتك فلا تدفع مجددًا، واطلب المساعدة بشأنها.',
    en: 'You reported a transfer for this payment. If the money has left your wallet, do not pay again: ask for help with this payment.',
  },
  transferUnderWay: {
    ar: 'تحويلك لهذا الطلب في الطريق. لإلغاء الطلب واسترداد المبلغ افتح صفحة الدفعة.',
    en: 'Your transfer for this order is on its way. To cancel and get the money back, open the payment’s page.',
  },
  transferForSeveralStoresUnderWay: {
    ar: 'تحويلك في الطريق، وهو لطلبات من عدة متاجر.',
    en: 'Your transfer is on its way. It pays for orders at several stores.',
  },
  moneyHasArrived: {
    ar: 'وصل مبلغ لهذه الدفعة. لاستعادته اطلب مراجعة الاسترداد في صفحة الدفعة. وإن كان المبلغ ناقصًا، ترى هناك كم ينقص.',
    en: 'Money has arrived for this payment. To get it back, request a refund review on the payment’s page. If a part is missing, that page says how much.',
  },
  tooLittleHasArrived: {
    ar: 'وصل جزء من مبلغ هذه الدفعة فقط. ترى ما ينقص في صفحة الدفعة.',
    en: 'Only a part of the money for this payment has arrived. The payment’s page shows what is missing.',
  },
  moneyWasNotRefunded: {
    ar: 'وصل مبلغ لهذه الدفعة ولم يُسترد بعد. لاستعادته اطلب المساعدة في صفحة الدفعة.',
    en: 'Money has arrived for this payment and has not been refunded. To get it back, ask for help on the payment’s page.',
  },
  doNotPayAgain: {
    ar: 'إن كنت قد أرسلت المبلغ فلا تدفع مجددًا، واطلب المساعدة بشأن هذه الدفعة.',
    en: 'If you have already sent the money, do not pay again: ask for help with this payment.',
  },
  theServerCouldNotConfirmThisUpdateRefreshThePaymentBeforeTryingAgain: {
    ar: 'تعذّر تأكيد التحديث. حدّث حالة دفعتك قبل إعادة المحاولة.',
    en: 'We couldn’t confirm this update. Refresh your payment before trying again.',
  },
  thisPaymentCannotBeRenewedNowRefreshItsStatusOrContactSupport: {
    ar: 'لا يمكن تجديد هذه الدفعة حالياً. حدّث حالتها أو تواصل مع الدعم.',
    en: 'This payment cannot be renewed now. Refresh its status or contact support.',
  },
  theRenewalResultIsStillUnresolvedKeepThisAttemptAndCheckAgain: {
    ar: 'ما زالت الدفعة قيد التحقق. يرجى مراجعة حالتها قبل الدفع.',
    en: 'This payment is still being checked. Please check again before paying.',
  },
  theRenewalOutcomeIsUnconfirmedCheckThisSameAttemptBeforeCreatingAnotherPayment: {
    ar: 'لم تتأكد نتيجة الدفع. تحقق من حالتها قبل الدفع مجدداً.',
    en: 'The payment result is not confirmed. Check its status before paying again.',
  },
  paymentDetails: { ar: 'تفاصيل الدفعة', en: 'Payment details' },
  thisPaymentIsUnavailableCheckYourAccountAndConnection: {
    ar: 'هذه الدفعة غير متاحة. تحقق من حسابك والاتصال.',
    en: 'This payment is unavailable. Check your account and connection.',
  },
  viewOnly: {
    ar: 'صلاحيتك هنا للعرض فقط. يحتاج التغيير إلى صلاحية مالية لا يملكها حسابك.',
    en: 'You can only view here. Changes need a financial permission that your account does not have.',
  },
  noSuchPayment: {
    ar: 'لم يُعثر على هذه الدفعة. ربما تخص حسابًا آخر.',
    en: 'This payment was not found. It may belong to another account.',
  },
  thisIsALocalTestRecordNoRealWalletConnectionIsProven: {
    ar: 'هذه دفعة اختبار. لم تُحوّل أي أموال حقيقية.',
    en: 'This is a test payment. No real money has been transferred.',
  },
  noltoPlatformReceivingAccount: { ar: 'المستفيد: نولتو سوريا', en: 'Beneficiary: NOLTO Devid' },
  transferUsingTheOfficialShamCashApplicationThenReturnToCheckTheProviderConfirmation: {
    ar: 'حوّل من تطبيق شام كاش الرسمي، ثم عد للتحقق من حالة دفعتك.',
    en: 'Transfer using the official Sham Cash app, then return to check your payment status.',
  },
  noteInTransfer: {
    ar: 'إن كان في التحويل حقل للملاحظات، فاكتب فيه هذا المرجع.',
    en: 'If the transfer has a field for a note, write this reference there.',
  },
  iSentTheTransferNotAReceiptConfirmation: { ar: 'أرسلت التحويل', en: 'I sent the transfer' },
  transferInstructionsAreUnavailable: {
    ar: 'تفاصيل الدفع غير متاحة حالياً',
    en: 'Payment details are currently unavailable',
  },
  doNotSendOrRepeatATransferWithoutAnActiveVerifiedPaymentInstructionRefreshThisPaymentOrContactSupport: {
    ar: 'لا تُرسل أو تُكرر تحويلاً دون تعليمات دفع معتمدة وسارية. حدّث هذه الدفعة أو تواصل مع الدعم.',
    en: 'Do not send or repeat a transfer without an active verified payment instruction. Refresh this payment or contact support.',
  },
  verificationAndRefunds: { ar: 'التحقق والاسترداد', en: 'Verification and refunds' },
  providerConfirmedReceivedAmount: { ar: 'المبلغ المستلم المؤكد', en: 'Confirmed received amount' },
  remainingElectronicAmount: { ar: 'المبلغ الإلكتروني المتبقي', en: 'Remaining electronic amount' },
  refundedAmount: { ar: 'المبلغ المسترد', en: 'Refunded amount' },
  relatedOrders: { ar: 'الطلبات المرتبطة', en: 'Related orders' },
  electronicComponent: { ar: 'الدفع عبر شام كاش', en: 'Paid through Sham Cash' },
  cashComponent: { ar: 'المستحق نقداً', en: 'Due in cash' },
  viewOrder: { ar: 'عرض الطلب', en: 'View order' },
  refreshPaymentStatus: { ar: 'تحديث حالة الدفعة', en: 'Refresh payment status' },
  previousRenewalNeedsReview: { ar: 'تحقق من دفعتك السابقة', en: 'Check your previous payment' },
  checkPreviousRenewal: { ar: 'تحقق من حالة الدفع', en: 'Check payment status' },
  retryOriginalRenewalRequest: { ar: 'أعد محاولة الدفع نفسها', en: 'Try the same payment again' },
  renewalRecoveryIsUnavailableNoNewPaymentCanBeCreated: {
    ar: 'تعذّر التحقق من دفعتك السابقة. يرجى المحاولة مجدداً قبل بدء دفعة أخرى.',
    en: 'We couldn’t check your previous payment. Please try again before starting another.',
  },
  noRoomToRememberTheRenewal: {
    ar: 'لم يُرسَل شيء: لا مساحة كافية على هاتفك لحفظ الدفعة. أفرغ بعض المساحة ثم حاول مرة أخرى.',
    en: 'Nothing was sent: your phone has no room to remember the payment. Free some storage, then try again.',
  },
  reviewRenewalOfTheOriginalInvoice: { ar: 'راجع الدفع مجدداً', en: 'Review payment again' },
  originalInvoiceRenewal: { ar: 'راجع الطلب نفسه', en: 'Review the same order' },
  acceptedPricesAddressAndDeliveryPlanRemainBoundToTheOriginalInvoiceARenewalCannotChangeItsAmounts: {
    ar: 'يبقى طلبك وعنوانك وأسعارك كما هي. راجع المبلغ قبل المتابعة.',
    en: 'Your order, address and prices remain the same. Review the amount before continuing.',
  },
  electronicAmount: { ar: 'المبلغ الإلكتروني', en: 'Electronic amount' },
  confirmInvoiceRenewal: { ar: 'متابعة الدفع', en: 'Continue to payment' },
  requestCancellationRefundReview: { ar: 'طلب إلغاء / مراجعة استرداد', en: 'Request cancellation / refund review' },
  paymentHelpDispute: { ar: 'مساعدة في الدفع / اعتراض', en: 'Payment help / dispute' },
  confirmCancellationRequest: { ar: 'تأكيد طلب الإلغاء', en: 'Confirm cancellation request' },
  theServerChecksEachOrderBeforeCancellationAnyConfirmedReceivedAmountRequiresARefundReviewAndIsNotImmediatelyReturned:
    {
      ar: 'يعتمد الإلغاء على حالة كل طلب. إذا استُلمت الدفعة، يُراجع طلب الاسترداد قبل إعادة المبلغ.',
      en: 'Cancellation depends on each order’s progress. If payment was received, a refund request will be reviewed before money is returned.',
    },
  cancelsOrdersFrom: { ar: 'يُلغى بهذا ما طلبته من', en: 'This cancels what you ordered from' },
  reasonAtLeast8Characters: { ar: 'السبب · ٨ أحرف على الأقل', en: 'Reason · at least 8 characters' },
  submitCancellationRequest: { ar: 'إرسال طلب الإلغاء', en: 'Submit cancellation request' },
  canNoLongerBeCancelled: {
    ar: 'لم يعد الإلغاء ممكنًا هنا. إن لم يكن الاسترداد قيد المعالجة، فتواصل مع الدعم لاسترداد المبلغ.',
    en: 'This can no longer be cancelled here. Unless a refund is in progress, write to support to get money back.',
  },
  requestIsReviewed: { ar: 'أُرسل طلبك، وستجري مراجعته.', en: 'Your request was sent and will be reviewed.' },
  paymentActivity: { ar: 'تحديثات الدفعة', en: 'Payment activity' },
  orderReference: { ar: 'مرجع الطلب', en: 'Order reference' },
  noltoBeneficiary: { ar: 'المستفيد: نولتو سوريا', en: 'Beneficiary: NOLTO Devid' },
  paymentMustBeVerifiedBeforeOrderConfirmation: {
    ar: 'يتأكد طلبك بعد التحقق من استلام الدفعة. الإبلاغ عن التحويل وحده لا يؤكد الدفع.',
    en: 'Your order is confirmed after payment receipt is verified. Reporting a transfer alone does not confirm payment.',
  },
  originalElectronicAmount: { ar: 'إجمالي الدفع الإلكتروني الأصلي', en: 'Original electronic total' },

  // Texts that all views of a payment share.
  electronicPayment: { ar: 'دفعة إلكترونية', en: 'Electronic payment' },
  viewPayment: { ar: 'عرض الدفعة', en: 'View payment' },
  showPaymentDetails: { ar: 'عرض التفاصيل', en: 'Show details' },
  hidePaymentDetails: { ar: 'إخفاء التفاصيل', en: 'Hide details' },
  showReferenceToCopy: { ar: 'عرض المرجع الكامل لنسخه', en: 'Show the full reference to copy' },
  accountNumber: { ar: 'رقم الحساب', en: 'Account number' },
  copyAccountNumber: { ar: 'نسخ رقم الحساب', en: 'Copy account number' },
  copyReference: { ar: 'نسخ المرجع', en: 'Copy reference' },
  copySecret: { ar: 'نسخ السر', en: 'Copy secret' },
  copied: { ar: 'تم النسخ', en: 'Copied' },
  copyingFailed: { ar: 'تعذّر النسخ', en: 'Copying failed' },
  paymentCreated: { ar: 'تم إنشاء الدفعة', en: 'Payment created' },
  transferReported: { ar: 'تم الإبلاغ عن التحويل', en: 'Transfer reported' },
  paymentConfirmed: { ar: 'تم تأكيد الدفع', en: 'Payment confirmed' },
  paymentReviewComplete: { ar: 'اكتملت مراجعة الدفعة', en: 'Payment review completed' },
  reference: { ar: 'المرجع', en: 'Reference' },

  // The public QR code that a payer scans.
  publicReceivingQr: { ar: 'رمز الاستلام العام', en: 'Public receiving QR' },
  noGenuinePublicReceivingQrHasBeenRegistered: {
    ar: 'لم يُسجّل رمز استلام عام أصلي بعد.',
    en: 'No genuine public receiving QR has been registered.',
  },
  recipientPublicReceivingQr: { ar: 'رمز الاستلام العام للمستفيد', en: 'Recipient public receiving QR' },
  unableToLoadTheQrImageVerifyTheRegisteredUrl: {
    ar: 'تعذّر تحميل صورة الرمز. تحقق من الرابط المسجّل.',
    en: 'Unable to load the QR image. Verify the registered URL.',
  },
  receivingDetailsOnlyThisPublicQrCannotConnectAWalletOrApproveALinkedDeviceAndDoesNotVerifyProviderFunds: {
    ar: 'بيانات استلام فقط. لا يربط هذا الرمز العام محفظة ولا يعتمد جهازاً مرتبطاً، ولا يثبت أموال المزوّد.',
    en: 'Receiving details only. This public QR cannot connect a wallet or approve a linked device, and does not verify provider funds.',
  },
  saveOrShareQrImage: { ar: 'حفظ صورة الرمز أو مشاركتها', en: 'Save or share QR image' },
  shareReceivingLink: { ar: 'مشاركة رابط الاستلام', en: 'Share receiving link' },
  sharingIsUnavailable: { ar: 'المشاركة غير متاحة.', en: 'Sharing is unavailable.' },
} satisfies CopyTable<string>;

/**
 * Derived from the table, so a new text extends this type by itself, and a renamed or removed one
 * breaks compilation wherever its key is still written out, as in paymentTimeline. This works only
 * while the table uses `satisfies`: an annotation with string keys would widen the type to any
 * string, and a misspelt key would then compile and fail at run time. The keys of
 * waitingPaymentTexts belong to it too, through the spread. A module that needs only the keys can
 * import this as a type, as paymentDisplay does, and does not load the texts at run time.
 */
export type PaymentCopyKey = keyof typeof paymentTexts;

/**
 * Has no fallback, since both parameters are closed sets that the compiler checks. A key must
 * therefore come from code and not from an answer of the server: a string forced into
 * PaymentCopyKey that the table lacks yields undefined, and reading the language from that throws
 * while the screen is being drawn. For a status that arrives as free text, customerPaymentStatus
 * is the counterpart, because it accepts any string and has a text for unknown ones. The result is
 * a plain string with nothing filled in, so an amount or a reference has to be shown beside it.
 */
export function paymentCopy(key: PaymentCopyKey, language: Language): string {
  // The key picks a pair of texts and the language then picks one of the two: `paymentConfirmed`
  // with `en` gives "Payment confirmed", and with `ar` the Arabic text of the same entry. Every
  // entry needs both languages for this to compile with a string as the result, so a text cannot
  // be added in one language alone. For the same reason an entry cannot be a function, which is
  // why paymentSubject is kept apart. Several keys share one wording, such as `payViaShamCash` and
  // `payWithShamCash` in Arabic, so a text must not be traced back to its key.
  return paymentTexts[key][language];
}

/** Subject of a ticket about one payment. Support cannot look payments up, and finds it by its reference. */
export const paymentSubject = {
  // The reference goes in whole and unchanged. The form that shortPaymentReference makes for
  // display would not do here: it turns a reference of 19 characters, 1234567890123456789, into
  // 12345678…56789, and the lost middle is what tells two similar payments apart. Both languages
  // put the reference last, after the fixed words, so whoever reads the ticket can copy it from
  // the end of the subject whichever language the customer uses. When the wording changes, the
  // reference has to stay in it, since nothing else in this text identifies the payment.
  ar: (reference: string) => `مساعدة في الدفعة ${reference}`,
  // Takes the same single argument as the Arabic function, so a caller can write
  // `paymentSubject[language](reference)` without a branch; a further parameter in one of them
  // would have to be added to the other. For the reference AB-12 the result is "Help with payment
  // AB-12". Nothing is checked or trimmed here, and the schema of a payment asks only that its
  // reference is a string, so the subject is just as complete as the value passed in. The function
  // keeps no state and sends nothing: it only builds the text.
  en: (reference: string) => `Help with payment ${reference}`,
};
