import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  read_pending: { ar: 'جارٍ تحميل البيانات الحالية...', en: 'Loading current data...' },
  read_paused: { ar: 'لا يوجد اتصال: البيانات الحالية غير متاحة', en: 'Offline: current data unavailable' },
  read_error: { ar: 'تعذر تحميل البيانات الحالية', en: 'Current data could not be loaded' },
  retryRead: { ar: 'إعادة المحاولة', en: 'Retry' },

  missions: { ar: 'المهام', en: 'Missions' },
  activeMissions: { ar: 'المهمة النشطة', en: 'Active Mission' },
  missionHistory: { ar: 'سجل المهام', en: 'Mission history' },
  rejectedMissions: { ar: 'المهام المرفوضة', en: 'Rejected missions' },
  missionDetails: { ar: 'تفاصيل المهمة', en: 'Mission details' },
  missionValue: { ar: 'قيمة المهمة', en: 'Mission value' },
  noActiveMissions: { ar: 'لا توجد مهام نشطة', en: 'No active missions' },
  noHistory: { ar: 'لا توجد مهام سابقة بعد', en: 'No past missions yet' },
  noRejected: { ar: 'لا توجد مهام مرفوضة', en: 'No rejected missions' },
  backToMission: { ar: 'العودة إلى المهمة', en: 'Back to the mission' },
  activeLabel: { ar: 'نشطة', en: 'active' },
  rejectedLabel: { ar: 'مرفوضة', en: 'Rejected' },

  earningsLedger: { ar: 'الإيرادات', en: 'Earnings' },
  statements: { ar: 'كشوفات', en: 'Statements' },
  bills: { ar: 'الفواتير', en: 'Bills' },
  payoutDetails: { ar: 'تفاصيل التسوية', en: 'Payout details' },
  todayNet: { ar: 'صافي اليوم', en: 'Net today' },
  settled: { ar: 'تمت التسوية', en: 'Settled' },
  deliveredOnlyTruth: { ar: 'التوصيلات المكتملة والأرباح', en: 'Completed deliveries and earnings' },
  noStatements: { ar: 'لا توجد كشوفات مستحقات بعد', en: 'No payout statements yet' },
  notOnStatement: { ar: 'لم يدخل في كشف بعد', en: 'Not on a statement yet' },
  noPayoutRows: { ar: 'لا توجد عمليات قابلة للدفع في هذه الفترة', en: 'No payable deliveries in this period' },
  noEarnings: { ar: 'لا توجد أرباح بعد', en: 'No earnings yet' },
  noTenantBreakdown: { ar: 'لا توجد أرباح حسب المؤسسة بعد', en: 'No earnings by organisation yet' },
  tenantBreakdown: { ar: 'الأرباح حسب المؤسسة', en: 'Earnings by organisation' },
  tenantContext: { ar: 'المؤسسة', en: 'Organisation' },
  payableDeliveries: { ar: 'توصيلات مستحقة الدفع', en: 'Payable deliveries' },
  paymentChannel: { ar: 'قناة الدفع', en: 'Payment channel' },
  orderValue: { ar: 'قيمة الطلب', en: 'Order value' },
  payoutAmount: { ar: 'قيمة التسوية', en: 'Payout amount' },
  deliveries: { ar: 'عمليات تسليم', en: 'deliveries' },
  statementStatus: { ar: 'حالة الكشف', en: 'Statement status' },
  confirmReceipt: { ar: 'تأكيد الاستلام', en: 'Confirm receipt' },

  goOnline: { ar: 'الاتصال الآن', en: 'Go online' },
  goOffline: { ar: 'إيقاف الاتصال', en: 'Go offline' },
  connect: { ar: 'اتصال', en: 'Connect' },
  connectedAvailable: { ar: 'متصل - متاح', en: 'Connected - Available' },
  connectedBusy: { ar: 'متصل - مشغول', en: 'Connected - Busy' },
  connectedOutsideCoverage: { ar: 'متصل - خارج نطاق الخدمة', en: 'Connected - Outside service area' },
  presenceUpdateTitle: { ar: 'حالة التوفر', en: 'Availability status' },
  presenceActiveMissionBlocked: {
    ar: 'لا يمكن تغيير حالتك إلى متاح أثناء وجود مهام نشطة.',
    en: 'You cannot switch to available while you have active deliveries.',
  },
  goOfflineBlocked: {
    ar: 'يمكنك إيقاف استقبال المهام بعد إكمال توصيلاتك الجارية.',
    en: 'You can go offline once your current deliveries are complete.',
  },
  presenceOutsideCoverage: {
    ar: 'أنت متصل، لكنك لن تستقبل عروضًا جديدة خارج نطاق خدمتك المعيّن. تتحدث أهلية الإسناد تلقائيًا عند دخولك إلى نطاق التغطية.',
    en: 'You are connected, but you will not receive new offers outside your assigned service area. Eligibility updates automatically when you enter coverage.',
  },
  presenceUpdateFailed: {
    ar: 'تعذر تحديث حالة الاتصال. تحقق من اتصالك بالإنترنت وحاول مرة أخرى.',
    en: "We couldn't update your status. Check your internet connection and try again.",
  },
  syncingPresence: { ar: 'جارٍ تحديث حالة التوفر...', en: 'Updating availability...' },
  waitingAssignments: { ar: 'بانتظار مهام الإسناد', en: 'Waiting for dispatch assignments' },
  outsideCoverageIdle: {
    ar: 'أنت متصل. ادخل نطاق خدمتك لاستقبال المهام',
    en: 'Connected. Enter your service area to receive missions',
  },
  offlineIdle: { ar: 'اتصل الآن لاستقبال المهام', en: 'Go online to receive missions' },
  goOfflineTitle: { ar: 'إيقاف الاتصال؟', en: 'Go offline?' },
  goOfflineBody: { ar: 'ستتوقف عن استقبال العروض الجديدة.', en: 'You will stop receiving new offers.' },
  goOfflineBusyBody: {
    ar: 'ستتوقف عن استقبال العروض الجديدة، وستبقى مهمتك النشطة قابلة للفتح حتى إكمالها.',
    en: 'You will stop receiving new offers. Your active mission will remain available until it is completed.',
  },

  gpsDenied: { ar: 'تم رفض إذن الموقع.', en: 'Location permission was denied.' },
  gpsUnavailable: { ar: 'تعذر تحديد موقعك الحالي.', en: 'Unable to read your current location.' },
  gpsRequired: {
    ar: 'موقع GPS صالح مطلوب قبل الاتصال.',
    en: 'A valid GPS position is required before going online.',
  },
  gpsServicesDisabled: {
    ar: 'فعّل خدمات الموقع على الجهاز قبل الاتصال.',
    en: 'Turn on device location services before going online.',
  },
  gpsPreciseRequired: {
    ar: 'يلزم تفعيل الموقع الدقيق لاستقبال عروض التوصيل.',
    en: 'Precise location is required to receive delivery offers.',
  },
  locationCheckTitle: { ar: 'الموقع غير متاح', en: 'Location unavailable' },
  locationOfflineBody: {
    ar: 'أنت غير متصل ولن تستقبل عروضًا جديدة. تبقى أي مهمة نشطة قابلة للفتح.',
    en: 'You are offline and will not receive new offers. Any active mission remains available.',
  },
  onlinePermissionTitle: { ar: 'استخدام موقعك للتوصيل؟', en: 'Use your location for deliveries?' },
  onlinePermissionBody: {
    ar: 'أوقف وضع توفير البطارية أثناء العمل، وإلا فقد يخفي Android موقعك عندما تكون الشاشة مطفأة.\n\nيجمع NOLTO Devid موقعك الدقيق أثناء جلسة Online لعرض مهام التوصيل القريبة، حتى عندما يكون التطبيق مغلقًا أو غير مستخدم والشاشة مقفلة. يعرض Android إشعار خدمة الموقع. يوقف Offline تحديثات التوفر بعد تأكيد الخادم؛ ويستمر تتبع التسليم المفعّل بشكل مستقل حتى إيقافه أو انتهاء المهمة. قد يوقف فرض الإيقاف أو قيود Android التتبع. لا يُستخدم الموقع للإعلانات.',
    en: 'Keep battery saver off while you work, or Android may hide you whenever the screen is dark.\n\nNOLTO Devid collects your precise location during your Online session to offer nearby deliveries, even when the app is closed or not in use and the screen is locked. Android shows a location-service notification. Go Offline to stop availability updates after server confirmation; separately enabled delivery tracking continues until stopped or the mission ends. Android Force Stop or system restrictions can interrupt tracking. Location is not used for advertising.',
  },
  continue: { ar: 'متابعة', en: 'Continue' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  openSettings: { ar: 'فتح الإعدادات', en: 'Open settings' },

  accept: { ar: 'قبول', en: 'Accept' },
  reject: { ar: 'رفض', en: 'Reject' },
  pickupStep: { ar: 'استلام الطلب', en: 'Pick up the order' },
  onWayStep: { ar: 'في الطريق إلى العميل', en: 'On the way to the customer' },
  deliveredPending: { ar: 'بانتظار تأكيد العميل', en: 'Awaiting customer confirmation' },
  markPickedUp: { ar: 'تأكيد الاستلام', en: 'Mark picked up' },
  startJourney: { ar: 'بدء الرحلة', en: 'Start journey' },
  confirmDelivery: { ar: 'تأكيد التسليم', en: 'Confirm delivery' },
  submitPod: { ar: 'إرسال إثبات التسليم', en: 'Submit proof of delivery' },
  requestFailed: {
    ar: 'تعذر إتمام الإجراء. يرجى إعادة المحاولة.',
    en: 'Unable to complete the action. Please try again.',
  },
  notFound: { ar: 'غير موجود', en: 'Not found' },

  merchant: { ar: 'المتجر', en: 'Store' },
  customer: { ar: 'العميل', en: 'Customer' },
  pickup: { ar: 'الاستلام', en: 'Pickup' },
  dropoff: { ar: 'التسليم', en: 'Drop-off' },
  pickupLocations: { ar: 'مواقع الاستلام', en: 'Pickup locations' },
  deliveryDestination: { ar: 'وجهة التسليم', en: 'Delivery destination' },
  addressUnavailable: { ar: 'العنوان غير متوفر', en: 'Address unavailable' },
  phoneUnavailable: { ar: 'رقم الهاتف غير متوفر', en: 'Phone number unavailable' },
  call: { ar: 'اتصال هاتفي', en: 'Call' },
  customerNote: { ar: 'ملاحظة العميل', en: 'Customer note' },

  nobodyOpens: { ar: 'لا أحد يفتح الباب؟ تواصل مع الدعم', en: 'Nobody opens? Contact support' },
  deliveryProblem: {
    ar: 'مشكلة في الطلب؟ تواصل مع الدعم',
    en: 'A problem with this delivery? Contact support',
  },

  storedDeliveryProof: { ar: 'إثبات التسليم المحفوظ', en: 'Stored proof of delivery' },
  cameraDenied: { ar: 'تم رفض إذن الكاميرا.', en: 'Camera permission was denied.' },
  cameraUnavailable: { ar: 'تعذر فتح الكاميرا حاليًا.', en: 'Unable to open the camera right now.' },
  takePhoto: { ar: 'التقاط صورة', en: 'Take a photo' },
  tapToSign: { ar: 'اضغط للتوقيع', en: 'Tap to sign' },
  signatureCaptured: { ar: 'تم التقاط التوقيع', en: 'Signature captured' },
  photoSelected: { ar: 'تم اختيار الصورة', en: 'Photo selected' },
  remove: { ar: 'إزالة', en: 'Remove' },
  submitting: { ar: 'جارٍ الإرسال...', en: 'Submitting...' },
  submitFailed: { ar: 'تعذر إرسال إثبات التسليم', en: 'Failed to submit proof' },
  proofUploadUnavailable: { ar: 'رفع إثبات التسليم غير متاح.', en: 'Proof of delivery upload is unavailable.' },
});

/** A text that several driver screens use. */
export function driverPortalLabel(language: Language, key: keyof (typeof copy)['en']): string {
  return copy[language][key];
}
