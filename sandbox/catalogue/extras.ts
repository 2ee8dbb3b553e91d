/*
 * Defines what a customer can choose on top of a product and bundles it into named sets. The
 * sections of menus.ts refer to a set by its key, and the product route turns a set's variants,
 * options and add-ons into records.
 */
import { type Words, words } from '../server/words.ts';

export type Choice = { id: string; name: Words; priceMinor: number };
/**
 * The number of choices to take lies between min and max. The option groups below ask for exactly
 * one, while the add-on groups start at 0 and can be skipped.
 */
export type ChoiceGroup = { id: string; name: Words; min: number; max: number; choices: Choice[] };
export type Variant = { id: string; name: Words /** Price as a multiple of the product price. */; factor: number };
export type Extras = { variants?: Variant[]; options?: ChoiceGroup[]; addOns?: ChoiceGroup[] };

const sizes: Variant[] = [
  { id: 'small', name: words('صغير', 'Small'), factor: 1 },
  { id: 'medium', name: words('وسط', 'Medium'), factor: 1.4 },
  { id: 'large', name: words('كبير', 'Large'), factor: 1.8 },
];
/**
 * The product price is that of half a kilo. At 50_000 a kilo comes to 95_000, less than twice as
 * much.
 */
const weights: Variant[] = [
  { id: 'half-kilo', name: words('نصف كيلو', 'Half a kilo'), factor: 1 },
  { id: 'kilo', name: words('كيلو', 'One kilo'), factor: 1.9 },
  { id: 'two-kilos', name: words('كيلوان', 'Two kilos'), factor: 3.6 },
];

const spice = group('spice', 'درجة الحدّة', 'Spiciness', 1, 1, [
  ['mild', 'بدون حر', 'Mild', 0],
  ['medium', 'وسط', 'Medium', 0],
  ['hot', 'حار', 'Hot', 0],
]);
const sides = group('sides', 'إضافات', 'Extras', 0, 3, [
  ['fries', 'بطاطا مقلية', 'French fries', 8_000],
  ['hummus', 'حمص', 'Hummus', 7_000],
  ['pickles', 'مخلل', 'Pickles', 2_000],
  ['garlic', 'ثومية', 'Garlic dip', 2_500],
  ['cola', 'كولا', 'Cola', 6_000],
]);
const dough = group('dough', 'العجينة', 'Dough', 1, 1, [
  ['thin', 'رقيقة', 'Thin', 0],
  ['thick', 'سميكة', 'Thick', 3_000],
]);
const toppings = group('toppings', 'طبقة إضافية', 'Toppings', 0, 4, [
  ['cheese', 'جبنة إضافية', 'Extra cheese', 7_000],
  ['olives', 'زيتون', 'Olives', 3_000],
  ['mushrooms', 'فطر', 'Mushrooms', 5_000],
  ['sausage', 'نقانق', 'Sausage', 8_000],
]);
const sugar = group('sugar', 'السكر', 'Sugar', 1, 1, [
  ['none', 'بدون سكر', 'No sugar', 0],
  ['normal', 'عادي', 'Regular', 0],
  ['extra', 'سكر زيادة', 'Extra sweet', 0],
]);
const card = group('card', 'بطاقة', 'Greeting card', 0, 1, [
  ['blank', 'بطاقة فارغة', 'Blank card', 2_000],
  ['written', 'بطاقة مكتوبة بخط اليد', 'Handwritten card', 5_000],
]);
const wrap = group('wrap', 'التغليف', 'Wrapping', 1, 1, [
  ['paper', 'ورق', 'Paper', 0],
  ['box', 'علبة هدية', 'Gift box', 12_000],
]);

/**
 * An annotation with Record would lose the five keys, against which menus.ts checks its sections.
 */
export const extras = {
  meal: { options: [spice], addOns: [sides] },
  pizza: { variants: sizes, options: [dough], addOns: [toppings] },
  drink: { variants: sizes, options: [sugar] },
  byWeight: { variants: weights },
  gift: { options: [wrap], addOns: [card] },
} satisfies Record<string, Extras>;

/**
 * Being a hoisted declaration, it can serve the constants above it.
 */
function group(
  id: string,
  ar: string,
  en: string,
  min: number,
  max: number,
  choices: [id: string, ar: string, en: string, pounds: number][],
): ChoiceGroup {
  // Choice ids carry the id of their group, so the same short name can occur in two groups. Pounds
  // become minor units here: fries at 8_000 give sides-fries with 800_000.
  return {
    id,
    name: words(ar, en),
    min,
    max,
    choices: choices.map(([choice, choiceAr, choiceEn, pounds]) => ({
      id: `${id}-${choice}`,
      name: words(choiceAr, choiceEn),
      priceMinor: pounds * 100,
    })),
  };
}
