/*
 * Checks how sent titles and bodies turn into the texts that users read, in both languages. The
 * cases cover blank texts, keys, fixed English sentences and ticket messages.
 */
import { presentNotificationBody, presentNotificationTitle, withDisplayTexts } from './presentation';

/**
 * Stands for a translator without an entry: it returns the key itself, which sends the code on to
 * its own tables.
 */
const noKeys = (key: string) => key;

test('a message names its ticket as the support screens do', () => {
  // The body's "9f1c" is replaced by a reference made from `ticketId`. Without that id the body
  // stays as it is.
  const body = 'Ticket #9f1c has been escalated for platform-level review.';
  const message = { id: 'n', type: '', title: '', body, createdAt: '', recipientType: 'SUPPORT' };
  const bodyAbout = (data: object) => withDisplayTexts({ ...message, data: { ...data } }, 'en', noKeys).body;
  expect(bodyAbout({ ticketId: 'a' })).toBe('Ticket #NL-E40C292C has been escalated for platform-level review.');
  expect(bodyAbout({})).toBe(body);
});

// The lookup heeds case, so "SUPPORT UPDATE" stays untouched. "notifications.toString" has the
// form of a key but no entry, and gets the general title. "notifications.are here" contains a
// space, so it counts as ordinary text.
test.each([
  ['  ', 'إشعار', 'Notification'],
  ['Support Update', 'تحديث الدعم', 'Support update'],
  ['SUPPORT UPDATE', 'SUPPORT UPDATE', 'SUPPORT UPDATE'],
  ['notifications.deviceSecurity.title', 'تنبيه أمان جهاز', 'Device security alert'],
  ['notifications.toString', 'إشعار', 'Notification'],
  ['notifications.are here', 'notifications.are here', 'notifications.are here'],
])('the title "%s" reads "%s" and "%s"', (title, ar, en) => {
  expect(presentNotificationTitle(title, 'ar', noKeys)).toBe(ar);
  expect(presentNotificationTitle(title, 'en', noKeys)).toBe(en);
});

// PARKED fits the status sentence but is missing from `ticketStates`, so the user reads that the
// status is unavailable instead of a raw code.
test.each([
  ['', 'تفاصيل الإشعار غير متاحة.', 'Notification details are unavailable.'],
  [
    'Ticket #T-9 status is now WAITING_CUSTOMER.',
    'أصبحت التذكرة \u2066#T-9\u2069 بانتظار العميل.',
    'Ticket #T-9 status is now awaiting customer.',
  ],
  [
    'Ticket #T-9 status is now PARKED.',
    'حالة التذكرة \u2066#T-9\u2069 غير متاحة.',
    'Ticket #T-9 status is unavailable.',
  ],
  [
    'Ticket #T-9 has been escalated for platform-level review.',
    'تم تصعيد التذكرة \u2066#T-9\u2069 إلى مراجعة المنصة.',
    'Ticket #T-9 has been escalated for platform-level review.',
  ],
  [
    'Fulfillment confirmed by customer. Settlement processed.',
    'تم تأكيد التسليم من العميل. تمت معالجة التسوية.',
    'Fulfillment confirmed by customer. Settlement processed.',
  ],
])('the body "%s" reads "%s" and "%s"', (body, ar, en) => {
  expect(presentNotificationBody(body, 'ar', noKeys)).toBe(ar);
  expect(presentNotificationBody(body, 'en', noKeys)).toBe(en);
});
