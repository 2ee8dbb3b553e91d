import { mapCustomerPromotion } from '@/catalogue/marketplace';
import { customerOfferHeadline } from '../offers/offerModel';
import { offerValueLine } from './offerValueLine';

test.each([
  [{ type: 'PERCENT', percentOff: 20 }, '20%', '20%'],
  [{ type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1 }, '1 Free', '1 مجانًا'],
  [{ type: 'BUY_X_GET_Y', buyQty: 2 }, 'Lunch', 'Lunch'],
  [{ type: 'COUPON' }, 'Lunch', 'Lunch'],
  [{ type: 'FREE_DELIVERY' }, 'Free delivery', 'توصيل مجاني'],
])('the line of %j reads as its headline and lifts out what is gained', (record, en, ar) => {
  const offer = mapCustomerPromotion({ id: 'offer', title: 'Lunch', ...record });
  for (const [language, gain] of [
    ['en', en],
    ['ar', ar],
  ] as const) {
    const { before, figure, after } = offerValueLine(offer, language);
    expect(figure).toBe(gain);
    expect([before, figure, after].filter(Boolean).join(' ')).toBe(customerOfferHeadline(offer, language));
  }
});
