/*
 * Holds the Arabic and English texts of the driver's stores screen and its membership sheet, with
 * the messages for empty tabs in a table of their own.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some keys are looked up by value and must keep their names: `invited`, `active` and `history`
 * are the tab ids, and `accept` and `decline` are the answers, also used to name a failed command.
 * `connectedOn` and `expires` end in a space because the date is appended directly. `decline`
 * labels both the sheet's button and the one that confirms, while `keep` reads "Cancel" and
 * returns to the sheet.
 */
export const storesCopy = copyByLanguage({
  title: { ar: 'متاجري والدعوات', en: 'My stores & invitations' },
  subtitle: {
    ar: 'ارتباطات واضحة، وتفاصيل أجرك في مكان واحد',
    en: 'Your connections and settlement details',
  },
  invited: { ar: 'الدعوات', en: 'Invitations' },
  active: { ar: 'متاجري', en: 'My stores' },
  history: { ar: 'السجل', en: 'History' },
  view: { ar: 'عرض تفاصيل المتجر', en: 'View store details' },
  loadMore: { ar: 'تحميل المزيد', en: 'Load more' },
  refresh: { ar: 'تحديث القائمة', en: 'Refresh list' },

  details: { ar: 'تفاصيل المتجر والدعوة', en: 'Store & invitation details' },
  connectedOn: { ar: 'تاريخ الارتباط: ', en: 'Connected on: ' },
  expires: { ar: 'صلاحية الدعوة حتى: ', en: 'Invitation expires: ' },
  accept: { ar: 'قبول الدعوة', en: 'Accept invitation' },
  decline: { ar: 'رفض الدعوة', en: 'Decline invitation' },
  updating: { ar: 'جارٍ التحديث…', en: 'Updating…' },

  declineQuestion: { ar: 'رفض دعوة المتجر؟', en: 'Decline this invitation?' },
  declineMessage: {
    ar: 'لن يرتبط حسابك بهذا المتجر عبر هذه الدعوة.',
    en: 'Your account will not be connected through this invitation.',
  },
  keep: { ar: 'تراجع', en: 'Cancel' },

  answered: { ar: 'دعوات المتاجر', en: 'Store invitations' },
  accepted: {
    ar: 'تم قبول الدعوة وربط حسابك بالمتجر.',
    en: 'Invitation accepted. You are now connected to the store.',
  },
  declined: { ar: 'تم رفض الدعوة.', en: 'Invitation declined.' },
  failed: { ar: 'تعذّر تحديث الدعوة', en: 'Unable to update invitation' },
  failedMessage: {
    ar: 'قد تكون الدعوة تغيّرت أو انتهت صلاحيتها. حدّث القائمة وحاول مجددًا.',
    en: 'The invitation may have changed or expired. Refresh the list and try again.',
  },
});

/** Shown in a tab without rows. */
export const noStoresCopy = copyByLanguage({
  invited: { ar: 'لا توجد دعوات جديدة', en: 'No new invitations' },
  active: { ar: 'لا توجد متاجر مرتبطة بعد', en: 'No connected stores yet' },
  history: { ar: 'لا يوجد سجل سابق', en: 'No previous invitations' },
});
