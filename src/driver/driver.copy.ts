/*
 * Holds the Arabic and English texts that driver screens share and gives them out one at a time,
 * by language and key. Each entry keeps its two wordings side by side, so a text is added or
 * changed for both languages in one place. copyByLanguage then turns the table round, so that a
 * lookup starts with the language. The table stays private to the module, and driverPortalLabel is
 * the way to it. The texts are fixed strings without placeholders, so a caller that needs a number
 * or a name has to put it beside the text.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The read_ keys end in states that driverQueryReadState returns: pending, paused and error. Its
 * fourth state, ready, has no text here. Equal wording in one language does not make two keys one:
 * confirmReceipt and markPickedUp read the same in Arabic, but in English one is about receiving
 * and the other about picking up. The texts on coverage differ by state as well:
 * presenceOutsideCoverage speaks to a driver who is connected but gets no new offers,
 * outsideStaysOffline to one who was not connected at all.
 */
const copy = copyByLanguage({
  read_pending: { ar: 'جارٍ تحميل البيانات الحالية...', en: 'Loading current data...' },
  read_paused: { ar: 'لا يوجد اتصال: البيانات الحالية غير متاحة', en: 'Offline: current data unavailable' },
  read_error: { ar: 'تعذر تحميل البيانات الحالية', en: 'Current data could not be loaded' },
  retryRead: { ar: 'إعادة المحاولة', en: 'Retry' },

  missions: { ar: 'المهام', en: 'Missions' },
  activeMissions: { ar: 'المهمة النشطة', en: 'Active Mission' },
  missionDetails: { ar: 'تفاصيل المهمة', en: 'Mission details' },
  noActiveMissions: { ar: 'لا توجد مهام نشطة', en: 'No active missions' },
  activeLabel: { ar: 'نشطة', en: 'active' },
  rejectedLabel: { ar: 'مرفوضة', en: 'Rejected' },

  earningsLedger: { ar: 'الإيرادات', en: 'Earnings' },
  statements: { ar: 'كشوفات', en: 'Statements' },
  bills: { ar: 'الفواتير', en: 'Bills' },
  settled: { ar: 'تمت التسوية', en: 'Settled' },
  deliveredOnlyTruth: { ar: 'التوصيلات المكتملة والأرباح', en: 'Completed deliveries and earnings' },
  noStatements: { ar: 'لا توجد كشوفات مستحقات بعد', en: 'No payout statements yet' },
  notOnStatement: { ar: 'لم يدخل في كشف بعد', en: 'Not on a statement yet' },
  noPayoutRows: { ar: 'لا توجد عمليات قابلة للدفع في هذه الفترة', en: 'No payable deliveries in this period' },
  tenantContext: { ar: 'المؤسسة', en: 'Organisation' },
  paymentChannel: { ar: 'قناة الدفع', en: 'Payment channel' },
  orderValue: { ar: 'قيمة الطلب', en: 'Order value' },
  payoutAmount: { ar: 'قيمة التسوية', en: 'Payout amount' },
  deliveries: { ar: 'عمليات تسليم', en: 'deliveries' },
  confirmReceipt: { ar: 'تأكيد الاستلام', en: 'Confirm receipt' },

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
  outsideStaysOffline: {
    ar: 'أنت خارج نطاق خدمتك المعيّن، لذلك بقيت غير متصل. حاول مجددًا عند دخولك إلى نطاق التغطية.',
    en: 'You are outside your assigned service area, so you stay offline. Try again once you are there.',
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
  gpsHelp: {
    ar: 'اخرج إلى مكان مكشوف لدقيقة، أو فعّل «دقة الموقع» في إعدادات الموقع على هاتفك.',
    en: "Step outside for a minute, or switch on “Location accuracy” in your phone's location settings.",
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
  batterySaver: {
    ar: 'أوقف وضع توفير البطارية أثناء العمل، وإلا فقد يخفي Android موقعك عندما تكون الشاشة مطفأة.',
    en: 'Keep battery saver off while you work, or Android may hide you whenever the screen is dark.',
  },
  onlinePermissionBody: {
    ar: 'يجمع NOLTO Devid موقعك الدقيق أثناء جلسة Online لعرض مهام التوصيل القريبة، حتى عندما يكون التطبيق مغلقًا أو غير مستخدم والشاشة مقفلة. يعرض Android إشعار خدمة الموقع. يوقف Offline تحديثات التوفر بعد تأكيد الخادم؛ ويستمر تتبع التسليم المفعّل بشكل مستقل حتى إيقافه أو انتهاء المهمة. قد يوقف فرض الإيقاف أو قيود Android التتبع. لا يُستخدم الموقع للإعلانات.',
    en: 'NOLTO Devid collects your precise location during your Online session to offer nearby deliveries, even when the app is closed or not in use and the screen is locked. Android shows a location-service notification. Go Offline to stop availability updates after server confirmation; separately enabled delivery tracking continues until stopped or the mission ends. Android Force Stop or system restrictions can interrupt tracking. Location is not used for advertising.',
  },
  continue: { ar: 'متابعة', en: 'Continue' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },

  accept: { ar: 'قبول', en: 'Accept' },
  reject: { ar: 'رفض', en: 'Reject' },
  deliveredPending: { ar: 'بانتظار تأكيد العميل', en: 'Awaiting customer confirmation' },
  markPickedUp: { ar: 'تأكيد الاستلام', en: 'Mark picked up' },
  startJourney: { ar: 'بدء الرحلة', en: 'Start journey' },
  submitPod: { ar: 'إرسال إثبات التسليم', en: 'Submit proof of delivery' },
  requestFailed: {
    ar: 'تعذر إتمام الإجراء. يرجى إعادة المحاولة.',
    en: 'Unable to complete the action. Please try again.',
  },
  notFound: { ar: 'غير موجود', en: 'Not found' },

  pickup: { ar: 'الاستلام', en: 'Pickup' },
  deliveryDestination: { ar: 'وجهة التسليم', en: 'Delivery destination' },
  addressUnavailable: { ar: 'العنوان غير متوفر', en: 'Address unavailable' },

  nobodyOpens: { ar: 'لا أحد يفتح الباب؟ تواصل مع الدعم', en: 'Nobody opens? Contact support' },
  deliveryProblem: {
    ar: 'مشكلة في الطلب؟ تواصل مع الدعم',
    en: 'A problem with this delivery? Contact support',
  },

  cameraDenied: { ar: 'تم رفض إذن الكاميرا.', en: 'Camera permission was denied.' },
  cameraUnavailable: { ar: 'تعذر فتح الكاميرا حاليًا.', en: 'Unable to open the camera right now.' },
  takePhoto: { ar: 'التقاط صورة', en: 'Take a photo' },
  submitFailed: { ar: 'تعذر إرسال إثبات التسليم', en: 'Failed to submit proof' },
});

/** A text that several driver screens use. */
export function driverPortalLabel(language: Language, key: keyof (typeof copy)['en']): string {
  // The language comes first because the table has been turned round: for 'en' and 'accept' this
  // reads copy.en.accept and returns 'Accept'. Typing the key by the English half is enough, since
  // each entry carries both languages. A misspelt or removed key therefore fails when the caller
  // is compiled, and there is no fallback at run time. A code that arrives as plain text from the
  // server does not fit this function; driverLabels looks such codes up with knownText and has a
  // text ready for unknown ones.
  return copy[language][key];
}
