import { type Words, words } from '../server/words.ts';
import type { extras } from './extras.ts';

export type Item = [ar: string, en: string, pounds: number];
export type Section = { name: Words; extras?: keyof typeof extras; items: Item[] };
export type Menu = {
  /** The category under which customers find the store. */
  category: string;
  description: Words;
  prepMinutes: [number, number];
  sections: Section[];
};

/** What each kind of store sells. Every store of a kind has its own prices and its own choice of these. */
export const menus = {
  grill: {
    category: 'restaurants',
    description: words('مشاوٍ على الفحم وصحون شامية', 'Charcoal grills and Damascene plates'),
    prepMinutes: [25, 40],
    sections: [
      section('مشاوي', 'Grills', 'meal', [
        ['كباب حلبي', 'Aleppo kebab', 65_000],
        ['شيش طاووق', 'Shish taouk', 55_000],
        ['شقف لحم', 'Beef skewers', 72_000],
        ['كباب خشخاش', 'Kebab with spiced tomato', 68_000],
        ['فروج مشوي كامل', 'Whole grilled chicken', 95_000],
        [
          'مشاوي مشكلة لأربعة أشخاص مع الخبز المحمص والمقبلات',
          'Mixed grill for four with toasted bread and starters',
          290_000,
        ],
      ]),
      section('مقبلات', 'Starters', undefined, [
        ['حمص باللحمة', 'Hummus with minced meat', 32_000],
        ['متبل باذنجان', 'Smoked aubergine dip', 18_000],
        ['كبة مقلية', 'Fried kibbeh', 24_000],
        ['فتوش', 'Fattoush salad', 16_000],
        ['تبولة', 'Tabbouleh', 17_000],
      ]),
      section('صحون اليوم', 'Dishes of the day', undefined, [
        ['شاكرية', 'Lamb in yoghurt with rice', 58_000],
        ['ملوخية بالدجاج', 'Molokhia with chicken', 46_000],
        ['رز بالبازلاء', 'Rice with peas and meat', 42_000],
      ]),
    ],
  },
  wraps: {
    category: 'restaurants',
    description: words('شاورما وفلافل وسندويش ساخن', 'Shawarma, falafel and hot sandwiches'),
    prepMinutes: [10, 20],
    sections: [
      section('شاورما', 'Shawarma', 'meal', [
        ['سندويشة شاورما دجاج', 'Chicken shawarma wrap', 22_000],
        ['شاورما عربي', 'Sliced shawarma plate', 45_000],
        ['شاورما لحمة', 'Beef shawarma wrap', 30_000],
        ['صاج شاورما بالجبنة', 'Saj shawarma with cheese', 28_000],
      ]),
      section('فلافل وفول', 'Falafel and beans', 'meal', [
        ['سندويشة فلافل', 'Falafel wrap', 9_000],
        ['دزينة فلافل', 'A dozen falafel', 12_000],
        ['فول بالزيت', 'Fava beans in oil', 15_000],
        ['فتة بالسمنة', 'Fatteh with butter', 22_000],
      ]),
      section('مشروبات', 'Drinks', undefined, [
        ['عيران', 'Ayran', 5_000],
        ['عصير جلاب', 'Jallab', 8_000],
        ['مياه معدنية', 'Mineral water', 3_000],
      ]),
    ],
  },
  pizza: {
    category: 'restaurants',
    description: words('بيتزا من فرن الحطب ومعجنات', 'Wood-fired pizza and pasta'),
    prepMinutes: [20, 30],
    sections: [
      section('بيتزا', 'Pizza', 'pizza', [
        ['بيتزا مارغريتا', 'Pizza Margherita', 38_000],
        ['بيتزا خضار', 'Vegetable pizza', 42_000],
        ['بيتزا سجق', 'Sujuk pizza', 52_000],
        ['بيتزا أربع أجبان', 'Four cheese pizza', 56_000],
        ['بيتزا دجاج باربكيو', 'Barbecue chicken pizza', 54_000],
      ]),
      section('باستا', 'Pasta', undefined, [
        ['فيتوتشيني بالدجاج', 'Chicken fettuccine', 48_000],
        ['معكرونة بولونيز', 'Spaghetti bolognese', 44_000],
        ['لازانيا', 'Lasagne', 52_000],
      ]),
      section('سلطات', 'Salads', undefined, [
        ['سلطة سيزر', 'Caesar salad', 34_000],
        ['سلطة جرجير', 'Rocket salad', 20_000],
      ]),
    ],
  },
  bakery: {
    category: 'bakery',
    description: words('خبز ومعجنات طازجة من الصباح الباكر', 'Bread and pastries, fresh from early morning'),
    prepMinutes: [10, 20],
    sections: [
      section('خبز', 'Bread', undefined, [
        ['ربطة خبز سياحي', 'Pack of flatbread', 8_000],
        ['خبز تنور', 'Tannour bread', 3_000],
        ['صمون', 'Long rolls', 7_000],
        ['كعك بالسمسم', 'Sesame rings', 6_000],
      ]),
      section('معجنات', 'Pastries', undefined, [
        ['منقوشة زعتر', 'Thyme flatbread', 6_000],
        ['فطيرة جبنة', 'Cheese pie', 9_000],
        ['فطيرة سبانخ', 'Spinach pie', 8_000],
        ['صفيحة شامية', 'Damascene meat pies', 12_000],
        ['محمرة بالجبنة', 'Red pepper and cheese pie', 10_000],
        ['كرواسان بالزعتر', 'Thyme croissant', 11_000],
      ]),
    ],
  },
  sweets: {
    category: 'bakery',
    description: words('حلويات شامية بالسمن العربي', 'Damascene sweets made with ghee'),
    prepMinutes: [10, 15],
    sections: [
      section('حلويات شرقية', 'Oriental sweets', 'byWeight', [
        ['بقلاوة بالفستق الحلبي', 'Pistachio baklava', 95_000],
        ['معمول بالجوز', 'Walnut maamoul', 70_000],
        ['برازق', 'Sesame and pistachio biscuits', 55_000],
        ['غريبة', 'Butter biscuits', 50_000],
        ['نمورة', 'Semolina cake', 38_000],
        ['مشكل فاخر بالفستق', 'Fine selection with pistachio', 120_000],
      ]),
      section('حلويات بالقشطة', 'Cream sweets', undefined, [
        ['كنافة نابلسية', 'Nabulsi kunafa', 24_000],
        ['حلاوة الجبن', 'Sweet cheese rolls', 22_000],
        ['وربات بالقشطة', 'Cream pastries', 20_000],
        ['بوظة عربية بالفستق', 'Arabic ice cream with pistachio', 18_000],
      ]),
    ],
  },
  coffee: {
    category: 'coffee',
    description: words('قهوة محمصة يوميًا ومشروبات ساخنة وباردة', 'Coffee roasted daily, hot and cold drinks'),
    prepMinutes: [5, 12],
    sections: [
      section('مشروبات ساخنة', 'Hot drinks', 'drink', [
        ['قهوة تركية', 'Turkish coffee', 9_000],
        ['كابتشينو', 'Cappuccino', 18_000],
        ['لاتيه', 'Caffè latte', 19_000],
        ['شاي أخضر بالنعناع', 'Green tea with mint', 8_000],
        ['زهورات شامية', 'Damascene herbal tea', 9_000],
      ]),
      section('مشروبات باردة', 'Cold drinks', 'drink', [
        ['قهوة باردة', 'Iced coffee', 20_000],
        ['ليمون بالنعناع', 'Mint lemonade', 15_000],
        ['موهيتو رمان', 'Pomegranate mojito', 18_000],
      ]),
      section('بن للمنزل', 'Coffee for home', 'byWeight', [
        ['بن بالهيل', 'Coffee with cardamom', 85_000],
        ['بن سادة محمص وسط', 'Plain medium roast', 75_000],
      ]),
    ],
  },
  grocery: {
    category: 'grocery',
    description: words('خضار وفواكه ومؤونة البيت', 'Vegetables, fruit and the weekly shopping'),
    prepMinutes: [15, 30],
    sections: [
      section('خضار وفواكه', 'Vegetables and fruit', 'byWeight', [
        ['بندورة بلدية', 'Local tomatoes', 6_000],
        ['خيار', 'Cucumbers', 5_500],
        ['بطاطا', 'Potatoes', 4_500],
        ['تفاح زبداني', 'Zabadani apples', 9_000],
        ['موز', 'Bananas', 14_000],
      ]),
      section('مؤونة', 'Pantry', undefined, [
        ['زيت زيتون لتر', 'Olive oil, 1 litre', 85_000],
        ['رز مصري كيلو', 'Short grain rice, 1 kg', 16_000],
        ['برغل خشن', 'Coarse bulgur', 12_000],
        ['زعتر حلبي', 'Aleppo thyme mix', 35_000],
        ['دبس رمان', 'Pomegranate molasses', 28_000],
      ]),
      section('ألبان وأجبان', 'Dairy', undefined, [
        ['لبنة بلدية', 'Strained yoghurt', 24_000],
        ['جبنة عكاوي', 'Akkawi cheese', 42_000],
        ['حليب طازج لتر', 'Fresh milk, 1 litre', 11_000],
        ['بيض، صحن', 'Eggs, tray of 30', 48_000],
      ]),
    ],
  },
  pharmacy: {
    category: 'pharmacy',
    description: words('أدوية دون وصفة وعناية صحية', 'Over-the-counter medicine and health care'),
    prepMinutes: [5, 15],
    sections: [
      section('أدوية دون وصفة', 'Without prescription', undefined, [
        ['مسكن ألم، عشرون حبة', 'Painkiller, 20 tablets', 9_000],
        ['شراب سعال بالعسل', 'Honey cough syrup', 21_000],
        ['فيتامين سي فوار', 'Effervescent vitamin C', 26_000],
        ['مرهم للحروق', 'Burn ointment', 18_000],
      ]),
      section('عناية', 'Care', undefined, [
        ['معقم يدين', 'Hand sanitiser', 12_000],
        ['كمامات، علبة', 'Face masks, box', 15_000],
        ['ميزان حرارة رقمي', 'Digital thermometer', 65_000],
        ['حفاضات أطفال، عبوة كبيرة', 'Nappies, large pack', 98_000],
        ['واقي شمس', 'Sun cream', 88_000],
      ]),
    ],
  },
  beauty: {
    category: 'beauty',
    description: words('صابون غار وزيوت وعناية بالبشرة', 'Laurel soap, oils and skin care'),
    prepMinutes: [10, 20],
    sections: [
      section('عناية بالبشرة', 'Skin care', 'gift', [
        ['صابون غار حلبي', 'Aleppo laurel soap', 15_000],
        ['ماء ورد شامي', 'Damask rose water', 22_000],
        ['كريم مرطب', 'Moisturising cream', 54_000],
        ['ماسك طين', 'Clay mask', 38_000],
      ]),
      section('عطور', 'Perfume', 'gift', [
        ['عطر ياسمين', 'Jasmine perfume', 145_000],
        ['بخور عود', 'Oud incense', 90_000],
      ]),
    ],
  },
  flowers: {
    category: 'flowers',
    description: words('باقات ونباتات وهدايا', 'Bouquets, plants and gifts'),
    prepMinutes: [20, 35],
    sections: [
      section('باقات', 'Bouquets', 'gift', [
        ['باقة جوري أحمر', 'Red rose bouquet', 120_000],
        ['باقة ياسمين وزنبق', 'Jasmine and lily bouquet', 95_000],
        ['باقة عباد الشمس', 'Sunflower bouquet', 80_000],
        ['سلة ورد كبيرة', 'Large flower basket', 240_000],
      ]),
      section('نباتات', 'Plants', undefined, [
        ['شتلة ياسمين', 'Jasmine plant', 45_000],
        ['صبار صغير', 'Small cactus', 22_000],
        ['حبق بأصيص', 'Potted basil', 15_000],
      ]),
    ],
  },
  books: {
    category: 'books',
    description: words('كتب وقرطاسية وألعاب ذهنية', 'Books, stationery and puzzles'),
    prepMinutes: [10, 20],
    sections: [
      section('كتب', 'Books', undefined, [
        ['رواية مترجمة', 'Translated novel', 48_000],
        ['ديوان شعر', 'Poetry collection', 36_000],
        ['كتاب طبخ شامي', 'Damascene cookbook', 75_000],
        ['قصص أطفال مصورة', 'Illustrated stories', 28_000],
      ]),
      section('قرطاسية', 'Stationery', undefined, [
        ['دفتر مئة ورقة', 'Notebook, 100 sheets', 9_000],
        ['أقلام ملونة', 'Colouring pencils', 22_000],
        ['حقيبة مدرسية', 'School bag', 130_000],
      ]),
    ],
  },
  electronics: {
    category: 'electronics',
    description: words('إكسسوارات هواتف وأجهزة صغيرة', 'Phone accessories and small devices'),
    prepMinutes: [10, 20],
    sections: [
      section('هواتف', 'Phones', undefined, [
        ['شاحن سريع', 'Fast charger', 95_000],
        ['سماعات لاسلكية', 'Wireless earphones', 260_000],
        ['كابل شحن', 'Charging cable', 25_000],
        ['بطارية متنقلة', 'Power bank', 310_000],
      ]),
      section('منزل', 'For the home', undefined, [
        ['ليد شحن للطوارئ', 'Rechargeable emergency lamp', 140_000],
        ['راوتر إنترنت', 'Internet router', 480_000],
      ]),
    ],
  },
  toys: {
    category: 'toys',
    description: words('ألعاب للصغار والكبار', 'Toys for young and old'),
    prepMinutes: [10, 20],
    sections: [
      section('ألعاب', 'Toys', 'gift', [
        ['مكعبات خشبية', 'Wooden blocks', 65_000],
        ['دمية قماش', 'Rag doll', 48_000],
        ['سيارة تحكم عن بعد', 'Remote-controlled car', 190_000],
        ['طاولة زهر', 'Backgammon set', 150_000],
      ]),
    ],
  },
  pets: {
    category: 'pets',
    description: words('طعام ومستلزمات الحيوانات الأليفة', 'Food and supplies for pets'),
    prepMinutes: [10, 20],
    sections: [
      section('طعام', 'Food', 'byWeight', [
        ['طعام قطط جاف', 'Dry cat food', 42_000],
        ['طعام كلاب جاف', 'Dry dog food', 46_000],
        ['بذور كناري', 'Canary seed', 14_000],
      ]),
      section('مستلزمات', 'Supplies', undefined, [
        ['رمل قطط', 'Cat litter', 38_000],
        ['طوق مع جرس', 'Collar with a bell', 16_000],
      ]),
    ],
  },
  fashion: {
    category: 'fashion',
    description: words('ألبسة قطنية وأقمشة دمشقية', 'Cotton clothes and damask fabrics'),
    prepMinutes: [15, 25],
    sections: [
      section('ألبسة', 'Clothes', 'gift', [
        ['قميص قطن', 'Cotton shirt', 165_000],
        ['شال بروكار', 'Brocade shawl', 280_000],
        ['عباءة مطرزة', 'Embroidered abaya', 520_000],
        ['جوارب صوف', 'Wool socks', 22_000],
      ]),
    ],
  },
  home: {
    category: 'home',
    description: words('أدوات مطبخ ولوازم البيت', 'Kitchenware and things for the home'),
    prepMinutes: [15, 25],
    sections: [
      section('مطبخ', 'Kitchen', undefined, [
        ['ركوة قهوة نحاسية', 'Copper coffee pot', 110_000],
        ['طقم فناجين', 'Set of coffee cups', 135_000],
        ['مقلاة غير لاصقة', 'Non-stick pan', 175_000],
      ]),
      section('البيت', 'Around the home', undefined, [
        ['غطاء طاولة مطرز', 'Embroidered tablecloth', 240_000],
        ['منشفة قطن', 'Cotton towel', 58_000],
      ]),
    ],
  },
} satisfies Record<string, Menu>;

export type StoreKind = keyof typeof menus;

function section(ar: string, en: string, extra: Section['extras'], items: Item[]): Section {
  return { name: words(ar, en), extras: extra, items };
}

/** The wares of the one store that is as large as they come: every combination is a product, a thousand in all. */
export const wholesale = {
  items: [
    ['رز', 'Rice', 16_000],
    ['سكر', 'Sugar', 11_000],
    ['طحين', 'Flour', 9_000],
    ['عدس أحمر', 'Red lentils', 17_000],
    ['حمص حب', 'Chickpeas', 19_000],
    ['فاصولياء', 'White beans', 24_000],
    ['شاي', 'Tea', 38_000],
    ['معكرونة', 'Pasta', 10_000],
    ['زيت نباتي', 'Vegetable oil', 29_000],
    ['سمنة', 'Ghee', 62_000],
    ['رب بندورة', 'Tomato paste', 14_000],
    ['مربى مشمش', 'Apricot jam', 26_000],
    ['حلاوة طحينية', 'Halva', 31_000],
    ['طحينة', 'Tahini', 34_000],
    ['زيتون أخضر', 'Green olives', 27_000],
    ['مخلل خيار', 'Pickled cucumbers', 15_000],
    ['تمر', 'Dates', 33_000],
    ['جوز', 'Walnuts', 96_000],
    ['فستق حلبي', 'Pistachios', 210_000],
    ['مسحوق غسيل', 'Washing powder', 41_000],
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
