/*
 * Builds the sandbox's stores with their categories and products from a fixed table and the menus
 * of each kind. Most stores take their products from their kind's menu with prices varied by a
 * random source of their own, while one gets a large wholesale range computed without chance.
 * Products find their category by position, so categories and products must be built from the same
 * lists in the same order. Times are counted back from the given now.
 */
import type { DeliverySettlement } from '../../src/business/orders/orderPayment.ts';
import type { StoreTerms } from '../accounts/merchantEditor.routes.ts';
import { type QuarterId, quarters } from '../accounts/places.ts';
import { TENANT } from '../accounts/tenant.ts';
import { DAY, HOUR, timeText } from '../server/clock.ts';
import { createRandom, type Random } from '../server/random.ts';
import { type Words, words } from '../server/words.ts';
import { type Extras, extras } from './extras.ts';
import { goodsPicture, type Menu, menus, type Section, type StoreKind, wholesale } from './menus.ts';

export type Product = {
  id: string;
  name: Words;
  description: Words;
  /**
   * In hundredths of a pound: 13,500 pounds are 1350000.
   */
  priceMinor: number;
  categoryId: string | null;
  isActive: boolean;
  images: string[];
  extras: Extras;
  createdAt: string;
  updatedAt: string;
};

export type Category = { id: string; name: string; status: 'ACTIVE' | 'ARCHIVED'; updatedAt: string };

export type Markup = { type: 'PERCENTAGE' | 'FIXED'; value: number };

export type Store = {
  id: string;
  kind: StoreKind;
  /** The category that was chosen for the store. Missing where its kind tells. */
  category?: { key: string; name: Words };
  tenantId: string;
  name: Words;
  description: Words;
  quarter: QuarterId;
  phone: string;
  /** Whether customers see the store. A new one waits for its approval. */
  isListed: boolean;
  isOpen: boolean;
  featuredRank: number | null;
  /**
   * When false, no drawn logo or cover is offered, but pictures that the store has set itself
   * still show.
   */
  hasPictures: boolean;
  /** Pictures and address that the store has changed. */
  own?: { logo?: string; cover?: string; address?: Words };
  /** Whether the store accepts cash on delivery. Missing counts as true. */
  codEnabled?: boolean;
  /**
   * Shortest and longest time. Stores of one kind start with the very same array from their menu,
   * so replace it and never write into it, or the others change too.
   */
  prepMinutes: [min: number, max: number];
  /** The operator has set `delivery` for this store. Until then its delivery policies say what customers pay. */
  hasOwnFee?: true;
  /**
   * The fixed fee is in hundredths: a draw of 12 in createStores gives 12 * 1_000_00 = 1200000, or
   * 12,000 pounds.
   */
  delivery: { type: 'FIXED'; feeMinor: number } | { type: 'PERCENT'; percent: number };
  categories: Category[];
  products: Product[];
  catalogVersion: string;
  /** Null until the store first changes its promotions. */
  promotionVersion: string | null;
  /** Terms that the operator has set for this store. */
  terms?: StoreTerms;
  /** The operator's markup on this store's prices, where it differs from the usual one. */
  markup?: Markup;
  /** Who receives the delivery fee of orders by the store's own drivers, unless agreed otherwise with a driver. */
  driverSettlement?: DeliverySettlement['mode'];
};

/**
 * Exceptions to the usual store, which is open, listed, not featured and has pictures.
 */
type Traits = { closed?: true; featured?: number; plain?: true; unlisted?: true };

/**
 * The first column goes into the ids of the store, its categories and products, and also names its
 * random source, so changing it changes prices as well. Phone numbers grow by 137 per row, so a
 * row inserted higher up changes those of all rows below it.
 */
const table: [id: string, kind: StoreKind, ar: string, en: string, QuarterId, Traits?][] = [
  ['yasmin', 'grill', 'مطعم ياسمين الشام', 'Yasmin al-Sham', 'mezzeh', { featured: 1 }],
  ['qasioun', 'bakery', 'مخبز قاسيون', 'Qasioun Bakery', 'muhajirin', { featured: 2 }],
  ['nawfara', 'coffee', 'مقهى النوفرة الصغير', 'Little Fountain Café', 'babTouma', { featured: 3 }],
  ['hara', 'wraps', 'شاورما الحارة', 'Al-Hara Shawarma', 'shaalan', { featured: 4 }],
  ['ghouta', 'grocery', 'خضار الغوطة', 'Ghouta Greens', 'kafrSousa', { featured: 5 }],
  ['rayhan', 'flowers', 'ورود الريحان', 'Rayhan Flowers', 'malki', { featured: 6 }],
  ['souq', 'grocery', 'سوق الجملة الكبير', 'The Great Wholesale Market', 'midan'],
  ['jazmatieh', 'sweets', 'حلويات الجزماتية', 'Jazmatiyeh Sweets', 'midan'],
  ['barada', 'grill', 'مشاوي بردى', 'Barada Grill', 'rummaneh'],
  ['sufra', 'grill', 'سفرة أم خالد', 'Umm Khaled’s Table', 'qassaa'],
  ['tannour', 'grill', 'التنور القديم', 'The Old Tannour', 'babTouma', { closed: true }],
  ['khaymah', 'grill', 'خيمة صحنايا', 'Sahnaya Tent', 'sahnaya'],
  ['falafel', 'wraps', 'فلافل أبو سليم', 'Abu Salim Falafel', 'baramkeh'],
  ['saj', 'wraps', 'صاج وجبنة', 'Saj & Cheese', 'tijara'],
  ['fawwal', 'wraps', 'فوال الصالحية', 'Salihiyah Beans', 'mazraa', { closed: true }],
  ['hatab', 'pizza', 'بيتزا الحطب', 'Firewood Pizza', 'malki'],
  ['napoli', 'pizza', 'زاوية نابولي', 'Napoli Corner', 'mezzeh'],
  [
    'furn',
    'pizza',
    'فرن الشعلان للبيتزا والمعجنات الإيطالية',
    'Shaalan Oven Pizza and Italian Pastry House',
    'shaalan',
  ],
  ['sanabel', 'bakery', 'أفران السنابل', 'Sanabel Ovens', 'ruknAldin'],
  ['manousheh', 'bakery', 'منقوشة الصبح', 'Morning Manousheh', 'qassaa'],
  ['khobz', 'bakery', 'خبز البلد', 'Country Bread', 'kafrSousa', { plain: true }],
  ['fustuq', 'sweets', 'بيت الفستق', 'The Pistachio House', 'shaalan'],
  ['qishta', 'sweets', 'قشطة وعسل', 'Cream & Honey', 'mezzeh'],
  ['hal', 'coffee', 'محمصة الهال', 'Cardamom Roastery', 'mazraa'],
  ['rasif', 'coffee', 'قهوة الرصيف', 'Pavement Coffee', 'rummaneh'],
  ['bayt', 'grocery', 'بقالية البيت', 'House Grocery', 'tijara'],
  ['dukkan', 'grocery', 'دكان الحي', 'The Corner Shop', 'ruknAldin', { closed: true }],
  ['shifa', 'pharmacy', 'صيدلية الشفاء', 'Shifa Pharmacy', 'mezzeh'],
  ['hayat', 'pharmacy', 'صيدلية الحياة', 'Hayat Pharmacy', 'baramkeh'],
  ['nahda', 'pharmacy', 'صيدلية النهضة', 'Nahda Pharmacy', 'qassaa'],
  ['ghar', 'beauty', 'بيت الغار', 'Laurel House', 'babTouma'],
  ['ward', 'beauty', 'ماء الورد', 'Rose Water', 'malki'],
  ['bustan', 'flowers', 'بستان الزهور', 'Flower Orchard', 'kafrSousa'],
  ['waraq', 'books', 'مكتبة الورّاق', 'The Scribe’s Bookshop', 'baramkeh'],
  ['qalam', 'books', 'قرطاسية القلم', 'Qalam Stationery', 'mazraa'],
  ['shahen', 'electronics', 'شاحن وسماعة', 'Charger & Headset', 'shaalan'],
  ['nour', 'electronics', 'نور للإلكترونيات', 'Nour Electronics', 'tijara'],
  ['laabeh', 'toys', 'لعبة خشب', 'Wooden Toy', 'rummaneh'],
  ['bissa', 'pets', 'بسة وعصفور', 'Cat & Canary', 'muhajirin'],
  ['brocar', 'fashion', 'بروكار الشام', 'Damascus Brocade', 'babTouma'],
  ['nahhas', 'home', 'سوق النحاسين', 'Coppersmiths’ Row', 'midan'],
  ['new', 'coffee', 'قهوة ندى', 'Nada Coffee', 'mezzeh', { closed: true, plain: true, unlisted: true }],
];

export function createStores(now: number): Store[] {
  return table.map(([key, kind, ar, en, quarter, traits = {}], index) => {
    // The draws happen in the order of the code: first the delivery terms, then the products.
    // Moving or adding a draw changes the values of everything drawn after it.
    const random = createRandom(key);
    const menu: Menu = menus[kind];
    const place = quarters[quarter].name;
    // In the wholesale store each item is a category of its own, holding that item from every
    // maker in every size.
    const shelves = key === 'souq' ? wholesale.items.map(([itemAr, itemEn]) => words(itemAr, itemEn)) : null;
    const sections = shelves ?? menu.sections.map(({ name }) => name);
    const categories = sections.map((name, position) => ({
      id: `${key}-category-${position + 1}`,
      // Merchants write a category's name in both languages into its one text.
      name: `${name.ar} / ${name.en}`,
      status: 'ACTIVE' as const,
      updatedAt: timeText(now - 40 * DAY),
    }));
    return {
      id: `store-${key}`,
      kind,
      tenantId: TENANT.id,
      name: words(ar, en),
      description: words(`${menu.description.ar}، في ${place.ar}.`, `${menu.description.en}, in ${place.en}.`),
      quarter,
      phone: `+96311${331_0000 + index * 137}`,
      isListed: !traits.unlisted,
      isOpen: !traits.closed,
      featuredRank: traits.featured ?? null,
      hasPictures: !traits.plain,
      prepMinutes: menu.prepMinutes,
      delivery: random.chance(0.15)
        ? { type: 'PERCENT', percent: 10 }
        : { type: 'FIXED', feeMinor: random.between(8, 16) * 1_000_00 },
      categories,
      products: shelves ? createWholesale(key, categories, now) : createProducts(key, kind, categories, random, now),
      catalogVersion: crypto.randomUUID(),
      promotionVersion: null,
    };
  });
}

function createProducts(key: string, kind: StoreKind, categories: Category[], random: Random, now: number): Product[] {
  // One price level per store, so the same item can cost more in one store than in another of its
  // kind. At a draw of 108, an item of 12,300 pounds comes to 13,284 and is rounded to 13,500.
  const level = random.between(90, 115) / 100;
  // Each item makes three draws, so a new menu item changes the availability and times of those
  // after it. An update lies at most 700 hours back, just over 29 days, and creation at least 30
  // days, so no product is updated before it was created.
  const products = menus[kind].sections.flatMap((section, position) =>
    section.items.map(([ar, en, pounds, icons]) => ({
      name: words(ar, en),
      description: describe(ar, en, section),
      priceMinor: toMinor(pounds * level),
      categoryId: categories[position]?.id ?? null,
      isActive: !random.chance(0.06),
      images: icons ? [goodsPicture(kind, icons)] : [],
      extras: section.extras ? extras[section.extras] : {},
      createdAt: timeText(now - random.between(30, 200) * DAY),
      updatedAt: timeText(now - random.between(1, 700) * HOUR),
    })),
  );
  // Numbers run on through all sections: if the first has four items, the second starts at 05. An
  // item inserted in a menu therefore shifts the ids of all later ones.
  return products.map((product, index) => ({ id: `${key}-${String(index + 1).padStart(2, '0')}`, ...product }));
}

function describe(ar: string, en: string, section: Section): Words {
  return words(`${ar} من قسم ${section.name.ar}، يُحضَّر عند الطلب.`, `${en}, prepared when you order.`);
}

/**
 * Combines every item with every maker and every size. Prices follow from the position of the
 * maker: the first takes 0.9 of the base price and each further one 0.03 more. An item of 10,000
 * pounds from the third maker, in a size of factor 6, comes to 10,000 * 6 * 0.96 = 57,600 and is
 * rounded to 57,500.
 */
function createWholesale(key: string, categories: Category[], now: number): Product[] {
  const updatedAt = timeText(now - 2 * DAY);
  return wholesale.items.flatMap(([ar, en, pounds, icons], item) =>
    wholesale.makers.flatMap(([makerAr, makerEn], maker) =>
      wholesale.sizes.map(([sizeAr, sizeEn, factor], size) => {
        // Made of positions counted from 0, so reordering items, makers or sizes gives existing
        // ids to other products.
        const id = `${key}-${item}-${maker}-${size}`;
        return {
          id,
          name: words(`${ar} ${makerAr}، ${sizeAr}`, `${makerEn} ${en.toLowerCase()}, ${sizeEn}`),
          description: words(`${ar} ${makerAr}.`, `${en} from ${makerEn}.`),
          priceMinor: toMinor(pounds * factor * (0.9 + maker * 0.03)),
          categoryId: categories[item]?.id ?? null,
          isActive: true,
          images: [goodsPicture('grocery', icons)],
          extras: {},
          createdAt: updatedAt,
          updatedAt,
        };
      }),
    ),
  );
}

/** A price in hundredths, rounded to whole 500 pounds. */
function toMinor(pounds: number): number {
  // 1,200 pounds are 2.4 steps, so they become 1,000 and the result is 100000. Anything below 250
  // would round to zero and is raised to 500, so nothing is free.
  return Math.max(500, Math.round(pounds / 500) * 500) * 100;
}
