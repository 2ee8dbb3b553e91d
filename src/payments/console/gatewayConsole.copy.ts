/*
 * Keeps the console's texts in Arabic and English side by side, so that a change to one wording is
 * made next to its translation. `copyByLanguage` turns the table round: callers pick the language
 * first and then the text, as in `gatewayConsoleCopy[language].configureWallet`. The wallet
 * section takes its labels from here, and `explainRefusal` picks the sentence for a failed
 * command. The table is constant and holds words only, so the conditions for showing a text lie
 * with its callers.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Callers refer to entries by key, some of them through lists such as `identity` in the wallet
 * section, so a key changes together with its uses. The six labels of the wallet form must differ
 * from each other within each language, because the preview of replaced values uses them as object
 * keys. `explainRefusal` shows the text about a blocked operation only for a conflict without a
 * reason of its own, the one about permission for status 403, and the unconfirmed one otherwise.
 * The minimum of 8 characters for a review reason stands in the key and in both texts.
 */
export const gatewayConsoleCopy = copyByLanguage({
  // Confirmations and outcomes.
  theOperationIsBlockedAnAuthorizedProviderConnectionAndVerifiedPrerequisitesAreRequired: {
    ar: 'العملية غير متاحة. يلزم ربط معتمد واستكمال متطلبات التشغيل.',
    en: 'The operation is blocked. An authorized provider connection and verified prerequisites are required.',
  },
  youDoNotHavePermissionForThisFinancialOperation: {
    ar: 'لا تملك صلاحية هذه العملية المالية.',
    en: 'You do not have permission for this financial operation.',
  },
  theRequestCouldNotBeConfirmedRefreshTheRecordsBeforeTryingAgain: {
    ar: 'تعذّر تأكيد الطلب. حدّث السجلات قبل إعادة المحاولة.',
    en: 'The request could not be confirmed. Refresh the records before trying again.',
  },
  requestRecordedRefreshTheOperationalStateBelowARecordedRequestDoesNotConfirmAWalletConnectionOrATransfer: {
    ar: 'سُجّل الطلب. راجع الحالة التشغيلية المحدّثة أدناه؛ تسجيل الطلب لا يؤكد ربط محفظة أو تحويل أموال.',
    en: 'Request recorded. Refresh the operational state below; a recorded request does not confirm a wallet connection or a transfer.',
  },
  approvedOrVoidedMeanwhile: {
    ar: 'سبق اعتماد هذه العملية أو إلغاؤها، ولا يمكن اعتمادها مرة أخرى.',
    en: 'This was already approved or voided, and cannot be approved again.',
  },
  stopElectronicCollectionAndAutomaticPayoutsWalletAuthorizationCanBeRevokedSeparatelyWithDisconnect: {
    ar: 'إيقاف التحصيل الإلكتروني والتحويلات الآلية؟ يمكن إلغاء تفويض المحفظة بصورة مستقلة من قطع الاتصال.',
    en: 'Stop electronic collection and automatic payouts? Wallet authorization can be revoked separately with Disconnect.',
  },
  revokePlatformWalletAuthorization: { ar: 'إلغاء تفويض محفظة المنصة؟', en: 'Revoke platform wallet authorization?' },
  addAReconciliationJobThisCannotResubmitATransfer: {
    ar: 'إضافة مهمة مطابقة؟ لا تُعيد هذه العملية إرسال أي تحويل.',
    en: 'Add a reconciliation job? This cannot resubmit a transfer.',
  },
  revokeThisInternalServiceCredential: {
    ar: 'إلغاء اعتماد الخدمة الداخلية هذا؟',
    en: 'Revoke this internal service credential?',
  },
  requestAnAuthorizedWalletConnectionAnUnavailableProviderReturnsABlockedStateAndCannotIssueALinkingQr: {
    ar: 'طلب ربط معتمد للمحفظة؟ يرجع المزوّد غير المتاح حالة عدم جاهزية ولا يصدر رمز ربط.',
    en: 'Request an authorized wallet connection? An unavailable provider returns a blocked state and cannot issue a linking QR.',
  },
  confirmThisFinancialAdministrationActionTheServerChecksYourPermissionsAndTheCurrentFinancialState: {
    ar: 'تأكيد الإجراء المالي المحدد؟ يتحقق الخادم من صلاحياتك والحالة المالية الحالية.',
    en: 'Confirm this financial administration action? The server checks your permissions and the current financial state.',
  },
  confirmFinancialOperation: { ar: 'تأكيد العملية المالية', en: 'Confirm financial operation' },
  confirm: { ar: 'تأكيد', en: 'Confirm' },
  refundAmount: { ar: 'مبلغ الاسترداد', en: 'Refund amount' },
  notAmongTheLatestRecords: {
    ar: 'لم يعد هذا بين أحدث السجلات، فلا يمكن تأكيده هنا. أغلق النافذة وحدّث السجلات.',
    en: 'This is no longer among the latest records, so it cannot be confirmed here. Close this and refresh the records.',
  },

  // Preferences.
  appPreferences: { ar: 'تفضيلات التطبيق', en: 'App preferences' },
  refreshFinancialRecords: { ar: 'تحديث السجلات المالية', en: 'Refresh financial records' },
  signOut: { ar: 'تسجيل الخروج', en: 'Sign out' },

  // Overview.
  recentCollections: { ar: 'أحدث التحصيلات', en: 'Recent collections' },
  unmatchedIncoming: { ar: 'وارد غير مطابق', en: 'Unmatched incoming' },
  payoutsWithUnknownOutcome: { ar: 'تحويلات نتيجتها غير محسومة', en: 'Payouts with an unknown outcome' },
  pendingJobs: { ar: 'مهام قيد الانتظار', en: 'Pending jobs' },
  integrationReadiness: { ar: 'جاهزية الربط', en: 'Integration readiness' },
  walletConfiguration: { ar: 'إعداد المحفظة', en: 'Wallet configuration' },
  providerConnection: { ar: 'الربط مع المزوّد', en: 'Provider connection' },
  incomingVerification: { ar: 'التحقق من الدفعات الواردة', en: 'Incoming verification' },
  checkout: { ar: 'الدفع في الطلب', en: 'Checkout' },
  outgoingTransfers: { ar: 'التحويلات الصادرة', en: 'Outgoing transfers' },
  realMoneyAuthorization: { ar: 'تصريح الأموال الحقيقية', en: 'Real-money authorization' },
  ready: { ar: 'جاهز', en: 'Ready' },
  pending: { ar: 'قيد الانتظار', en: 'Pending' },

  // Wallet.
  noltoPlatformWallet: { ar: 'محفظة منصة نولتو', en: 'NOLTO platform wallet' },
  lastSuccessfulSynchronization: { ar: 'آخر مزامنة ناجحة', en: 'Last successful synchronization' },
  thePlatformWalletHasNotBeenRegistered: {
    ar: 'لم تُسجّل محفظة المنصة بعد.',
    en: 'The platform wallet has not been registered.',
  },
  configureWallet: { ar: 'إعداد المحفظة', en: 'Configure wallet' },
  registerThePlatformWallet: { ar: 'تسجيل محفظة المنصة', en: 'Register the platform wallet' },
  useOnlyTheNoltoOwnedWalletRegistrationDoesNotVerifyOwnershipOrEnableLivePayments: {
    ar: 'استخدم محفظة نولتو المملوكة للمنصة فقط. التسجيل لا يعتمد الملكية ولا يفعّل الدفع الحقيقي.',
    en: 'Use only the NOLTO-owned wallet. Registration does not verify ownership or enable live payments.',
  },
  walletNickname: { ar: 'اسم مختصر للمحفظة', en: 'Wallet nickname' },
  officialHolderName: { ar: 'الاسم الرسمي لصاحب المحفظة', en: 'Official holder name' },
  receivingIdentifier: { ar: 'معرّف الاستلام', en: 'Receiving identifier' },
  supportedCurrencies: { ar: 'العملات المدعومة', en: 'Supported currencies' },
  genuinePublicReceivingQrImageUrlHttpsOptional: {
    ar: 'رابط صورة رمز الاستلام العام الأصلي (HTTPS، اختياري)',
    en: 'Genuine public receiving QR image URL (HTTPS, optional)',
  },
  ownershipEvidenceReference: { ar: 'مرجع إثبات الملكية', en: 'Ownership evidence reference' },
  saveForVerification: { ar: 'حفظ بانتظار الاعتماد', en: 'Save for verification' },

  // Connection.
  authorizedConnection: { ar: 'الربط المعتمد', en: 'Authorized connection' },
  noWalletConfigured: { ar: 'لم تُعدّ المحفظة', en: 'No wallet configured' },
  aLinkedDevicesAuthenticationQrIsDifferentFromThePublicReceivingQrNoLinkingQrCanBeShownUntilARealAuthorizedProviderIssuesAShortLivedChallenge:
    {
      ar: 'رمز مصادقة الأجهزة المرتبطة مختلف عن رمز الاستلام العام. لا يظهر رمز ربط إلا بعد إصدار تحدٍ قصير الصلاحية من مزوّد حقيقي معتمد.',
      en: 'A Linked Devices authentication QR is different from the public receiving QR. No linking QR can be shown until a real authorized provider issues a short-lived challenge.',
    },
  requestWalletConnection: { ar: 'طلب ربط المحفظة', en: 'Request wallet connection' },
  disconnectRevokeAuthorization: { ar: 'قطع الاتصال / إلغاء التفويض', en: 'Disconnect / revoke authorization' },

  // Incoming transfers.
  providerIncomingTransactions: { ar: 'المعاملات الواردة من المزوّد', en: 'Provider incoming transactions' },
  onlyRealProviderRecordsAppearHereAnUnmatchedTransferIsNotAVerifiedOrderPayment: {
    ar: 'تظهر هنا سجلات المزوّد الحقيقية فقط. التحويل غير المطابق لا يُعد دفعة طلب مؤكدة.',
    en: 'Only real provider records appear here. An unmatched transfer is not a verified order payment.',
  },
  searchTransactionOrPaymentReference: {
    ar: 'البحث بمرجع المعاملة أو الدفعة',
    en: 'Search transaction or payment reference',
  },
  reviewUnmatchedTransfer: { ar: 'مراجعة التحويل غير المطابق', en: 'Review unmatched transfer' },
  noMatchingIncomingProviderRecords: {
    ar: 'لا توجد سجلات واردة مطابقة من المزوّد.',
    en: 'No matching incoming provider records.',
  },
  thisReviewRecordsEvidenceRequirementsOnlyItCannotMarkAnOrderPaidOrPostAReceipt: {
    ar: 'تسجّل هذه المراجعة متطلبات الإثبات فقط. لا تعتمد دفع الطلب ولا ترحّل إيصالاً مالياً.',
    en: 'This review records evidence requirements only. It cannot mark an order paid or post a receipt.',
  },
  noteFromMatching: {
    ar: 'سُجّلت ملاحظة عند مطابقة هذا التحويل.',
    en: 'A note was recorded when this transfer was matched.',
  },
  transferDecidedMeanwhile: {
    ar: 'سُجّل قرار بشأن هذا التحويل أو تمت مطابقته في هذه الأثناء، فلا يمكن تسجيل قرار آخر هنا. أغلق النافذة وراجع أحدث السجلات.',
    en: 'This transfer was decided or matched meanwhile, so no other decision can be recorded here. Close this and look at the latest records.',
  },
  reviewDecision: { ar: 'قرار المراجعة', en: 'Review decision' },
  requestPaymentReferenceEvidence: { ar: 'طلب إثبات مرجع الدفعة', en: 'Request payment reference evidence' },
  escalateOwnershipReview: { ar: 'تصعيد مراجعة الملكية', en: 'Escalate ownership review' },
  rejectUnverifiedClaim: { ar: 'رفض المطالبة غير المثبتة', en: 'Reject unverified claim' },
  reviewReasonAtLeast8Characters: {
    ar: 'سبب المراجعة · ٨ أحرف على الأقل',
    en: 'Review reason · at least 8 characters',
  },
  recordReview: { ar: 'تسجيل المراجعة', en: 'Record review' },

  // Reconciliation.
  reconciliationAndRecovery: { ar: 'المطابقة والاستعادة', en: 'Reconciliation and recovery' },
  unknownTransferOutcomesMustBeReconciledBeforeAnyRetryQueueingReconciliationNeverConfirmsOrResubmitsAPayout: {
    ar: 'يجب مطابقة التحويلات غير المحسومة قبل أي إعادة. إدراج المطابقة لا يؤكد التحويل ولا يعيد إرساله.',
    en: 'Unknown transfer outcomes must be reconciled before any retry. Queueing reconciliation never confirms or resubmits a payout.',
  },
  queueReconciliation: { ar: 'إدراج مهمة مطابقة', en: 'Queue reconciliation' },
  attempts: { ar: 'المحاولات', en: 'Attempts' },
  noQueuedJobs: { ar: 'لا توجد مهام مسجلة.', en: 'No queued jobs.' },

  // Approvals.
  approveRefundReview: { ar: 'اعتماد مراجعة الاسترداد', en: 'Approve refund review' },
  approvePayout: { ar: 'اعتماد التحويل', en: 'Approve payout' },
  payoutApprovalIsUnavailableWhileTheGatewayIsBlocked: {
    ar: 'اعتماد التحويل غير متاح ما دامت البوابة غير جاهزة.',
    en: 'Payout approval is unavailable while the gateway is blocked.',
  },
  placeFinancialHold: { ar: 'إنشاء حجز مالي', en: 'Place financial hold' },

  // Emergency stop and audit.
  emergencyControls: { ar: 'إجراءات الطوارئ', en: 'Emergency controls' },
  stopElectronicCollectionAndAutomaticPayoutsWhileRetainingTheAuditTrailUseDisconnectSeparatelyToRevokeWalletAuthorization:
    {
      ar: 'أوقف التحصيل الإلكتروني والتحويلات الآلية مع حفظ سجل التدقيق. استخدم قطع الاتصال بصورة مستقلة لإلغاء تفويض المحفظة.',
      en: 'Stop electronic collection and automatic payouts while retaining the audit trail. Use Disconnect separately to revoke wallet authorization.',
    },
  electronicCollection: { ar: 'التحصيل الإلكتروني', en: 'Electronic collection' },
  automaticPayouts: { ar: 'التحويلات الآلية', en: 'Automatic payouts' },
  stopped: { ar: 'متوقف', en: 'Stopped' },
  notStopped: { ar: 'غير متوقف', en: 'Not stopped' },
  emergencyStop: { ar: 'إيقاف طارئ', en: 'Emergency stop' },
  operatorAuditTrail: { ar: 'سجل تدقيق المشغّلين', en: 'Operator audit trail' },
  actor: { ar: 'المشغّل', en: 'Actor' },
  record: { ar: 'السجل', en: 'Record' },
  noAuditEvents: { ar: 'لا توجد أحداث تدقيق.', en: 'No audit events.' },
});
