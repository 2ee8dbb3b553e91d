/*
 * Texts for choosing a date and time, read as `dateTimeCopy[language]`. `decrease` and `increase`
 * end in a space because `TimeStepper` joins its title directly to them: "Decrease " and "Hour"
 * make "Decrease Hour".
 */
import { copyByLanguage } from '../language/copyTable';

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
