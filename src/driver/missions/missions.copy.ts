/*
 * Holds the Arabic and English words for the driver's missions screen: its headings, loading,
 * failure and empty states, and the names of its tabs.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const missionsCopy = copyByLanguage({
  title: { ar: 'الطلبات المتاحة', en: 'Available Orders' },
  overview: { ar: 'متابعة التوصيل', en: 'Delivery overview' },
  oneMission: { ar: 'مهمة واحدة، مسار واضح', en: 'One mission, a clear route' },
  chooseNext: { ar: 'اختر طلبك التالي', en: 'Choose your next delivery' },
  activeUnit: { ar: 'نشطة', en: 'active' },
  availableUnit: { ar: 'متاحة', en: 'available' },
  loading: { ar: 'جارٍ تحميل الطلبات…', en: 'Loading orders…' },
  failed: { ar: 'تعذر تحميل الطلبات', en: 'Unable to load orders' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  empty: { ar: 'لا توجد طلبات في هذه القائمة حاليًا.', en: 'No orders in this list right now.' },
});

/**
 * The keys are those of the lists that driverOrderFilters returns. `active` reads "Collecting"
 * because carried missions move to `pickedUp` once everything is collected.
 */
export const missionTabLabels = copyByLanguage({
  available: { ar: 'المتاحة', en: 'Available' },
  active: { ar: 'قيد الاستلام', en: 'Collecting' },
  pickedUp: { ar: 'الطلبات المستلمة', en: 'Picked Up' },
  completed: { ar: 'مكتملة', en: 'Completed' },
  rejected: { ar: 'مرفوضة', en: 'Declined' },
});
