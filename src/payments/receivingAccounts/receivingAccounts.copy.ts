/*
 * Holds the Arabic and English texts for receiving accounts: the list, one account, its form, its
 * history and the actions on it. The table is built once when the module loads, and readers pick a
 * language first and then a key. State lines, refusals and history titles take their words from
 * here, so their wording changes in this table and not in the code that chooses them.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Each entry needs both languages under one key. History titles are found through keys written as
 * strings in the `events` table of the account texts, so a renamed key has to change there as
 * well. The minimum of 8 characters for a reason is spelled out in three entries,
 * `reasonForChange8Characters`, `longerReason` and `reason8Characters`, with the digit ٨ in
 * Arabic; they must agree with each other and with what `readReason` accepts. The tests match the
 * English permission text and the start of the general rejection, so rewording those two breaks
 * them.
 */
export const receivingAccountsCopy = copyByLanguage({
  // The list.
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
  shamCashReceivingAccounts: { ar: 'حسابات الاستلام عبر شام كاش', en: 'Sham Cash receiving accounts' },
  bankReceivingAccounts: { ar: 'حسابات الاستلام البنكية', en: 'Bank receiving accounts' },
  receivingAccounts: { ar: 'حسابات الاستلام', en: 'Receiving accounts' },
  transfersTakePlaceOutsideNoltoOwnershipApprovalIsManualProviderFormatAndLiveIntegrationAreNotVerifiedUseOnlyAnOfficialReceivingIdentifierNeverAPasswordOrLoginDeviceLinkQr:
    {
      ar: 'يجري التحويل خارج نولتو. اعتماد الملكية يدوي. صيغة المزود والربط المباشر غير متحققين. استخدم معرف الاستلام الرسمي فقط؛ لا تستخدم كلمة المرور أو رمز الدخول أو ربط الأجهزة.',
      en: 'Transfers take place outside NOLTO. Ownership approval is manual. Provider format and live integration are not verified. Use only an official receiving identifier; never a password or login/device-link QR.',
    },
  forTransfersByHand: {
    ar: 'إلى هذه الحسابات تُحوَّل المستحقات يدويًا.',
    en: 'Money that is transferred by hand goes to these accounts.',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  manualReceivingAccountsAreNotEnabledForThisTenant: {
    ar: 'حسابات الاستلام اليدوية غير مفعلة لهذا المستأجر.',
    en: 'Manual receiving accounts are not enabled for this tenant.',
  },
  secureAccountStorageIsNotReadyAccountDetailsAreUnavailable: {
    ar: 'التخزين الآمن للحسابات غير جاهز. تفاصيل الحسابات غير متاحة.',
    en: 'Secure account storage is not ready. Account details are unavailable.',
  },
  searchLoadedAccounts: { ar: 'البحث في الحسابات المحمّلة', en: 'Search loaded accounts' },
  status: { ar: 'الحالة', en: 'Status' },
  allStatuses: { ar: 'كل الحالات', en: 'All statuses' },
  approved: { ar: 'معتمد', en: 'Approved' },
  pendingReview: { ar: 'بانتظار المراجعة', en: 'Pending review' },
  addReceivingAccount: { ar: 'إضافة حساب استلام', en: 'Add receiving account' },
  viewAccessAccountChangesRequireFinancialSettingsPermission: {
    ar: 'صلاحية عرض. تعديل الحسابات يتطلب إذن الإعدادات المالية.',
    en: 'View access. Account changes require financial settings permission.',
  },
  noAccounts: { ar: 'لا يوجد حساب استلام بعد.', en: 'There is no receiving account yet.' },
  noMatchingAccountsLoadMoreIfOtherPagesAreAvailable: {
    ar: 'لا توجد حسابات مطابقة. حمّل المزيد إذا توفرت صفحات أخرى.',
    en: 'No matching accounts. Load more if other pages are available.',
  },
  loadMoreAccounts: { ar: 'تحميل المزيد من الحسابات', en: 'Load more accounts' },

  // One account.
  ownershipApprovedManually: { ar: 'ملكية معتمدة يدوياً', en: 'Ownership approved manually' },
  independentReviewPending: { ar: 'بانتظار المراجعة المستقلة', en: 'Independent review pending' },
  primary: { ar: 'أساسي', en: 'Primary' },
  tenant: { ar: 'مشغّل المنطقة', en: 'Area operator' },
  merchant: { ar: 'المتجر', en: 'Merchant' },
  driver: { ar: 'السائق', en: 'Driver' },
  platform: { ar: 'المنصة', en: 'Platform' },
  shamCash: { ar: 'شام كاش', en: 'Sham Cash' },
  bankTransfer: { ar: 'تحويل بنكي', en: 'Bank transfer' },
  detailsHistory: { ar: 'التفاصيل والسجل', en: 'Details & history' },
  edit: { ar: 'تعديل', en: 'Edit' },
  reviewOwnership: { ar: 'مراجعة الملكية', en: 'Review ownership' },
  setPrimary: { ar: 'تعيين كحساب أساسي', en: 'Set primary' },
  deactivate: { ar: 'إيقاف الحساب', en: 'Deactivate' },

  // Adding and editing.
  editReceivingAccount: { ar: 'تعديل حساب الاستلام', en: 'Edit receiving account' },
  newReceivingAccount: { ar: 'حساب استلام جديد', en: 'New receiving account' },
  receivingMethod: { ar: 'طريقة الاستلام', en: 'Receiving method' },
  ownerIsDeterminedByYourAuthenticatedRoleAndTenantPermissions: {
    ar: 'تُحدد الملكية حسب دورك الموثق وصلاحيات المستأجر.',
    en: 'Owner is determined by your authenticated role and tenant permissions.',
  },
  methodAndCurrencyAreFixedSavingChangesResetsApprovalChangingTheDestinationArchivesThisRecordAndCreatesAReplacement: {
    ar: 'الطريقة والعملة ثابتتان. حفظ التغييرات يعيد طلب الاعتماد؛ تغيير الوجهة يؤرشف السجل وينشئ حساباً بديلاً.',
    en: 'Method and currency are fixed. Saving changes resets approval; changing the destination archives this record and creates a replacement.',
  },
  currency: { ar: 'العملة', en: 'Currency' },
  accountDisplayLabel: { ar: 'الاسم المعروض للحساب', en: 'Account display label' },
  accountHolderLegalName: { ar: 'الاسم القانوني لصاحب الحساب', en: 'Account holder legal name' },
  bankName: { ar: 'اسم البنك', en: 'Bank name' },
  officialReceivingIdentifierAddress: {
    ar: 'معرّف / عنوان الاستلام الرسمي',
    en: 'Official receiving identifier / address',
  },
  bankAccountNumber: { ar: 'رقم الحساب البنكي', en: 'Bank account number' },
  ibanOnlyIfApplicable: { ar: 'رقم IBAN (إن وُجد)', en: 'IBAN (only if applicable)' },
  branchDetailsOptional: { ar: 'تفاصيل الفرع (اختياري)', en: 'Branch details (optional)' },
  publicReceivingQrImageUrlHttpsOptional: {
    ar: 'رابط صورة رمز الاستلام العام (HTTPS، اختياري)',
    en: 'Public receiving QR image URL (HTTPS, optional)',
  },
  receivingTransferReferenceInstructionsOptional: {
    ar: 'تعليمات الاستلام / مرجع التحويل (اختياري)',
    en: 'Receiving / transfer reference instructions (optional)',
  },
  reasonForChange8Characters: { ar: 'سبب التغيير · ٨ أحرف على الأقل', en: 'Reason for change · 8+ characters' },
  saveForIndependentApproval: { ar: 'حفظ بانتظار الاعتماد المستقل', en: 'Save for independent approval' },

  saved: {
    ar: 'حُفظ الحساب وهو بانتظار الاعتماد المستقل.',
    en: 'The account is saved and waits for independent approval.',
  },
  actionRecorded: { ar: 'سُجّل الإجراء على الحساب.', en: 'The action on the account is recorded.' },
  fillIn: { ar: 'هذا الحقل مطلوب.', en: 'This is needed.' },
  plainText: { ar: 'استخدم نصًا عاديًا دون < أو >.', en: 'Use plain text without < or >.' },
  publicAddress: {
    ar: 'استخدم معرّف الاستلام الرسمي فقط، وليس كلمة مرور أو رابط دخول أو ربط جهاز.',
    en: 'Use only an official receiving identifier, never a password or a login or device link.',
  },
  publicCode: {
    ar: 'استخدم رابط HTTPS عامًا لصورة رمز الاستلام، وليس رابط دخول أو ربط جهاز.',
    en: 'Use a public HTTPS address of a receiving code, never a login or device link.',
  },
  longerReason: { ar: 'اكتب السبب في ٨ أحرف على الأقل.', en: 'Give a reason of 8 characters or more.' },
  accountsUnavailable: { ar: 'تعذر تحميل حسابات الاستلام', en: 'Unable to load receiving accounts' },
  accountUnavailable: { ar: 'تعذر تحميل تفاصيل الحساب', en: 'Unable to load the account’s details' },

  // Details and history.
  accountDetailsFinancialHistory: { ar: 'تفاصيل الحساب والسجل المالي', en: 'Account details & financial history' },
  authorizedReceivingDetailsManualOwnershipApprovalDoesNotVerifyProviderFunds: {
    ar: 'تفاصيل استلام مصرح بها. اعتماد الملكية اليدوي لا يثبت الأموال لدى المزود.',
    en: 'Authorized receiving details. Manual ownership approval does not verify provider funds.',
  },
  accountRegistered: { ar: 'تم تسجيل الحساب', en: 'Account registered' },
  accountDetailsChanged: { ar: 'تم تعديل تفاصيل الحساب', en: 'Account details changed' },
  ownershipApproved: { ar: 'تم اعتماد الملكية', en: 'Ownership approved' },
  primaryAccountChanged: { ar: 'تم تعديل الحساب الأساسي', en: 'Primary account changed' },
  accountDeactivated: { ar: 'تم إيقاف الحساب', en: 'Account deactivated' },
  accountHistoryEvent: { ar: 'حدث في سجل الحساب', en: 'Account history event' },

  // Actions and refusals.
  youDoNotHavePermissionToAccessThisFinancialAccount: {
    ar: 'لا تملك صلاحية الوصول إلى هذا الحساب المالي.',
    en: 'You do not have permission to access this financial account.',
  },
  requestRejectedRefreshTheAccountAndCheckDetailsPermissionsAndIndependentApproval: {
    ar: 'رُفض الطلب. حدّث الحساب وتحقق من البيانات والصلاحيات والاعتماد المستقل.',
    en: 'Request rejected. Refresh the account and check details, permissions and independent approval.',
  },
  confirmFinancialAccountAction: { ar: 'تأكيد إجراء الحساب المالي', en: 'Confirm financial account action' },
  approveAccountOwnershipManuallyAfterIndependentlyReviewingReceivingDetails: {
    ar: 'اعتمد ملكية الحساب يدوياً بعد مراجعة بيانات الاستلام بصورة مستقلة.',
    en: 'Approve account ownership manually after independently reviewing receiving details.',
  },
  makeThisVerifiedAccountThePrimaryReceivingDestination: {
    ar: 'اجعل هذا الحساب المعتمد وجهة الاستلام الأساسية.',
    en: 'Make this verified account the primary receiving destination.',
  },
  deactivateThisReceivingAccountForFutureTransfersExistingFinancialHistoryIsPreserved: {
    ar: 'أوقف هذا الحساب للتحويلات المستقبلية. يُحفظ السجل المالي الحالي.',
    en: 'Deactivate this receiving account for future transfers. Existing financial history is preserved.',
  },
  reason8Characters: { ar: 'السبب · ٨ أحرف على الأقل', en: 'Reason · 8+ characters' },
  confirmAction: { ar: 'تأكيد الإجراء', en: 'Confirm action' },
});
