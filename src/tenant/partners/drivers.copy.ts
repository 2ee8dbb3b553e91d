/*
 * Holds the texts about drivers in Arabic and English, and turns a driver's availability state
 * into a badge for the list or a label for the profile. Both functions take the state as a plain
 * string, look it up in the table of the given language and fall back to "Offline". An unknown
 * state therefore never leaves a gap on screen.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import type { BadgeProps } from '@/ui/widgets/Badge';
import type { DriverFilter } from './drivers';
import type { TenantDriverDocument } from './partners';

export const driversCopy = copyByLanguage({
  search: { ar: 'البحث عن سائق', en: 'Find a driver' },
  more: { ar: 'عرض المزيد', en: 'Show more' },
  noMatch: { ar: 'لا سائق يطابق هذا الاختيار.', en: 'No driver matches this choice.' },
  vehicle: { ar: 'المركبة', en: 'Vehicle' },
  ofStore: { ar: 'سائق متجر', en: 'Store driver' },
  ofNetwork: { ar: 'سائق الشبكة', en: 'Network driver' },
});

/**
 * The keys are those of driverFilters, so a filter that is added or renamed there needs its text
 * here as well.
 */
export const driverFilterCopy = copyByLanguage<DriverFilter>({
  all: { ar: 'الكل', en: 'All' },
  network: { ar: 'سائقو الشبكة', en: 'Network' },
  store: { ar: 'سائقو المتاجر', en: 'Store drivers' },
  online: { ar: 'متصل', en: 'Online' },
  offline: { ar: 'غير متصل', en: 'Offline' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
});

/**
 * OUTSIDE_COVERAGE is left out on purpose of the list's rule: without an entry it is shown as
 * offline.
 */
const availabilityCopy = copyByLanguage({
  AVAILABLE: { ar: 'متاح', en: 'Available' },
  BUSY: { ar: 'مشغول', en: 'Busy' },
  SUSPENDED: { ar: 'موقوف', en: 'Suspended' },
  OFFLINE: { ar: 'غير متصل', en: 'Offline' },
});

/**
 * OFFLINE has no tone, nor has an unknown state: the lookup gives undefined, and the badge gets no
 * variant.
 */
const tones = new Map<string, BadgeProps['variant']>([
  ['AVAILABLE', 'success'],
  ['BUSY', 'warning'],
  ['SUSPENDED', 'error'],
]);

/** Availability of a driver in the list. Any other state, such as being outside the service area, counts as offline. */
export function availabilityBadge(state: string, language: Language): BadgeProps {
  const texts = availabilityCopy[language];
  // Label and tone are looked up separately and have to agree: BUSY gives "Busy" with a warning
  // tone, while OUTSIDE_COVERAGE gives "Offline" without a tone.
  return { label: knownText(texts, state) ?? texts.OFFLINE, variant: tones.get(state) };
}

/**
 * Three texts stand for an absent value and are not interchangeable: a detail that was never
 * provided, something this account cannot have, and a document that was not submitted.
 */
export const driverCopy = copyByLanguage({
  title: { ar: 'ملف السائق', en: 'Driver profile' },
  subtitle: {
    ar: 'المعلومات الشخصية والمركبة والمستندات',
    en: 'Personal details, vehicle and documents',
  },
  completed: { ar: 'توصيل مكتمل', en: 'Completed' },
  rating: { ar: 'التقييم', en: 'Rating' },
  contact: { ar: 'معلومات التواصل', en: 'Contact details' },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  address: { ar: 'العنوان', en: 'Address' },
  service: { ar: 'المركبة والخدمة', en: 'Vehicle & service' },
  plate: { ar: 'رقم اللوحة', en: 'Plate number' },
  license: { ar: 'رقم رخصة القيادة', en: 'Driving license number' },
  areas: { ar: 'مناطق الخدمة', en: 'Service areas' },
  joined: { ar: 'تاريخ الانضمام', en: 'Joined' },
  missing: { ar: 'لم تُسجّل بعد', en: 'Not provided yet' },
  documents: { ar: 'المستندات', en: 'Documents' },
  documentsHint: {
    ar: 'تُفتح الملفات المرفقة وفق صلاحيات حسابك.',
    en: 'Attached files open according to your account permissions.',
  },
  unavailable: { ar: 'غير متاح لهذا الحساب', en: 'Unavailable for this account' },
  notSubmitted: { ar: 'غير مرفق', en: 'Not submitted' },
  open: { ar: 'فتح المستند', en: 'Open document' },
  openFailed: {
    ar: 'تعذر فتح المستند. تحقق من الاتصال والصلاحية ثم حاول مجددًا.',
    en: 'Unable to open the document. Check your connection and access, then retry.',
  },
  stores: { ar: 'المتاجر والتسوية', en: 'Stores and settlement' },
  storesHint: {
    ar: 'راجع ارتباط السائق بالمتاجر وأجوره ونموذج التسوية لكل توصيل.',
    en: 'Review store memberships, compensation and the settlement model of each delivery.',
  },
  openStores: { ar: 'عرض سائقي المتاجر', en: 'View store drivers' },
});

/**
 * Busy and available drivers are both named as online here, so the profile needs no second label
 * for that.
 */
const presence = copyByLanguage({
  BUSY: { ar: 'متصل · مشغول', en: 'Online · busy' },
  AVAILABLE: { ar: 'متصل · متاح', en: 'Online · available' },
  OUTSIDE_COVERAGE: { ar: 'خارج نطاق الخدمة', en: 'Outside service area' },
  SUSPENDED: { ar: 'موقوف', en: 'Suspended' },
  OFFLINE: { ar: 'غير متصل', en: 'Offline' },
});

/** Availability in the driver's profile, which names more states than the list. */
export function presenceLabel(state: string, language: Language): string {
  const texts = presence[language];
  // For OUTSIDE_COVERAGE this gives "Outside service area", where the badge of the list says
  // "Offline". A state without an entry still becomes "Offline".
  return knownText(texts, state) ?? texts.OFFLINE;
}

/** Labels of the documents in a driver's profile, in the order in which they are shown. */
export const driverDocumentNames = copyByLanguage<TenantDriverDocument['field']>({
  idDocumentImageRef: { ar: 'وثيقة الهوية', en: 'Identity document' },
  idCardImageRef: { ar: 'بطاقة الهوية', en: 'Identity card' },
  drivingLicenseImageRef: { ar: 'رخصة القيادة', en: 'Driving license' },
  plateImageRef: { ar: 'وثيقة المركبة', en: 'Vehicle document' },
});
