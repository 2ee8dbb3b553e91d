/*
 * Holds the quarters of the city with their coordinates, names and streets, and calculates with
 * positions. The entries of `table` also define the type `QuarterId`, and `quarters` is the same
 * object under a wider type, so a new quarter needs only a new entry. `cityQuarters` lists them
 * without Sahnaya, in the sequence of the table.
 */
import { type Words, words } from '../server/words.ts';

export type Point = { lat: number; lng: number };
/**
 * The tuple type demands at least one street, so the first can be read without a check.
 */
type Quarter = Point & { id: string; name: Words; streets: [Words, ...Words[]] };

export const DAMASCUS = { governorateId: 'gov-damascus', placeId: 'place-damascus', name: words('دمشق', 'Damascus') };

/** Largest distance between a store and a delivery address. Sahnaya lies beyond it for most of the city. */
export const DELIVERY_RADIUS_KM = 9;

/**
 * The keys are not the ids inside the entries: the key `babTouma` holds the id `bab-touma`. A
 * `QuarterId` is such a key, while zone ids are built from the inner id.
 */
const table = {
  mezzeh: quarter(
    33.503,
    36.256,
    'المزة',
    'Mezzeh',
    ['أوتوستراد المزة', 'Mezzeh Highway'],
    ['الفيلات الغربية', 'West Villas'],
  ),
  malki: quarter(33.52, 36.28, 'المالكي', 'Malki', ['شارع عبد المنعم رياض', 'Abdul Munim Riad Street']),
  rummaneh: quarter(33.519, 36.287, 'أبو رمانة', 'Abu Rummaneh', ['شارع الجلاء', 'Al-Jalaa Street']),
  shaalan: quarter(
    33.5165,
    36.289,
    'الشعلان',
    'Shaalan',
    ['شارع الحمرا', 'Al-Hamra Street'],
    ['سوق الخضرة', 'Vegetable Market'],
  ),
  baramkeh: quarter(33.5095, 36.2885, 'البرامكة', 'Baramkeh', ['شارع فلسطين', 'Palestine Street']),
  babTouma: quarter(
    33.513,
    36.317,
    'باب توما',
    'Bab Touma',
    ['الشارع المستقيم', 'Straight Street'],
    ['حارة الياسمين', 'Jasmine Lane'],
  ),
  qassaa: quarter(33.519, 36.311, 'القصاع', 'Qassaa', ['شارع برج الروس', 'Burj al-Rous Street']),
  ruknAldin: quarter(33.535, 36.3, 'ركن الدين', 'Rukn al-Din', ['شارع أسد الدين', 'Asad al-Din Street']),
  muhajirin: quarter(33.529, 36.272, 'المهاجرين', 'Muhajirin', ['شارع ناظم باشا', 'Nazem Pasha Street']),
  midan: quarter(33.496, 36.297, 'الميدان', 'Midan', ['الجزماتية', 'Jazmatiyeh'], ['شارع الزاهرة', 'Al-Zahira Street']),
  kafrSousa: quarter(33.496, 36.273, 'كفرسوسة', 'Kafr Sousa', ['شارع المدارس', 'Schools Street']),
  mazraa: quarter(33.525, 36.301, 'المزرعة', 'Mazraa', ['شارع الملك العادل', 'Al-Malik al-Adel Street']),
  tijara: quarter(33.5265, 36.315, 'التجارة', 'Tijara', ['شارع الأربعين', 'Forty Street']),
  sahnaya: quarter(33.424, 36.225, 'صحنايا', 'Sahnaya', ['الشارع العام', 'Main Street']),
};

export type QuarterId = keyof typeof table;
export const quarters: Record<QuarterId, Quarter> = table;
/**
 * Compares the id made from the English name, so another spelling of Sahnaya would bring it into
 * the list. The sequence matters too, as `createDrivers` picks positions by index.
 */
export const cityQuarters = Object.values(table).filter(({ id }) => id !== 'sahnaya');

function quarter(
  lat: number,
  lng: number,
  ar: string,
  en: string,
  ...streets: [[string, string], ...[string, string][]]
): Quarter {
  const [first, ...others] = streets;
  // The id follows from the English name: "Rukn al-Din" becomes `rukn-al-din`. Renaming a quarter
  // therefore changes its id and every `zone-` id derived from it.
  return {
    id: en.toLowerCase().replaceAll(' ', '-'),
    lat,
    lng,
    name: words(ar, en),
    streets: [words(...first), ...others.map((street) => words(...street))],
  };
}

/**
 * A position in the country. People try the app from all over the world, and a driver among them would have no offers:
 * whoever is abroad counts as being in Damascus.
 */
export function inCountry({ lat, lng }: Point): Point {
  // A rough box around the country, with its edges inside. Latitude 48 and longitude 11 lie
  // outside and become the point of Mazraa, 33.525 and 36.301.
  const isAbroad = lat < 32.3 || lat > 37.4 || lng < 35.7 || lng > 42.4;
  return isAbroad ? { lat: table.mazraa.lat, lng: table.mazraa.lng } : { lat, lng };
}

export function distanceKm(from: Point, to: Point): number {
  const kmPerDegree = 111.2;
  // A degree of longitude shrinks with the cosine of the latitude, to about 0.83 of a degree of
  // latitude here. From Mezzeh to Sahnaya the differences are 0.079 north to south and 0.031 ×
  // 0.83 = 0.026 east to west, together 0.083 degrees or about 9.2 km, just beyond the delivery
  // radius. The calculation treats the ground as flat, which suits distances within a city.
  const east = (to.lng - from.lng) * Math.cos((from.lat * Math.PI) / 180);
  return Math.hypot(to.lat - from.lat, east) * kmPerDegree;
}
