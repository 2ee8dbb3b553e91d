/*
 * Holds the wares with which the sandbox's stores are stocked, as plain data built once when the
 * module loads. For each kind of store, menus gives a category, a look, preparation times and
 * sections of priced items, which the section helper puts together. The keys of menus form the
 * StoreKind type, by which categoryOf finds a store's menu and goodsPicture the folder of its
 * pictures. Prices are in whole pounds, not in minor units. The separate wholesale list holds
 * parts to be combined: 20 items, 10 makers and 5 sizes make its 1000 products.
 */
import { type Words, words } from '../server/words.ts';
import type { extras } from './extras.ts';

/**
 * The picture names up to three icons of `@iconify-json/noto` or drawings of `pictures/drawings.ts`, the first of which
 * is the thing itself. For trying the app, one dish has no picture, and that of another is missing on the server.
 */
export type Item = [ar: string, en: string, pounds: number, picture?: string];
/**
 * One set of extras holds for the whole section, and a section without one sells its items
 * plainly. The key is checked against extras.ts by type alone, so renaming a set there stops this
 * file from compiling, while nothing is loaded from it at run time. The set also decides what an
 * item's price means, as the first variant has factor 1: under pizza it is the small size, so
 * 38_000 gives 53_200 for medium and 68_400 for large. Under byWeight it is half a kilo, so 95_000
 * gives 180_500 for a kilo.
 */
export type Section = { name: Words; extras?: keyof typeof extras; items: Item[] };
/**
 * The category should be one of the keys in categories.ts, but its type is plain string, so a
 * misspelt one compiles. Such a store would show the raw key as its category's name in both
 * languages and be missing from the counts by category, since those go through the list of known
 * keys. Several kinds may share a category: grill, wraps and pizza are all found under
 * restaurants, and bakery and sweets under bakery. A category set on a store itself takes
 * precedence over this one.
 */
export type Menu = {
  /** The category under which customers find the store. */
  category: string;
  /** The colour of its pictures. */
  colour: string;
  /**
   * Written for the kind and not for one store, so it should name no particular shop. As in all
   * calls of words here, the Arabic text comes first and the English second. Both are strings, so
   * the compiler does not notice when they are swapped, and customers would then read the wrong
   * language.
   */
  description: Words;
  /**
   * The shorter time comes first and the longer second, as in each menu below, from 5 to 12
   * minutes for coffee up to 25 to 40 for the grill. The tuple type insists on exactly two numbers
   * but not on their order, so [40, 25] would compile as well.
   */
  prepMinutes: [number, number];
  /**
   * Items that need different extras must stand in different sections, since the extras are set
   * for a section as a whole. The coffee menu shows this: its hot and cold drinks offer sizes and
   * sugar, while the beans for home are sold by weight. Likewise, pasta and salads are kept apart
   * from the pizzas so that nobody is asked to choose a dough for them. The list may be of any
   * length, and toys and fashion have a single section.
   */
  sections: Section[];
};

/** What each kind of store sells. Every store of a kind has its own prices and its own choice of these. */
export const menus = {
  grill: {
    category: 'restaurants',
    colour: '#F97316',
    description: words('مشاوٍ على الفحم وصحون شامية', 'Charcoal grills and Damascene plates'),
    prepMinutes: [25, 40],
    sections: [
      section('مشاوي', 'Grills', 'meal', [
        ['كباب حلبي', 'Aleppo kebab', 65_000, 'kebab+green-salad'],
        ['شيش طاووق', 'Shish taouk', 55_000, 'taouk+garlic'],
        ['شقف لحم', 'Beef skewers', 72_000, 'skewer+onion'],
        ['كباب خشخاش', 'Kebab with spiced tomato', 68_000, 'kebab+tomato'],
        ['فروج مشوي كامل', 'Whole grilled chicken', 95_000, 'poultry-leg+lemon'],
        [
          'مشاوي مشكلة لأربعة أشخاص مع الخبز المحمص والمقبلات',
          'Mixed grill for four with toasted bread and starters',
          290_000,
          'flatbread+skewer+poultry-leg',
        ],
      ]),
      section('مقبلات', 'Starters', undefined, [
        ['حمص باللحمة', 'Hummus with minced meat', 32_000, 'hummus+flatbread'],
        ['متبل باذنجان', 'Smoked aubergine dip', 18_000, 'eggplant'],
        ['كبة مقلية', 'Fried kibbeh', 24_000, 'falafel+lemon'],
        ['فتوش', 'Fattoush salad', 16_000, 'green-salad'],
        ['تبولة', 'Tabbouleh', 17_000],
      ]),
      section('صحون اليوم', 'Dishes of the day', undefined, [
        ['شاكرية', 'Lamb in yoghurt with rice', 58_000, 'cooked-rice+meat-on-bone'],
        ['ملوخية بالدجاج', 'Molokhia with chicken', 46_000, 'pot-of-food+poultry-leg'],
        ['رز بالبازلاء', 'Rice with peas and meat', 42_000, 'cooked-rice+gone'],
      ]),
    ],
  },
  wraps: {
    category: 'restaurants',
    colour: '#F59E0B',
    description: words('شاورما وفلافل وسندويش ساخن', 'Shawarma, falafel and hot sandwiches'),
    prepMinutes: [10, 20],
    sections: [
      section('شاورما', 'Shawarma', 'meal', [
        ['سندويشة شاورما دجاج', 'Chicken shawarma wrap', 22_000, 'burrito'],
        ['شاورما عربي', 'Sliced shawarma plate', 45_000, 'taco+french-fries'],
        ['شاورما لحمة', 'Beef shawarma wrap', 30_000, 'stuffed-flatbread'],
        ['صاج شاورما بالجبنة', 'Saj shawarma with cheese', 28_000, 'flatbread+cheese-wedge'],
      ]),
      section('فلافل وفول', 'Falafel and beans', 'meal', [
        ['سندويشة فلافل', 'Falafel wrap', 9_000, 'stuffed-flatbread+falafel'],
        ['دزينة فلافل', 'A dozen falafel', 12_000, 'falafel'],
        ['فول بالزيت', 'Fava beans in oil', 15_000, 'fava-beans+olive'],
        ['فتة بالسمنة', 'Fatteh with butter', 22_000, 'pot-of-food+butter'],
      ]),
      section('مشروبات', 'Drinks', undefined, [
        ['عيران', 'Ayran', 5_000, 'glass-of-milk'],
        ['عصير جلاب', 'Jallab', 8_000, 'beverage-box+grapes'],
        ['مياه معدنية', 'Mineral water', 3_000, 'cup-with-straw+droplet'],
      ]),
    ],
  },
  pizza: {
    category: 'restaurants',
    colour: '#FF6B6B',
    description: words('بيتزا من فرن الحطب ومعجنات', 'Wood-fired pizza and pasta'),
    prepMinutes: [20, 30],
    sections: [
      section('بيتزا', 'Pizza', 'pizza', [
        ['بيتزا مارغريتا', 'Pizza Margherita', 38_000, 'pizza+herb'],
        ['بيتزا خضار', 'Vegetable pizza', 42_000, 'pizza+bell-pepper'],
        ['بيتزا سجق', 'Sujuk pizza', 52_000, 'pizza+hot-pepper'],
        ['بيتزا أربع أجبان', 'Four cheese pizza', 56_000, 'pizza+cheese-wedge'],
        ['بيتزا دجاج باربكيو', 'Barbecue chicken pizza', 54_000, 'pizza+poultry-leg'],
      ]),
      section('باستا', 'Pasta', undefined, [
        ['فيتوتشيني بالدجاج', 'Chicken fettuccine', 48_000, 'spaghetti+poultry-leg'],
        ['معكرونة بولونيز', 'Spaghetti bolognese', 44_000, 'spaghetti+tomato'],
        ['لازانيا', 'Lasagne', 52_000, 'shallow-pan-of-food+cheese-wedge'],
      ]),
      section('سلطات', 'Salads', undefined, [
        ['سلطة سيزر', 'Caesar salad', 34_000, 'green-salad+bread'],
        ['سلطة جرجير', 'Rocket salad', 20_000, 'leafy-green+lemon'],
      ]),
    ],
  },
  bakery: {
    category: 'bakery',
    colour: '#F59E0B',
    description: words('خبز ومعجنات طازجة من الصباح الباكر', 'Bread and pastries, fresh from early morning'),
    prepMinutes: [10, 20],
    sections: [
      section('خبز', 'Bread', undefined, [
        ['ربطة خبز سياحي', 'Pack of flatbread', 8_000, 'flatbread+flatbread'],
        ['خبز تنور', 'Tannour bread', 3_000, 'flatbread+fire'],
        ['صمون', 'Long rolls', 7_000, 'baguette-bread'],
        ['كعك بالسمسم', 'Sesame rings', 6_000, 'bagel'],
      ]),
      section('معجنات', 'Pastries', undefined, [
        ['منقوشة زعتر', 'Thyme flatbread', 6_000, 'flatbread+herb'],
        ['فطيرة جبنة', 'Cheese pie', 9_000, 'pie+cheese-wedge'],
        ['فطيرة سبانخ', 'Spinach pie', 8_000, 'dumpling+leafy-green'],
        ['صفيحة شامية', 'Damascene meat pies', 12_000, 'pie+meat-on-bone'],
        ['محمرة بالجبنة', 'Red pepper and cheese pie', 10_000, 'flatbread+hot-pepper'],
        ['كرواسان بالزعتر', 'Thyme croissant', 11_000, 'croissant+herb'],
      ]),
    ],
  },
  sweets: {
    category: 'bakery',
    colour: '#EC4899',
    description: words('حلويات شامية بالسمن العربي', 'Damascene sweets made with ghee'),
    prepMinutes: [10, 15],
    sections: [
      section('حلويات شرقية', 'Oriental sweets', 'byWeight', [
        ['بقلاوة بالفستق الحلبي', 'Pistachio baklava', 95_000, 'baklava'],
        ['معمول بالجوز', 'Walnut maamoul', 70_000, 'moon-cake+chestnut'],
        ['برازق', 'Sesame and pistachio biscuits', 55_000, 'cookie'],
        ['غريبة', 'Butter biscuits', 50_000, 'fortune-cookie+butter'],
        ['نمورة', 'Semolina cake', 38_000, 'custard+coconut'],
        ['مشكل فاخر بالفستق', 'Fine selection with pistachio', 120_000, 'wrapped-gift+moon-cake+cookie'],
      ]),
      section('حلويات بالقشطة', 'Cream sweets', undefined, [
        ['كنافة نابلسية', 'Nabulsi kunafa', 24_000, 'kunafa'],
        ['حلاوة الجبن', 'Sweet cheese rolls', 22_000, 'cheese-wedge+honey-pot'],
        ['وربات بالقشطة', 'Cream pastries', 20_000, 'shortcake'],
        ['بوظة عربية بالفستق', 'Arabic ice cream with pistachio', 18_000, 'ice-cream'],
      ]),
    ],
  },
  coffee: {
    category: 'coffee',
    colour: '#A16207',
    description: words('قهوة محمصة يوميًا ومشروبات ساخنة وباردة', 'Coffee roasted daily, hot and cold drinks'),
    prepMinutes: [5, 12],
    sections: [
      section('مشروبات ساخنة', 'Hot drinks', 'drink', [
        ['قهوة تركية', 'Turkish coffee', 9_000, 'hot-beverage'],
        ['كابتشينو', 'Cappuccino', 18_000, 'hot-beverage+chocolate-bar'],
        ['لاتيه', 'Caffè latte', 19_000, 'hot-beverage+glass-of-milk'],
        ['شاي أخضر بالنعناع', 'Green tea with mint', 8_000, 'teacup-without-handle+herb'],
        ['زهورات شامية', 'Damascene herbal tea', 9_000, 'teapot+blossom'],
      ]),
      section('مشروبات باردة', 'Cold drinks', 'drink', [
        ['قهوة باردة', 'Iced coffee', 20_000, 'bubble-tea+ice'],
        ['ليمون بالنعناع', 'Mint lemonade', 15_000, 'cup-with-straw+lemon'],
        ['موهيتو رمان', 'Pomegranate mojito', 18_000, 'tropical-drink+cherries'],
      ]),
      section('بن للمنزل', 'Coffee for home', 'byWeight', [
        ['بن بالهيل', 'Coffee with cardamom', 85_000, 'coffee-beans+herb'],
        ['بن سادة محمص وسط', 'Plain medium roast', 75_000, 'coffee-beans+hot-beverage'],
      ]),
    ],
  },
  grocery: {
    category: 'grocery',
    colour: '#10B981',
    description: words('خضار وفواكه ومؤونة البيت', 'Vegetables, fruit and the weekly shopping'),
    prepMinutes: [15, 30],
    sections: [
      section('خضار وفواكه', 'Vegetables and fruit', 'byWeight', [
        ['بندورة بلدية', 'Local tomatoes', 6_000, 'tomato'],
        ['خيار', 'Cucumbers', 5_500, 'cucumber'],
        ['بطاطا', 'Potatoes', 4_500, 'potato'],
        ['تفاح زبداني', 'Zabadani apples', 9_000, 'red-apple'],
        ['موز', 'Bananas', 14_000, 'banana'],
      ]),
      section('مؤونة', 'Pantry', undefined, [
        ['زيت زيتون لتر', 'Olive oil, 1 litre', 85_000, 'olive+droplet'],
        ['رز مصري كيلو', 'Short grain rice, 1 kg', 16_000, 'cooked-rice'],
        ['برغل خشن', 'Coarse bulgur', 12_000, 'sheaf-of-rice'],
        ['زعتر حلبي', 'Aleppo thyme mix', 35_000, 'herb+salt'],
        ['دبس رمان', 'Pomegranate molasses', 28_000, 'honey-pot+cherries'],
      ]),
      section('ألبان وأجبان', 'Dairy', undefined, [
        ['لبنة بلدية', 'Strained yoghurt', 24_000, 'labneh'],
        ['جبنة عكاوي', 'Akkawi cheese', 42_000, 'cheese-wedge'],
        ['حليب طازج لتر', 'Fresh milk, 1 litre', 11_000, 'glass-of-milk'],
        ['بيض، صحن', 'Eggs, tray of 30', 48_000, 'egg+egg+egg'],
      ]),
    ],
  },
  pharmacy: {
    category: 'pharmacy',
    colour: '#3B82F6',
    description: words('أدوية دون وصفة وعناية صحية', 'Over-the-counter medicine and health care'),
    prepMinutes: [5, 15],
    sections: [
      section('أدوية دون وصفة', 'Without prescription', undefined, [
        ['مسكن ألم، عشرون حبة', 'Painkiller, 20 tablets', 9_000, 'pill'],
        ['شراب سعال بالعسل', 'Honey cough syrup', 21_000, 'honey-pot+spoon'],
        ['فيتامين سي فوار', 'Effervescent vitamin C', 26_000, 'tangerine+bubbles'],
        ['مرهم للحروق', 'Burn ointment', 18_000, 'adhesive-bandage+fire'],
      ]),
      section('عناية', 'Care', undefined, [
        ['معقم يدين', 'Hand sanitiser', 12_000, 'lotion-bottle'],
        ['كمامات، علبة', 'Face masks, box', 15_000, 'face-with-medical-mask'],
        ['ميزان حرارة رقمي', 'Digital thermometer', 65_000, 'thermometer'],
        ['حفاضات أطفال، عبوة كبيرة', 'Nappies, large pack', 98_000, 'baby'],
        ['واقي شمس', 'Sun cream', 88_000, 'lotion-bottle+sun'],
      ]),
    ],
  },
  beauty: {
    category: 'beauty',
    colour: '#F472B6',
    description: words('صابون غار وزيوت وعناية بالبشرة', 'Laurel soap, oils and skin care'),
    prepMinutes: [10, 20],
    sections: [
      section('عناية بالبشرة', 'Skin care', 'gift', [
        ['صابون غار حلبي', 'Aleppo laurel soap', 15_000, 'soap+herb'],
        ['ماء ورد شامي', 'Damask rose water', 22_000, 'rose+droplet'],
        ['كريم مرطب', 'Moisturising cream', 54_000, 'lotion-bottle+sparkles'],
        ['ماسك طين', 'Clay mask', 38_000, 'mirror+lotus'],
      ]),
      section('عطور', 'Perfume', 'gift', [
        ['عطر ياسمين', 'Jasmine perfume', 145_000, 'white-flower+sparkles'],
        ['بخور عود', 'Oud incense', 90_000, 'diya-lamp+wood'],
      ]),
    ],
  },
  flowers: {
    category: 'flowers',
    colour: '#8B5CF6',
    description: words('باقات ونباتات وهدايا', 'Bouquets, plants and gifts'),
    prepMinutes: [20, 35],
    sections: [
      section('باقات', 'Bouquets', 'gift', [
        ['باقة جوري أحمر', 'Red rose bouquet', 120_000, 'rose+rose+rose'],
        ['باقة ياسمين وزنبق', 'Jasmine and lily bouquet', 95_000, 'lotus+white-flower'],
        ['باقة عباد الشمس', 'Sunflower bouquet', 80_000, 'sunflower+sunflower+sunflower'],
        ['سلة ورد كبيرة', 'Large flower basket', 240_000, 'bouquet+basket'],
      ]),
      section('نباتات', 'Plants', undefined, [
        ['شتلة ياسمين', 'Jasmine plant', 45_000, 'potted-plant+white-flower'],
        ['صبار صغير', 'Small cactus', 22_000, 'cactus'],
        ['حبق بأصيص', 'Potted basil', 15_000, 'potted-plant+herb'],
      ]),
    ],
  },
  books: {
    category: 'books',
    colour: '#3B82F6',
    description: words('كتب وقرطاسية وألعاب ذهنية', 'Books, stationery and puzzles'),
    prepMinutes: [10, 20],
    sections: [
      section('كتب', 'Books', undefined, [
        ['رواية مترجمة', 'Translated novel', 48_000, 'closed-book'],
        ['ديوان شعر', 'Poetry collection', 36_000, 'green-book+rose'],
        ['كتاب طبخ شامي', 'Damascene cookbook', 75_000, 'orange-book+pot-of-food'],
        ['قصص أطفال مصورة', 'Illustrated stories', 28_000, 'open-book+teddy-bear'],
      ]),
      section('قرطاسية', 'Stationery', undefined, [
        ['دفتر مئة ورقة', 'Notebook, 100 sheets', 9_000, 'notebook'],
        ['أقلام ملونة', 'Colouring pencils', 22_000, 'pencil+crayon'],
        ['حقيبة مدرسية', 'School bag', 130_000, 'backpack'],
      ]),
    ],
  },
  electronics: {
    category: 'electronics',
    colour: '#8B5CF6',
    description: words('إكسسوارات هواتف وأجهزة صغيرة', 'Phone accessories and small devices'),
    prepMinutes: [10, 20],
    sections: [
      section('هواتف', 'Phones', undefined, [
        ['شاحن سريع', 'Fast charger', 95_000, 'electric-plug+high-voltage'],
        ['سماعات لاسلكية', 'Wireless earphones', 260_000, 'headphone'],
        ['كابل شحن', 'Charging cable', 25_000, 'mobile-phone+electric-plug'],
        ['بطارية متنقلة', 'Power bank', 310_000, 'battery'],
      ]),
      section('منزل', 'For the home', undefined, [
        ['ليد شحن للطوارئ', 'Rechargeable emergency lamp', 140_000, 'flashlight'],
        ['راوتر إنترنت', 'Internet router', 480_000, 'laptop+wireless'],
      ]),
    ],
  },
  toys: {
    category: 'toys',
    colour: '#60A5FA',
    description: words('ألعاب للصغار والكبار', 'Toys for young and old'),
    prepMinutes: [10, 20],
    sections: [
      section('ألعاب', 'Toys', 'gift', [
        ['مكعبات خشبية', 'Wooden blocks', 65_000, 'puzzle-piece'],
        ['دمية قماش', 'Rag doll', 48_000, 'teddy-bear'],
        ['سيارة تحكم عن بعد', 'Remote-controlled car', 190_000, 'racing-car+joystick'],
        ['طاولة زهر', 'Backgammon set', 150_000, 'game-die+game-die'],
      ]),
    ],
  },
  pets: {
    category: 'pets',
    colour: '#10B981',
    description: words('طعام ومستلزمات الحيوانات الأليفة', 'Food and supplies for pets'),
    prepMinutes: [10, 20],
    sections: [
      section('طعام', 'Food', 'byWeight', [
        ['طعام قطط جاف', 'Dry cat food', 42_000, 'cat+fish'],
        ['طعام كلاب جاف', 'Dry dog food', 46_000, 'dog+bone'],
        ['بذور كناري', 'Canary seed', 14_000, 'bird+sheaf-of-rice'],
      ]),
      section('مستلزمات', 'Supplies', undefined, [
        ['رمل قطط', 'Cat litter', 38_000, 'bucket+paw-prints'],
        ['طوق مع جرس', 'Collar with a bell', 16_000, 'bell+paw-prints'],
      ]),
    ],
  },
  fashion: {
    category: 'fashion',
    colour: '#F59E0B',
    description: words('ألبسة قطنية وأقمشة دمشقية', 'Cotton clothes and damask fabrics'),
    prepMinutes: [15, 25],
    sections: [
      section('ألبسة', 'Clothes', 'gift', [
        ['قميص قطن', 'Cotton shirt', 165_000, 't-shirt'],
        ['شال بروكار', 'Brocade shawl', 280_000, 'scarf'],
        ['عباءة مطرزة', 'Embroidered abaya', 520_000, 'coat+sparkles'],
        ['جوارب صوف', 'Wool socks', 22_000, 'socks'],
      ]),
    ],
  },
  home: {
    category: 'home',
    colour: '#A16207',
    description: words('أدوات مطبخ ولوازم البيت', 'Kitchenware and things for the home'),
    prepMinutes: [15, 25],
    sections: [
      section('مطبخ', 'Kitchen', undefined, [
        ['ركوة قهوة نحاسية', 'Copper coffee pot', 110_000, 'teapot'],
        ['طقم فناجين', 'Set of coffee cups', 135_000, 'hot-beverage+hot-beverage'],
        ['مقلاة غير لاصقة', 'Non-stick pan', 175_000, 'cooking'],
      ]),
      section('البيت', 'Around the home', undefined, [
        ['غطاء طاولة مطرز', 'Embroidered tablecloth', 240_000, 'thread+blossom'],
        ['منشفة قطن', 'Cotton towel', 58_000, 'bathtub'],
      ]),
    ],
  },
} satisfies Record<string, Menu>;

/**
 * Taken from the keys of menus, so a new entry there is at once a valid kind, and a removed one
 * makes the code that still names it fail to compile. This works because menus is checked with
 * satisfies: an annotation as Record<string, Menu> would widen the keys to string, and any text
 * would pass for a kind. The exact keys also let categoryOf read menus[store.kind] without
 * handling a missing menu. The wholesale list is not an entry of menus and therefore is no kind.
 */
export type StoreKind = keyof typeof menus;

/** The path of a picture on the ground of a kind of store. */
export function goodsPicture(kind: StoreKind, icons: string): string {
  // For grill and kebab+green-salad this gives /media/goods/grill/kebab+green-salad.png. The plus
  // signs stay in the path as they are, so whatever reads it has to split the name at them to get
  // the icons back. The kind is part of the path because each kind has its own colour: the same
  // icons under two kinds are two pictures. Nothing here checks that the icons exist. An item may
  // also have no picture at all, such as the tabbouleh, and the caller has to deal with that
  // first, as icons must be a string.
  return `/media/goods/${kind}/${icons}.png`;
}

/**
 * It has to remain a function declaration: menus, further up, calls it while the module loads,
 * which works because declarations are hoisted, whereas a const arrow function in this place would
 * throw a ReferenceError. The type of items makes the compiler read each row as an Item tuple, so
 * a price in the wrong position or a fifth entry is an error at the row itself. The extras cannot
 * be left out, so a section without them says undefined openly. The array is kept and not copied.
 */
function section(ar: string, en: string, extra: Section['extras'], items: Item[]): Section {
  return { name: words(ar, en), extras: extra, items };
}

/** The wares of the one store that is as large as they come: every combination is a product, a thousand in all. */
export const wholesale = {
  items: [
    ['رز', 'Rice', 16_000, 'cooked-rice'],
    ['سكر', 'Sugar', 11_000, 'ice+spoon'],
    ['طحين', 'Flour', 9_000, 'sheaf-of-rice'],
    ['عدس أحمر', 'Red lentils', 17_000, 'lentils'],
    ['حمص حب', 'Chickpeas', 19_000, 'chickpeas'],
    ['فاصولياء', 'White beans', 24_000, 'white-beans'],
    ['شاي', 'Tea', 38_000, 'teacup-without-handle'],
    ['معكرونة', 'Pasta', 10_000, 'spaghetti'],
    ['زيت نباتي', 'Vegetable oil', 29_000, 'sunflower+droplet'],
    ['سمنة', 'Ghee', 62_000, 'butter'],
    ['رب بندورة', 'Tomato paste', 14_000, 'canned-food+tomato'],
    ['مربى مشمش', 'Apricot jam', 26_000, 'jar+peach'],
    ['حلاوة طحينية', 'Halva', 31_000, 'moon-cake'],
    ['طحينة', 'Tahini', 34_000, 'honey-pot'],
    ['زيتون أخضر', 'Green olives', 27_000, 'olive'],
    ['مخلل خيار', 'Pickled cucumbers', 15_000, 'jar+pickle'],
    ['تمر', 'Dates', 33_000, 'palm-tree'],
    ['جوز', 'Walnuts', 96_000, 'chestnut'],
    ['فستق حلبي', 'Pistachios', 210_000, 'peanuts'],
    ['مسحوق غسيل', 'Washing powder', 41_000, 'basket+bubbles'],
  ] satisfies Item[],
  makers: [
    ['الغوطة', 'Ghouta'],
    ['بردى', 'Barada'],
    ['الزبداني', 'Zabadani'],
    ['حوران', 'Hauran'],
    ['العاصي', 'Orontes'],
    ['الساحل', 'Sahel'],
    ['الجزيرة', 'Jazira'],
    ['القلمون', 'Qalamoun'],
    ['السلمية', 'Salamiyah'],
    ['إدلب', 'Idlib'],
  ] satisfies [string, string][],
  sizes: [
    ['250 غ', '250 g', 0.3],
    ['500 غ', '500 g', 0.55],
    ['1 كغ', '1 kg', 1],
    ['2 كغ', '2 kg', 1.9],
    ['5 كغ', '5 kg', 4.5],
  ] satisfies [string, string, number][],
};
