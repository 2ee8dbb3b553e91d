import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localeDateTag } from '@/ui/locale/locale';

export const dateTimeCopy = copyByLanguage({
  chooseDate: { ar: 'اختر التاريخ', en: 'Choose date' },
  chooseDayAndTime: { ar: 'حدد اليوم والوقت', en: 'Select a day and time' },
  close: { ar: 'إغلاق', en: 'Close' },
  previousMonth: { ar: 'الشهر السابق', en: 'Previous month' },
  nextMonth: { ar: 'الشهر التالي', en: 'Next month' },
  timeZone: { ar: 'الوقت بحسب المنطقة الزمنية لجهازك', en: 'Time in your device timezone' },
  hour: { ar: 'الساعة', en: 'Hour' },
  minute: { ar: 'الدقيقة', en: 'Minute' },
  decrease: { ar: 'إنقاص ', en: 'Decrease ' },
  increase: { ar: 'زيادة ', en: 'Increase ' },
  confirm: { ar: 'تأكيد الاختيار', en: 'Confirm selection' },
  clear: { ar: 'مسح التاريخ', en: 'Clear date' },
});

const date = { day: 'numeric', month: 'short', year: 'numeric' } satisfies Intl.DateTimeFormatOptions;
const time = { hour: 'numeric', minute: '2-digit' } satisfies Intl.DateTimeFormatOptions;

const looks = {
  date,
  time,
  dateAndTime: { ...date, ...time },
  month: { month: 'long', year: 'numeric' },
  weekday: { weekday: 'short' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

export function formatMoment(moment: Date, look: keyof typeof looks, language: Language): string {
  return new Intl.DateTimeFormat(localeDateTag(language), looks[look]).format(moment);
}
