import { inPounds, retailPrice } from '../checkout/pricing.ts';
import { DAY, HOUR, MINUTE, timeText } from '../server/clock.ts';
import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { goodsPicture } from './menus.ts';
import { goodsOf } from './pictures/pictures.ts';
import type { Product, Store } from './stores.ts';

/** The benefit of an offer, with the fields that the deals feed has for its type. */
export type Benefit =
  | { type: 'PERCENT'; percentOff: number }
  | { type: 'COUPON'; percentOff: number; couponCode: string }
  | { type: 'FIXED'; amountOffMinor: number }
  | { type: 'FREE_DELIVERY' }
  | { type: 'BUY_X_GET_Y'; buyQty: number; getQty: number }
  | { type: 'SECOND_ITEM_PERCENT'; secondItemPercentOff: number }
  | { type: 'BUNDLE_N_FOR_PRICE'; bundleQty: number; bundlePriceMinor: number };

export type Offer = {
  id: string;
  storeId: string;
  title: Words;
  body: Words;
  /** A picture that the store has uploaded. */
  image: string | null;
  benefit: Benefit;
  appliesTo: 'STORE_WIDE' | 'CATEGORY' | 'PRODUCT';
  productIds: string[];
  categoryIds: string[];
  minSubtotalMinor: number;
  /** Whether the offer can be combined with others that allow it too. */
  stacks: boolean;
  isFeatured: boolean;
  isActive: boolean;
  startsAt: string | null;
  endsAt: string | null;
  createdAt: string;
  updatedAt: string;
};

type Row = [
  id: string,
  store: string,
  ar: string,
  en: string,
  benefit: Benefit,
  products: number,
  lasts: number,
  traits?: { starts?: number; featured?: true; off?: true; from?: number },
];

const table: Row[] = [
  [
    'lunch',
    'yasmin',
    'غداء الشام',
    'Damascus lunch',
    { type: 'PERCENT', percentOff: 20 },
    4,
    9 * DAY,
    { featured: true },
  ],
  [
    'family',
    'yasmin',
    'لمّة العائلة',
    'Family table',
    { type: 'BUNDLE_N_FOR_PRICE', bundleQty: 3, bundlePriceMinor: 180_000_00 },
    3,
    30 * DAY,
    { off: true },
  ],
  [
    'guest',
    'yasmin',
    'أهلًا بالضيف',
    'For our guests',
    { type: 'COUPON', percentOff: 10, couponCode: 'AHLAN10' },
    0,
    -DAY,
  ],
  [
    'bread',
    'qasioun',
    'فطور الصباح',
    'Early breakfast',
    { type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1 },
    3,
    5 * DAY,
    { featured: true },
  ],
  [
    'coffee',
    'nawfara',
    'التوصيل علينا',
    'Delivery is on us',
    { type: 'FREE_DELIVERY' },
    0,
    3 * DAY,
    // An offer takes off no more than the goods cost, so a single coffee would not pay for its free delivery.
    { featured: true, from: 20_000_00 },
  ],
  [
    'wrap',
    'hara',
    'الثانية بنصف السعر',
    'Second one half price',
    { type: 'SECOND_ITEM_PERCENT', secondItemPercentOff: 50 },
    3,
    2 * DAY,
    { featured: true },
  ],
  [
    'basket',
    'ghouta',
    'سلة الأسبوع',
    'The weekly basket',
    { type: 'FIXED', amountOffMinor: 15_000_00 },
    0,
    6 * DAY,
    { featured: true, from: 150_000_00 },
  ],
  [
    'roses',
    'rayhan',
    'ورد لمن تحب',
    'Roses for someone dear',
    { type: 'COUPON', percentOff: 15, couponCode: 'WARD15' },
    0,
    12 * DAY,
  ],
  [
    'baklava',
    'jazmatieh',
    'علبتان بسعر خاص',
    'Two boxes, one price',
    { type: 'BUNDLE_N_FOR_PRICE', bundleQty: 2, bundlePriceMinor: 130_000_00 },
    2,
    4 * DAY,
  ],
  ['pizza', 'hatab', 'مساء البيتزا', 'Pizza night', { type: 'PERCENT', percentOff: 25 }, 5, 8 * HOUR],
  ['care', 'shifa', 'أسبوع العناية', 'Care week', { type: 'PERCENT', percentOff: 12 }, 3, 7 * DAY],
  [
    'school',
    'waraq',
    'العودة إلى المدرسة',
    'Back to school',
    { type: 'FIXED', amountOffMinor: 20_000_00 },
    0,
    20 * DAY,
    { from: 120_000_00 },
  ],
  // Offers that begin or end while a screen is open, and some that must not be shown.
  ['last-call', 'fustuq', 'عرض اللحظات الأخيرة', 'Last call', { type: 'PERCENT', percentOff: 40 }, 2, 10 * MINUTE],
  ['soon', 'barada', 'يبدأ بعد قليل', 'Starting soon', { type: 'FREE_DELIVERY' }, 0, DAY, { starts: 5 * MINUTE }],
  ['over', 'napoli', 'عرض منتهٍ', 'An offer of yesterday', { type: 'FREE_DELIVERY' }, 0, -DAY],
  ['paused', 'saj', 'عرض متوقف', 'A paused offer', { type: 'PERCENT', percentOff: 30 }, 0, 9 * DAY, { off: true }],
  ['far', 'khaymah', 'خيمة العائلة', 'Family tent', { type: 'PERCENT', percentOff: 10 }, 0, 9 * DAY],
];

export function createOffers(stores: Store[], now: number): Offer[] {
  return table.map(([id, key, ar, en, benefit, products, lasts, traits = {}]) => {
    const storeId = `store-${key}`;
    const store = stores.find((candidate) => candidate.id === storeId);
    return {
      id: `offer-${id}`,
      storeId,
      title: words(ar, en),
      body: words(`لدى ${store?.name.ar ?? ''}، حتى نفاد الكمية.`, `At ${store?.name.en ?? ''}, while stocks last.`),
      image: null,
      benefit,
      appliesTo: products > 0 ? 'PRODUCT' : 'STORE_WIDE',
      productIds: store?.products.slice(0, products).map((product) => product.id) ?? [],
      categoryIds: [],
      minSubtotalMinor: traits.from ?? 0,
      stacks: false,
      isFeatured: traits.featured ?? false,
      isActive: !traits.off,
      startsAt: timeText(now + (traits.starts ?? Math.min(0, lasts) - DAY)),
      endsAt: timeText(now + lasts),
      createdAt: timeText(now - 10 * DAY),
      updatedAt: timeText(now - 2 * DAY),
    };
  });
}

/**
 * The offers of a store that have not ended, and for which it still has products. The deals feed also lists those that
 * have not begun.
 */
export function offersOf({ offers, clock }: World, store: Store): Offer[] {
  return offers.filter(
    (offer) =>
      offer.storeId === store.id &&
      (offer.endsAt === null || clock.now() < Date.parse(offer.endsAt)) &&
      productsOf(offer, store).length > 0,
  );
}

function runningOffers(world: World, store: Store): Offer[] {
  return offersOf(world, store).filter(
    ({ isActive, startsAt }) => isActive && (startsAt === null || Date.parse(startsAt) <= world.clock.now()),
  );
}

export function productsOf({ appliesTo, productIds, categoryIds }: Offer, { products }: Store): Product[] {
  if (appliesTo === 'STORE_WIDE') return products;
  return products.filter(({ id, categoryId }) => productIds.includes(id) || categoryIds.includes(categoryId ?? ''));
}

/** Whether the discount is part of the price of single products, whatever else is in the basket. */
const isInPrices = ({ benefit, appliesTo, minSubtotalMinor }: Offer) =>
  benefit.type === 'PERCENT' && appliesTo !== 'STORE_WIDE' && minSubtotalMinor === 0;

/** The path of an offer's picture. Without one of its own, it shows its first product, or goods of the store. */
export function imageOf(offer: Offer, store: Store): string {
  const [product] = offer.appliesTo === 'STORE_WIDE' ? [] : productsOf(offer, store);
  const goods = product?.images[0] ?? goodsPicture(store.kind, goodsOf(store).join('+'));
  return offer.image ?? goods.replace('/goods/', '/offer/');
}

/**
 * The present price of a product, and its discount in percent. Offers on a whole basket are applied at the checkout.
 * `ownMinor` is the part of the price without the operator's markup, and `stacks` says whether other discounts add up with
 * this one.
 */
export function priceOf(product: Product, store: Store, world: World) {
  const offers = runningOffers(world, store).filter(
    (offer) => isInPrices(offer) && productsOf(offer, store).includes(product),
  );
  const percentsOf = (some: Offer[]) => some.map(({ benefit }) => ('percentOff' in benefit ? benefit.percentOff : 0));
  const together = percentsOf(offers.filter(({ stacks }) => stacks)).reduce((sum, percent) => sum + percent, 0);
  const percentOff = Math.min(100, Math.max(together, ...percentsOf(offers)));
  const reduced = (minor: number) => inPounds((minor * (100 - percentOff)) / 100);
  const fullMinor = retailPrice(product.priceMinor, store, world);
  return {
    fullMinor,
    priceMinor: reduced(fullMinor),
    ownMinor: reduced(product.priceMinor),
    percentOff,
    stacks: together >= percentOff,
  };
}

/** The price of a piece, and that of the plain product without its size and extras. */
type PiecePrice = { unitMinor: number; plainMinor: number };

type Bought = PiecePrice & {
  productId: string;
  quantity: number;
  /** The prices without the discount that is part of the others. */
  full: PiecePrice;
  /** Whether other discounts add up with that one. */
  stacks: boolean;
};

/**
 * The discount of a store's best offer on a basket, or of all offers that can be combined, and how much of it is for the
 * delivery, which is added to any other. Discounts that are part of the product prices do not count again.
 */
export function discountOf(lines: Bought[], deliveryFeeMinor: number, store: Store, world: World) {
  const goods = sumOf(lines);
  const offers = runningOffers(world, store)
    .filter((offer) => !isInPrices(offer) && goods >= offer.minSubtotalMinor)
    .map((offer) => ({ ...offer, productIds: productsOf(offer, store).map(({ id }) => id) }));
  const others = offers.filter(({ benefit }) => benefit.type !== 'FREE_DELIVERY');
  const ways = [...others.map((one) => [one]), others.filter(({ stacks }) => stacks)];
  const best = Math.max(...ways.map((way) => savingOf(way, lines)));
  const isFree = offers.some((offer) => !others.includes(offer) && linesOf(offer, lines).length > 0);
  const deliveryDiscountMinor = isFree ? Math.min(goods, deliveryFeeMinor) : 0;
  return { discountMinor: Math.min(goods, best + deliveryDiscountMinor), deliveryDiscountMinor };
}

const sumOf = (lines: Bought[]) => lines.reduce((sum, { quantity, unitMinor }) => sum + quantity * unitMinor, 0);
const linesOf = ({ productIds }: Offer, lines: Bought[]) => lines.filter((line) => productIds.includes(line.productId));

/**
 * What offers save that are used together. Where they do not add up with the discount in a product's price, the customer
 * keeps that one, or has theirs on the full price, whichever saves more.
 */
function savingOf(offers: Offer[], lines: Bought[]): number {
  const on = (some: Bought[]) =>
    offers.reduce((sum, offer) => sum + inPounds(saving(offer.benefit, linesOf(offer, some))), 0);
  const isCombined = offers.every(({ stacks }) => stacks);
  const reduced = lines.filter(({ unitMinor, full, stacks }) => unitMinor < full.unitMinor && !(stacks && isCombined));
  const others = lines.filter((line) => !reduced.includes(line));
  const covered = reduced.filter((line) => offers.some((offer) => linesOf(offer, [line]).length > 0));
  const inFull = covered.map((line) => ({ ...line, ...line.full }));
  return Math.max(on(others), on([...others, ...inFull]) - sumOf(inFull) + sumOf(covered));
}

/** What a benefit saves on the lines to which its offer applies. */
function saving(benefit: Benefit, lines: Bought[]): number {
  switch (benefit.type) {
    case 'PERCENT':
    // The app sends no coupon codes, so the discount applies to everybody who orders there.
    case 'COUPON':
      return (sumOf(lines) * benefit.percentOff) / 100;
    case 'FIXED':
      return Math.min(sumOf(lines), benefit.amountOffMinor);
    case 'FREE_DELIVERY':
      return 0;
    case 'BUY_X_GET_Y': {
      const { buyQty, getQty } = benefit;
      return onPieces(lines, buyQty + getQty, (pieces) => total(pieces.slice(buyQty)));
    }
    case 'SECOND_ITEM_PERCENT':
      return onPieces(lines, 2, ([, cheaper = 0]) => (cheaper * benefit.secondItemPercentOff) / 100);
    case 'BUNDLE_N_FOR_PRICE': {
      // The price is for plain products. Two kilos are not sold at the price of half a kilo.
      const plain = lines.map((line) => ({ ...line, unitMinor: line.plainMinor }));
      return onPieces(plain, benefit.bundleQty, (pieces) => total(pieces) - benefit.bundlePriceMinor);
    }
  }
}

const total = (pieces: number[]) => pieces.reduce((sum, minor) => sum + minor, 0);

/**
 * What an offer saves on every so many pieces, of whichever products. The dearest go together, so that nobody pays more
 * for the others after adding a cheap one. Each group begins with its dearest piece.
 */
function onPieces(lines: Bought[], size: number, save: (pieces: number[]) => number): number {
  const pieces = lines
    .flatMap(({ quantity, unitMinor }) => Array.from({ length: quantity }, () => unitMinor))
    .sort((one, other) => other - one);
  const groups = Array.from({ length: Math.floor(pieces.length / size) }, (_, index) =>
    pieces.slice(index * size, (index + 1) * size),
  );
  return total(groups.map((group) => Math.max(0, save(group))));
}
