/*
 * Holds the Arabic and English texts for listing stores and for showing the details of one, as two
 * tables from which a screen picks its language.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `nameless` is the plain noun "Store", to be shown where a name would stand.
 */
export const merchantsCopy = copyByLanguage({
  create: { ar: 'إنشاء متجر', en: 'Create merchant' },
  nameless: { ar: 'متجر', en: 'Store' },
  open: { ar: 'مفتوح لاستقبال الطلبات', en: 'Open for orders' },
  closed: { ar: 'مغلق مؤقتًا', en: 'Temporarily closed' },
});

/**
 * `overrideDefault` names the tenant's default rule, not an override. `edit` has the same wording
 * as the title of the form for a store, so change both together.
 */
export const detailCopy = copyByLanguage({
  title: { ar: 'تفاصيل التاجر', en: 'Merchant detail' },
  address: { ar: 'العنوان', en: 'Address' },
  city: { ar: 'المدينة', en: 'City' },
  zones: { ar: 'المناطق', en: 'Zones' },
  postalCodes: { ar: 'الرموز البريدية', en: 'Postal codes' },
  deliveryRate: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  revenueShare: { ar: 'حصة التاجر', en: 'Revenue share' },
  overrideDefault: { ar: 'قاعدة المستأجر الافتراضية', en: 'Tenant default rule' },
  website: { ar: 'الموقع', en: 'Website' },
  contact: { ar: 'جهة الاتصال', en: 'Contact' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  edit: { ar: 'تعديل التاجر', en: 'Edit merchant' },
  drivers: { ar: 'سائقو المتجر وتسوياتهم', en: 'Store drivers & settlements' },
  driversHint: {
    ar: 'عرض الارتباطات والتوصيلات والأجور',
    en: 'View relationships, deliveries and compensation',
  },
  openDrivers: { ar: 'عرض سائقي المتجر', en: 'View store drivers' },
});
