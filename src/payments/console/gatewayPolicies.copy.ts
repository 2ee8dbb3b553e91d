/*
 * Holds the Arabic and English texts for payout limits, the ways to pay that operators may offer
 * or prefer, service credentials and financial holds. As with the console's other table,
 * `copyByLanguage` makes it readable by language first and key second. Several entries state
 * limits or explain what an action does not do, so they have to agree with the rules that are
 * applied elsewhere; nothing is checked here.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Ranges are written into the texts and, for the payout limits, run together in the keys:
 * `6043200` stands for 60–43200 minutes, at most 30 days, `10300` for 10–300 seconds, and
 * `6086400` for 60–86400 seconds, at most one day. A new range therefore touches the key and both
 * languages. Other limits appear in two entries each: 720 hours, which is 30 days, in
 * `credentialExpiresHours` and `invalidCredentialFields`, and 160 characters in `holdReviewReason`
 * and `invalidHoldFields`. A label and its error message would contradict each other if only one
 * were changed.
 */
export const gatewayPolicyCopy = copyByLanguage({
  // Payout limits.
  enterPositiveCurrencyAmountsAndValidTimeLimitsApprovalThresholdMustNotExceedThePayoutLimitTheWindowMustCoverOnePayout:
    {
      ar: 'أدخل مبالغ موجبة ومهل صحيحة. يجب ألا تتجاوز عتبة الاعتماد حد التحويل، ويجب أن يغطي حد الفترة تحويلاً واحداً.',
      en: 'Enter positive currency amounts and valid time limits. Approval threshold must not exceed the payout limit; the window must cover one payout.',
    },
  payoutLimitsAndIndependentApprovals: {
    ar: 'حدود التحويل والاعتماد المستقل',
    en: 'Payout limits and independent approvals',
  },
  savingLimitsDoesNotEnableTransfersTheServerEnforcesActiveAdministratorPermissionsRecipientCoolingAndProviderBalanceFreshness:
    {
      ar: 'حفظ الحدود لا يفعّل التحويل. يفرض الخادم صلاحية المسؤول النشط وانتظار تغيير المستفيد وحداثة رصيد المزوّد.',
      en: 'Saving limits does not enable transfers. The server enforces active administrator permissions, recipient cooling and provider balance freshness.',
    },
  configureAWalletAndItsCurrenciesFirst: {
    ar: 'أعدّ المحفظة وعملاتها أولاً.',
    en: 'Configure a wallet and its currencies first.',
  },
  independentApprovalStartingAt: { ar: 'الاعتماد المستقل بدءاً من', en: 'Independent approval starting at' },
  maximumPerPayout: { ar: 'الحد الأقصى لكل تحويل', en: 'Maximum per payout' },
  maximumWithinTheTimeWindow: { ar: 'الحد الأقصى خلال الفترة', en: 'Maximum within the time window' },
  recipientChangeCoolingPeriodMinutes6043200: {
    ar: 'انتظار تغيير المستفيد · دقائق (٦٠–٤٣٢٠٠)',
    en: 'Recipient-change cooling period · minutes (60–43200)',
  },
  maximumProviderBalanceAgeSeconds10300: {
    ar: 'أقصى عمر لرصيد المزوّد · ثوانٍ (١٠–٣٠٠)',
    en: 'Maximum provider balance age · seconds (10–300)',
  },
  payoutTimeWindowSeconds6086400: {
    ar: 'فترة احتساب التحويلات · ثوانٍ (٦٠–٨٦٤٠٠)',
    en: 'Payout time window · seconds (60–86400)',
  },
  saveSecurityPolicy: { ar: 'حفظ سياسة الأمان', en: 'Save security policy' },

  // Ways to pay that each operator may offer.
  tenantCollectionPolicies: { ar: 'سياسات تحصيل المستأجرين', en: 'Tenant collection policies' },
  chooseAllowedPaymentAndDeliveryCombinationsSavingDoesNotActivateAPolicyOrEnableRealPayments: {
    ar: 'حدد طرق الدفع والتوصيل المسموحة. الحفظ لا يفعّل السياسة ولا يتيح الدفع الحقيقي.',
    en: 'Choose allowed payment and delivery combinations. Saving does not activate a policy or enable real payments.',
  },
  policyEnabled: { ar: 'السياسة مفعّلة', en: 'Policy enabled' },
  policyAwaitingActivation: { ar: 'السياسة بانتظار التفعيل', en: 'Policy awaiting activation' },
  editAllowedModes: { ar: 'تعديل الطرق المسموحة', en: 'Edit allowed modes' },
  tenantReference: { ar: 'مرجع المستأجر', en: 'Tenant reference' },
  allowedCollectionModes: { ar: 'طرق التحصيل المسموحة', en: 'Allowed collection modes' },
  bothModes: { ar: 'كلا الوضعين', en: 'Both modes' },
  saveAllowedModes: { ar: 'حفظ الطرق المسموحة', en: 'Save allowed modes' },
  tenantActivationReadinessBlocked: {
    ar: 'يبقى التفعيل غير متاح حتى ثبوت تفويض المزوّد وجاهزيته. يغيّر هذا الإجراء الأوضاع المسموحة فقط.',
    en: 'Activation remains unavailable until verified provider authorization and readiness are established. This control changes allowed modes only.',
  },

  // Ways to pay that the operator prefers.
  bothApprovedModes: { ar: 'كلا الوضعين المعتمدين', en: 'Both approved modes' },
  thePreferenceCouldNotBeSavedRefreshTheApprovedPolicyAndYourPermissions: {
    ar: 'تعذّر حفظ التفضيل. حدّث السياسة المعتمدة وصلاحياتك.',
    en: 'The preference could not be saved. Refresh the approved policy and your permissions.',
  },
  electronicAndCashDeliveryPreferences: {
    ar: 'تفضيلات الدفع الإلكتروني والتوصيل النقدي',
    en: 'Electronic and cash delivery preferences',
  },
  chooseOnlyFromTheModesApprovedBySuperAdminYourPreferenceCannotActivateTheGatewayOrAlterAcceptedOrders: {
    ar: 'اختر من الأوضاع التي اعتمدتها الإدارة العليا فقط. لا يفعّل تفضيلك البوابة ولا يغيّر الطلبات المقبولة.',
    en: 'Choose only from the modes approved by Super Admin. Your preference cannot activate the gateway or alter accepted orders.',
  },
  collectionPolicyActive: { ar: 'سياسة التحصيل نشطة', en: 'Collection policy active' },
  awaitingPlatformActivation: { ar: 'بانتظار تفعيل المنصة', en: 'Awaiting platform activation' },
  preferredCollectionModes: { ar: 'أوضاع التحصيل المفضلة', en: 'Preferred collection modes' },
  savePreferences: { ar: 'حفظ التفضيلات', en: 'Save preferences' },
  noCollectionModesHaveBeenApproved: { ar: 'لم تُعتمد أوضاع تحصيل بعد.', en: 'No collection modes have been approved.' },
  preferenceSavedLivePaymentAvailabilityStillFollowsThePlatformReadiness: {
    ar: 'حُفظ التفضيل. تبقى إتاحة الدفع الفعلي مرتبطة بجاهزية المنصة.',
    en: 'Preference saved. Live payment availability still follows the platform readiness.',
  },

  // Service credentials.
  internalServiceCredentials: { ar: 'اعتمادات الخدمة الداخلية', en: 'Internal service credentials' },
  gatewayWorker: { ar: 'عامل البوابة', en: 'Gateway worker' },
  readGateway: { ar: 'قراءة البوابة', en: 'Read gateway' },
  revoked: { ar: 'ملغى', en: 'Revoked' },
  notRevoked: { ar: 'لم يُلغَ', en: 'Not revoked' },
  revokeCredential: { ar: 'إلغاء الاعتماد', en: 'Revoke credential' },
  noInternalServiceCredentials: { ar: 'لا توجد اعتمادات خدمة داخلية.', en: 'No internal service credentials.' },
  issueCredential: { ar: 'إصدار اعتماد خدمة', en: 'Issue service credential' },
  rotateCredential: { ar: 'تدوير اعتماد الخدمة', en: 'Rotate service credential' },
  credentialServiceName: { ar: 'اسم الخدمة', en: 'Service name' },
  credentialScope: { ar: 'صلاحية الخدمة', en: 'Service permission' },
  credentialExpiresHours: { ar: 'انتهاء الصلاحية بالساعات (1–720)', en: 'Expires after hours (1–720)' },
  oneTimeCredential: { ar: 'سر الخدمة لمرة واحدة', en: 'One-time service secret' },
  revealOneTimeCredential: { ar: 'عرض السر لمرة واحدة', en: 'Reveal one-time secret' },
  oneTimeCredentialInstructions: {
    ar: 'اعرضه عندما تكون مستعداً لحفظه بأمان. المس السر المعروض لنسخه باختيارك. يُحذف من العرض عند إغلاقه أو مغادرة الصفحة أو نقل التطبيق للخلفية، ولا يستطيع الخادم عرضه مجدداً.',
    en: 'Reveal only when ready to store it securely. Touch the revealed secret to copy explicitly. Closing, leaving or backgrounding this view clears it. The server cannot show it again.',
  },
  serviceCredentialScopeNotice: {
    ar: 'تصرّح الاعتمادات المحددة الصلاحية لخدمات نولتو الداخلية فقط. لا تربط محفظة ولا تفعّل دفعات حقيقية. يؤدي التدوير إلى إلغاء الاعتماد القديم المحدد.',
    en: 'Scoped credentials authorize NOLTO internal services only. They do not connect a wallet or enable real payments. Rotation revokes the selected old credential.',
  },
  credentialPermissionRequired: {
    ar: 'تتطلب إدارة اعتمادات الخدمة مسؤولاً مالياً مخوّلاً بصورة صريحة.',
    en: 'An explicitly authorized financial operator is required to manage service credentials.',
  },
  credentialOperationUnconfirmed: {
    ar: 'تعذر تأكيد العملية. حدّث بيانات الاعتمادات قبل إجراء آخر. لا يمكن استرجاع السر المفقود؛ ألغِ الاعتماد وأصدر بديلاً عند الحاجة.',
    en: 'The operation could not be confirmed. Refresh credential metadata before another action. A lost secret cannot be recovered; revoke and reissue if necessary.',
  },
  credentialSecretUnavailableAfterLeaving: {
    ar: 'اكتملت العملية بعد مغادرة العرض، فتم التخلص من السر. راجع بيانات الاعتماد وألغِه وأصدر بديلاً عند الحاجة.',
    en: 'The operation finished after this view was left. The secret was discarded. Review the credential metadata and revoke/reissue if needed.',
  },
  invalidCredentialFields: {
    ar: 'أدخل اسم خدمة لا يتجاوز 80 محرفاً وصلاحية مدعومة ومدة صحيحة من ساعة إلى 720 ساعة.',
    en: 'Enter a service name of up to 80 characters, a supported permission and a whole-number lifetime from 1 to 720 hours.',
  },

  // Financial holds.
  financialHolds: { ar: 'الحجوزات المالية', en: 'Financial holds' },
  financialHoldExplanation: {
    ar: 'يمنع الحجز الإفراج المالي، ولا يؤكد دفعة أو يرسل استرداداً. يجب أن يراجع مسؤول مخوّل آخر الحجز الذي أنشأته ويفرج عنه.',
    en: 'A hold prevents financial release; it does not confirm payment or send a refund. Another authorized operator must review and release a hold you created.',
  },
  reviewHoldRelease: { ar: 'مراجعة الإفراج عن الحجز', en: 'Review hold release' },
  independentHoldReleaseRequired: {
    ar: 'يجب أن يفرج مسؤول مخوّل مستقل عن الحجز الذي أنشأته.',
    en: 'An independent authorized operator must release a hold you created.',
  },
  noActiveFinancialHolds: { ar: 'لا توجد حجوزات مالية نشطة.', en: 'No active financial holds.' },
  holdEntityType: { ar: 'نوع السجل', en: 'Record type' },
  holdEntityReference: { ar: 'مرجع السجل الموجود', en: 'Existing record reference' },
  holdEntityCollection: { ar: 'تحصيل دفعة', en: 'Payment collection' },
  holdEntityOrder: { ar: 'طلب', en: 'Order' },
  holdEntityPayout: { ar: 'تحويل مستحقات', en: 'Payout' },
  holdReviewReason: { ar: 'سبب المراجعة (حتى 160 محرفاً)', en: 'Review reason (up to 160 characters)' },
  invalidHoldFields: {
    ar: 'اختر مرجع سجل موجوداً وأدخل سبباً لا يتجاوز 160 محرفاً دون وسوم أو محارف تحكم.',
    en: 'Choose an existing record reference and a reason up to 160 characters without markup or control characters.',
  },
  holdPlaced: { ar: 'وُضع الحجز المالي.', en: 'The financial hold was placed.' },
  holdReleased: { ar: 'أُفرج عن الحجز المالي.', en: 'The financial hold was released.' },
  holdOperationUnconfirmed: {
    ar: 'تعذر تأكيد عملية الحجز من الخادم. حدّث الحجوزات النشطة قبل إجراء آخر، ولا تفترض حدوث الإفراج.',
    en: 'The server could not confirm this hold operation. Refresh active holds before another action; do not assume a release occurred.',
  },
});
