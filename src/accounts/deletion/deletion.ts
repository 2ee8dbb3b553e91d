/*
 * Defines who may delete an account and how the server's reasons against it are read and worded.
 * The same schema reads the answer to the check and the details of a refused deletion, so blockers
 * from both end up in blockerLabel and look alike on the screen.
 */
import { z } from 'zod';
import { refusalDetails } from '@/core/apiError';
import { flag } from '@/core/fields';
import { listOf } from '@/core/listOf';
import type { Language } from '@/core/market';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { formatCount } from '@/ui/locale/formatCount';

/** Roles that may delete their account themselves. The platform manages the others. */
export const deletableRoles: MobileRole[] = ['customer', 'driver', 'merchant', 'tenant'];

/**
 * False for nobody signed in as well as for a role outside the list; the screen tells the two
 * apart by the user. It decides what the app offers, while the server still answers each deletion
 * itself.
 */
export function mayDeleteAccount(user: MobileSession | null): boolean {
  return user !== null && deletableRoles.includes(user.role);
}

/** Whether an account can go now, and what is still open when it cannot. */
export const deletionStateSchema = z.object({
  eligible: flag,
  blockers: listOf(z.object({ code: z.string(), count: z.number() })),
});
/**
 * The code is any string, so a blocker that is new to the app still gets through the schema and
 * reaches blockerLabel.
 */
export type DeletionEligibility = z.infer<typeof deletionStateSchema>;

/**
 * The keys are the server's codes and must match them letter for letter. A key that differs raises
 * no error: its sentence is just not found, and the code itself is shown.
 */
const blockers = copyByLanguage({
  ACTIVE_CUSTOMER_ORDER: {
    ar: 'يجب إكمال الطلب النشط أو إلغاؤه.',
    en: 'An active order must be completed or cancelled.',
  },
  OPEN_CUSTOMER_DISPUTE: { ar: 'يوجد نزاع عميل مفتوح.', en: 'A Customer dispute remains open.' },
  ACTIVE_DRIVER_MISSION: { ar: 'يجب إكمال مهمة التوصيل النشطة.', en: 'An active delivery mission must be completed.' },
  UNSETTLED_DRIVER_PAYOUT: { ar: 'يوجد مستحق سائق غير مسوّى.', en: 'A Driver payout remains unsettled.' },
  OPEN_DRIVER_DISPUTE: { ar: 'يوجد نزاع سائق مفتوح.', en: 'A Driver dispute remains open.' },
  ACTIVE_DRIVER_PRESENCE: {
    ar: 'انتقل إلى وضع غير متصل قبل حذف حساب السائق.',
    en: 'Go offline before deleting the Driver account.',
  },
  ACTIVE_MERCHANT_ORDER: { ar: 'يجب معالجة طلب متجر نشط.', en: 'An active store order must be resolved.' },
  OPEN_MERCHANT_SETTLEMENT: { ar: 'توجد تسوية أو فاتورة مفتوحة.', en: 'A settlement or invoice remains open.' },
  OPEN_MERCHANT_DISPUTE: { ar: 'يوجد نزاع تاجر مفتوح.', en: 'A Merchant dispute remains open.' },
  ACTIVE_MERCHANT_STORE: {
    ar: 'أغلق المتجر قبل حذف حساب التاجر.',
    en: 'Close the store before deleting the Merchant account.',
  },
  ACTIVE_TENANT_ORDERS: { ar: 'لدى التينانت طلبات نشطة.', en: 'The Tenant still has active orders.' },
  ACTIVE_TENANT_MERCHANTS: { ar: 'يجب إغلاق المتاجر النشطة بأمان.', en: 'Active stores must be closed safely.' },
  ACTIVE_TENANT_USERS: {
    ar: 'يجب نقل مستخدمي التينانت النشطين أو تعطيلهم.',
    en: 'Active Tenant users must be transferred or deactivated.',
  },
  UNPAID_TENANT_INVOICES: { ar: 'توجد فواتير تينانت غير مدفوعة.', en: 'Tenant invoices remain unpaid.' },
  UNSETTLED_TENANT_PAYOUTS: { ar: 'توجد مستحقات تينانت غير مسوّاة.', en: 'Tenant payouts remain unsettled.' },
  ACTIVE_TENANT_SUBSCRIPTION: {
    ar: 'أغلق أو سوِّ اشتراك التينانت النشط أولًا.',
    en: 'Close or resolve the active Tenant subscription first.',
  },
  TENANT_ADMIN_REVIEW_REQUIRED: {
    ar: 'يمكن لمسؤول التينانت فقط طلب حذف الشبكة.',
    en: 'Only a Tenant Admin can request network deletion.',
  },
});

/** A reason that the app does not know is still better than none. */
export function blockerLabel({ code, count }: DeletionEligibility['blockers'][number], language: Language): string {
  // OPEN_CUSTOMER_DISPUTE with count 1 gives "A Customer dispute remains open. (1)" in English. A
  // code without a sentence, say SOME_NEW_REASON, becomes "SOME NEW REASON" with its count, in
  // Arabic too.
  return `${knownText(blockers[language], code) ?? code.replaceAll('_', ' ')} (${formatCount(count, language)})`;
}

/** What the server names when it refuses a deletion. The check before it may have found less. */
export function blockersNamed(refusal: unknown, language: Language): string[] {
  // Only the blockers are used, so a refusal need not say anything about eligible.
  return deletionStateSchema.parse(refusalDetails(refusal)).blockers.map((blocker) => blockerLabel(blocker, language));
}
