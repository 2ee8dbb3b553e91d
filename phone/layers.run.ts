/*
 * Presses through layers that open over a screen, and through a list with pages, finding controls
 * by their Arabic labels. Each step starts from what the one before left open, so the order
 * matters.
 */
import type { Runs } from './phone.ts';

export const runs: Runs = {
  'a sheet, a picker, a dialog and a date field open and close again': async (phone) => {
    await phone.start();
    await phone.press('المظهر');
    await phone.press('داكن');
    await phone.press('إغلاق');

    await phone.openLink('nolto-sy:///(auth)/signup/customer');
    await phone.press('الدولة: سوريا');
    await phone.press('سوريا');
    phone.sees('الدولة: سوريا');

    await phone.start();
    await phone.signIn('merchant');
    await phone.openLink('nolto-sy:///(merchant)/promotions');
    await phone.press('تعديل: غداء الشام');
    await phone.press(/^تاريخ ووقت البداية/);
    await phone.press('تأكيد الاختيار');
    // Confirming the date closes the picker alone: the campaign's form must still be there, to be
    // closed and discarded next.
    phone.sees('تعديل الحملة');
    await phone.press('إغلاق');
    await phone.press('تجاهل');
    phone.sees('العروض الترويجية');
  },

  'a list turns to its next page': async (phone) => {
    await phone.start();
    await phone.signIn('tenant');
    await phone.openLink('nolto-sy:///(tenant)/finance');
    phone.sees(/^صفحة 1/);
    await phone.press('التالي');
    phone.sees(/^صفحة 2/);
  },
};
