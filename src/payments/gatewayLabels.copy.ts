/*
 * Holds the wording for status codes, reason codes and section names, which `gatewayLabels.ts`
 * looks up. Statuses and reasons have Arabic text only, because their English is formed there from
 * the code itself, apart from one reason. Sections have both languages: `sections` is the common
 * base, and the two smaller tables replace single titles for certain audiences. A lookup that
 * finds nothing gives undefined, and the reader supplies the fallback.
 */
import type { Language } from '@/core/market';

/** Texts by the server's code. `Partial`, since the server may send codes that are newer than the app. */
export type Labels<Text = Record<Language, string>> = Partial<Record<string, Text>>;

/**
 * Keys have to be in capitals, since `gatewayStatus` turns the status into capitals before the
 * lookup: `verified_paid` finds `VERIFIED_PAID`. Spelling still has to match exactly, so
 * `CANCELLED` and `CANCELED` each need an entry. Customers don't get these texts; their statuses
 * are worded by `customerPaymentStatus`.
 */
export const staffStatusesInArabic: Labels<string> = {
  CREATED: 'تم الإنشاء',
  AWAITING_PAYMENT: 'بانتظار الدفع',
  AWAITING_PROVIDER_CONFIRMATION: 'بانتظار تأكيد المزوّد',
  VERIFIED_PAID: 'دفع مؤكّد من المزوّد',
  PARTIALLY_PAID: 'مدفوع جزئياً',
  UNMATCHED: 'غير مطابق',
  EXPIRED: 'منتهي الصلاحية',
  FAILED: 'تعذّر التنفيذ',
  CANCELLED: 'ملغى',
  REFUND_PENDING: 'الاسترداد قيد المعالجة',
  REFUNDED: 'تم الاسترداد',
  DISPUTED: 'محل نزاع',
  PENDING_ELIGIBILITY: 'بانتظار الاستحقاق',
  READY: 'جاهز',
  AWAITING_APPROVAL: 'بانتظار الاعتماد',
  SUBMITTING: 'جارٍ الإرسال',
  SUBMITTED: 'تم الإرسال',
  PENDING_PROVIDER_CONFIRMATION: 'بانتظار تأكيد المزوّد',
  COMPLETED: 'مكتمل',
  UNKNOWN: 'النتيجة غير محسومة',
  DISCONNECTED: 'غير متصل',
  BLOCKED: 'غير متاح',
  PENDING: 'قيد الانتظار',
  QUEUED: 'في قائمة المعالجة',
  PAID: 'تم الدفع',
  CONFIRMED: 'مؤكد',
  RUNNING: 'قيد التنفيذ',
  SUCCEEDED: 'اكتمل التنفيذ',
  PARTIALLY_REFUNDED: 'مسترد جزئياً',
  CANCELED: 'ملغى',
  VOIDED: 'أُلغي الالتزام',
  REQUESTED: 'تم تقديم الطلب',
  UNPAID: 'غير مدفوع',
  UNAVAILABLE: 'غير متاح',
  PENDING_MANUAL_REVIEW: 'بانتظار مراجعة الملكية',
  MANUALLY_VERIFIED: 'الملكية معتمدة يدوياً',
  PROCESSING: 'قيد المعالجة',
  REVOKED: 'ملغى التفويض',
  UNVERIFIED: 'الملكية غير معتمدة',
  PENDING_VERIFICATION: 'بانتظار اعتماد الملكية',
  VERIFIED: 'تم الاعتماد',
  CONNECTED: 'متصل',
};

/**
 * Looked up by the exact code, without a change to capitals, so `platform_wallet_missing` misses
 * its entry and gets the general text. Several codes may share one text.
 */
export const reasonsInArabic: Labels<string> = {
  WALLET_NOT_CONFIGURED: 'لم تُسجّل محفظة نولتو بعد.',
  PLATFORM_WALLET_MISSING: 'لم تُسجّل محفظة نولتو بعد.',
  OFFICIAL_PROVIDER_CONTRACT_REQUIRED: 'يلزم اعتماد الربط الرسمي مع شام كاش قبل استقبال الدفعات والتحقق منها.',
  PROVIDER_CONNECTION_UNAVAILABLE: 'الربط المعتمد مع مزوّد المحفظة غير متاح حالياً.',
  REAL_MONEY_NOT_AUTHORIZED: 'لم يُصرّح بتفعيل عمليات الأموال الحقيقية.',
  INCOMING_VERIFICATION_UNAVAILABLE: 'التحقق الفعلي من الدفعات غير متاح حالياً.',
  PAYOUT_CAPABILITY_UNPROVEN: 'إمكانية التحويل الفعلي من المحفظة لم تُثبت بعد.',
  OWNERSHIP_NOT_VERIFIED: 'ملكية المحفظة بانتظار المراجعة.',
  PLATFORM_OWNERSHIP_UNVERIFIED: 'ملكية محفظة المنصة لم تُعتمد بعد.',
  OFFICIAL_AUTHORIZATION_MISSING: 'لم يصدر تفويض رسمي لربط المحفظة بعد.',
  OUTGOING_CAPABILITY_UNPROVEN: 'إمكانية التحويل الفعلي من المحفظة لم تُثبت بعد.',
  REAL_MONEY_APPROVAL_REQUIRED: 'يلزم تصريح تشغيل الأموال الحقيقية قبل التفعيل.',
};

/**
 * A superadmin reads these titles unaltered. For everyone else they fill in whatever the
 * audience's own table lacks, and a section found in neither table gets an empty title.
 */
export const sections: Labels = {
  overview: { ar: 'نظرة عامة', en: 'Overview' },
  wallet: { ar: 'المحفظة المركزية', en: 'Central wallet' },
  connection: { ar: 'الربط', en: 'Connection' },
  incoming: { ar: 'الوارد', en: 'Incoming' },
  payouts: { ar: 'التحويلات', en: 'Payouts' },
  reconciliation: { ar: 'المطابقة', en: 'Reconciliation' },
  refunds: { ar: 'الاسترداد', en: 'Refunds' },
  security: { ar: 'الأمان', en: 'Security' },
  audit: { ar: 'التدقيق', en: 'Audit' },
  account: { ar: 'حساب الاستلام', en: 'Receiving account' },
};

/**
 * Only the titles that differ for customers belong here; `wallet`, for instance, falls through to
 * "Central wallet".
 */
export const customerSections: Labels = {
  overview: { ar: 'سجل الدفعات', en: 'Payment history' },
  payouts: { ar: 'سجل المستحقات', en: 'Payout history' },
  refunds: { ar: 'سجل الاسترداد', en: 'Refund history' },
};

/**
 * Used for every audience other than superadmin and customer. It has no `overview`, so these roles
 * read the common "Overview", while `refunds` becomes "Refund adjustments".
 */
export const recipientSections: Labels = {
  payouts: { ar: 'سجل المستحقات', en: 'Payout history' },
  refunds: { ar: 'تعديلات الاسترداد', en: 'Refund adjustments' },
};
