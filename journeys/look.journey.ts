import type { Journeys, Phone } from './phone.ts';
const shot = async (phone: Phone, n: string, h = 844) => { await phone.page.setViewportSize({ width: 390, height: h }); await phone.page.waitForTimeout(900); await phone.photograph(`/tmp/g1/look-${n}.png`); };
const go = (language: 'ar' | 'en') => async (phone: Phone) => {
  await phone.start({ language });
  await phone.signIn(language === 'ar' ? 'عميل' : 'Customer', 'customer');
  await phone.page.waitForTimeout(3000);
  await shot(phone, `${language}-home`, 3400);
  for (const [n, link, h] of [['explore', '/explore', 1500], ['categories', '/categories', 1500], ['offers', '/offers', 1500], ['profile', '/profile', 1100], ['store', '/store/store-yasmin', 1500], ['coll', '/stores/featured', 1500], ['reviews', '/store/store-yasmin/reviews', 1100]] as const) {
    await phone.start({ link });
    await phone.page.waitForTimeout(3500);
    await shot(phone, `${language}-${n}`, h);
  }
};
export const journeys: Journeys = { ar: go('ar'), en: go('en') };
