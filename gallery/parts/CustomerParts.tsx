/*
 * Shows the store cards, promotions and categories of the customer's home page with made-up
 * records. The records pass through `mapCustomerStore`, `mapCustomerDeals` and
 * `mapMarketplaceCategory` first, so the components receive mapped data and not objects built by
 * hand. The carousel and the categories take a whole read, which `answered`, `pending` and
 * `failed` imitate without a request.
 */
import { useWindowDimensions, View } from 'react-native';
import { CustomerStoreCard } from '@/catalogue/browse/StoreCard';
import { mapCustomerDeals, mapCustomerStore, mapMarketplaceCategory } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { HomeCategories } from '@/customer/home/CategoriesRow';
import { HomePromotionsCarousel } from '@/customer/home/PromotionsCarousel';
import { Sample } from '../Sample';

/**
 * Three names for four records: the fourth store is mapped with an undefined name. The second is
 * long on purpose to test wrapping.
 */
const names = {
  ar: ['مخبز قاسيون', 'صيدلية الشفاء المركزية للأدوية والمستلزمات الطبية والتجميلية', 'أزهار'],
  en: ['Qasioun Bakery', 'The Central Healing Pharmacy for Medicines, Supplies and Cosmetics', 'Flowers'],
} satisfies Record<Language, string[]>;

/**
 * Each record leaves out other fields, so the cards are seen with and without a rating, fee or
 * description, closed, and out of range.
 */
const records = [
  { storeCategoryId: 'bakery', rating: 4, reviewCount: 12, deliveryFee: 12_000, description: 'خبز طازج كل صباح' },
  { storeCategoryId: 'pharmacy', rating: 4.86, reviewCount: 1204, canOrder: false, outOfRangeReason: 'Too far away' },
  { storeCategoryId: 'flowers', isOpen: false, deliveryRate: { type: 'PERCENT', value: 5 } },
  { storeCategoryLabel: 'أدوات موسيقية', deliveryRate: { type: 'FIXED', value: 7.5, currency: 'ل.س' }, rating: 0 },
];

const offers = [
  { type: 'PERCENT', percentOff: 20, endsAt: '2099-12-31T00:00:00Z', couponCode: 'SHAM20' },
  { type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1, minSubtotalMinor: 12_000_000, currency: 'SYP' },
  { type: 'FIXED', amountOffMinor: 500_000, currency: 'ل.س' },
  { type: 'FREE_DELIVERY' },
];

/**
 * The comma in `<Data,>` is needed in a TSX file, where `<Data>` alone would be read as the start
 * of an element.
 */
const answered = <Data,>(data: Data) => ({ data, isError: false, errorUpdateCount: 0, refetch: () => undefined });
const pending = answered(undefined);
/**
 * Keeps the undefined data of `pending`, so this is a first load that failed, with nothing older
 * to show.
 */
const failed = { ...pending, isError: true, errorUpdateCount: 1 };

export function CustomerParts({ language }: { language: Language }) {
  // Two tiles share a row: 52 is the page's padding of 20 on both sides plus the gap of 12. A
  // window of 390 gives tiles of 169, and 169 + 12 + 169 fills the 350 that remain.
  const { width } = useWindowDimensions();
  const stores = records.map((record, index) =>
    mapCustomerStore({ id: String(index), name: names[language][index], ...record }),
  );
  // Takes the first `count` offers, so 0 gives an empty list. The fourth has no name to use and
  // falls back to a fixed title.
  const dealsOf = (count: number) =>
    mapCustomerDeals({
      featuredDeals: offers.slice(0, count).map((offer, index) => ({
        id: `offer-${index}`,
        title: names[language][index] ?? 'عرض نهاية الأسبوع',
        merchantId: String(index),
        merchantName: names[language][index],
        ...offer,
      })),
    });
  const categories = stores.map(({ id, name, storeCategoryId: key }, index) =>
    mapMarketplaceCategory({ id, key, name, count: index * 600 }, index, language),
  );

  return (
    <>
      <Sample name="CustomerStoreCard, tile">
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
          {stores.map((store) => (
            <View key={store.id} style={{ width: (Math.min(width, 800) - 52) / 2 }}>
              <CustomerStoreCard store={store} language={language} layout="tile" onPress={() => undefined} />
            </View>
          ))}
        </View>
      </Sample>
      <Sample name="CustomerStoreCard, featured">
        {stores.map((store) => (
          <CustomerStoreCard key={store.id} store={store} language={language} onPress={() => undefined} />
        ))}
      </Sample>
      <View style={{ gap: 28, marginHorizontal: -20 }}>
        {[4, 2, 1, 0].map((count) => (
          <HomePromotionsCarousel key={count} read={answered(dealsOf(count))} />
        ))}
        <HomePromotionsCarousel read={pending} />
        <HomePromotionsCarousel read={failed} />
        <HomeCategories read={answered(categories)} />
        <HomeCategories read={answered([])} />
        <HomeCategories read={failed} />
      </View>
    </>
  );
}
