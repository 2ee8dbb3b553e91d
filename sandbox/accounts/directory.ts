/*
 * Turns a nested tree of places, written by hand, into one flat list that is searched by id or by
 * name. Governorates stand at the top, and the neighbourhoods of Damascus come from the quarters
 * in places.ts. On loading, entries walks the tree once, builds each id from the type and the
 * English name, and hands the ids of the ancestors down. placeOf and placesNamed then scan the
 * finished list, so they return the same objects that a reader of the list sees.
 */
import type { PlaceType } from '../../src/accounts/geography/places.ts';
import { type Words, words } from '../server/words.ts';
import { cityQuarters } from './places.ts';

/** An entry of the national directory of places. */
export type DirectoryPlace = {
  id: string;
  type: PlaceType;
  name: Words;
  /** Ids of the ancestors, from the governorate down to the direct parent. */
  ancestorIds: string[];
  /** Ids of the same place in the lists of the registration forms. */
  cityId?: string;
  regionId?: string;
};

type Branch = { type: PlaceType; name: Words; within: Branch[] };

/**
 * Takes the type first and gives back a function for places of that type, so the tree below reads
 * as nested calls. A place without a third argument gets an empty list, which entries can walk
 * without a check.
 */
const branch =
  (type: PlaceType) =>
  (ar: string, en: string, within: Branch[] = []) => ({
    type,
    name: words(ar, en),
    within,
  });
const governorate = branch('GOVERNORATE');
const district = branch('DISTRICT');
const city = branch('CITY');
const town = branch('TOWN');
const village = branch('VILLAGE');
const farm = branch('FARM');

/**
 * The declared return type keeps 'NEIGHBORHOOD' a PlaceType. Without it the property would widen
 * to string, and the list would not fit a Branch.
 */
const quarters = cityQuarters.map(({ name }): Branch => ({ type: 'NEIGHBORHOOD', name, within: [] }));

/**
 * Damascus has its city directly below the governorate, without a district, so a type has no fixed
 * depth. Code has to go by type and ancestorIds, not by level.
 */
const country = [
  governorate('دمشق', 'Damascus', [city('دمشق', 'Damascus', quarters)]),
  governorate('ريف دمشق', 'Rif Dimashq', [
    district('دوما', 'Duma', [
      city('دوما', 'Duma'),
      town('حرستا', 'Harasta'),
      town('عربين', 'Arbin'),
      town('زملكا', 'Zamalka'),
    ]),
    district('داريا', 'Darayya', [
      city('داريا', 'Darayya'),
      town('صحنايا', 'Sahnaya', [farm('مزارع الأشرفية', 'Ashrafiyeh Farms')]),
      town('المعضمية', 'Muadamiyat'),
    ]),
    district('التل', 'At-Tall', [city('التل', 'At-Tall'), town('صيدنايا', 'Saidnaya'), village('منين', 'Mnin')]),
    district('الزبداني', 'Az-Zabadani', [
      city('الزبداني', 'Az-Zabadani'),
      town('مضايا', 'Madaya'),
      village('عين الفيجة', 'Ain al-Fijah'),
      village('بلودان', 'Bludan'),
    ]),
    district('يبرود', 'Yabrud', [city('يبرود', 'Yabrud'), town('معلولا', 'Maaloula')]),
    district('قدسيا', 'Qudsaya', [city('قدسيا', 'Qudsaya'), town('الهامة', 'Al-Hamah')]),
    district('قطنا', 'Qatana', [city('قطنا', 'Qatana'), town('جديدة عرطوز', 'Jdeidet Artouz')]),
    district('النبك', 'An-Nabk', [city('النبك', 'An-Nabk'), town('دير عطية', 'Deir Atiyah')]),
    district('القطيفة', 'Al-Qutayfah', [city('القطيفة', 'Al-Qutayfah')]),
    district('الغوطة', 'Al-Ghouta', [
      city('جرمانا', 'Jaramana'),
      town('الكسوة', 'Al-Kiswah'),
      town('ببيلا', 'Babbila'),
    ]),
  ]),
  governorate('حلب', 'Aleppo', [
    district('جبل سمعان', 'Jebel Saman', [city('حلب', 'Aleppo'), town('حريتان', 'Hraytan'), town('الأتارب', 'Atarib')]),
    district('اعزاز', 'Azaz', [city('اعزاز', 'Azaz'), town('تل رفعت', 'Tall Rifaat')]),
    district('منبج', 'Manbij', [city('منبج', 'Manbij')]),
  ]),
  governorate('حمص', 'Homs', [
    district('حمص', 'Homs', [city('حمص', 'Homs'), town('القريتين', 'Al-Qaryatayn'), village('فيروزة', 'Fairouzeh')]),
    district('تدمر', 'Tadmor', [city('تدمر', 'Tadmor')]),
    district('تلكلخ', 'Tall Kalakh', [city('تلكلخ', 'Tall Kalakh'), village('الحصن', 'Al-Husn')]),
  ]),
  governorate('حماة', 'Hama', [
    district('حماة', 'Hama', [city('حماة', 'Hama'), town('صوران', 'Suran')]),
    district('السلمية', 'Salamiyah', [city('السلمية', 'Salamiyah')]),
    district('مصياف', 'Masyaf', [city('مصياف', 'Masyaf'), village('وادي العيون', 'Wadi al-Uyun')]),
  ]),
  governorate('اللاذقية', 'Latakia', [
    district('اللاذقية', 'Latakia', [city('اللاذقية', 'Latakia'), town('كسب', 'Kasab')]),
    district('جبلة', 'Jableh', [city('جبلة', 'Jableh')]),
  ]),
  governorate('طرطوس', 'Tartus', [
    district('طرطوس', 'Tartus', [city('طرطوس', 'Tartus'), village('أرواد', 'Arwad')]),
    district('بانياس', 'Baniyas', [city('بانياس', 'Baniyas')]),
    district('صافيتا', 'Safita', [city('صافيتا', 'Safita'), town('مشتى الحلو', 'Mashta al-Helu')]),
  ]),
  governorate('إدلب', 'Idlib', [
    district('إدلب', 'Idlib', [city('إدلب', 'Idlib'), town('سراقب', 'Saraqib')]),
    district('معرة النعمان', 'Maarat an-Numan', [city('معرة النعمان', 'Maarat an-Numan')]),
  ]),
  governorate('درعا', 'Daraa', [
    district('درعا', 'Daraa', [city('درعا', 'Daraa'), town('بصرى الشام', 'Busra ash-Sham')]),
    district('الصنمين', 'As-Sanamayn', [city('الصنمين', 'As-Sanamayn')]),
  ]),
  governorate('السويداء', 'As-Suwayda', [
    district('السويداء', 'As-Suwayda', [city('السويداء', 'As-Suwayda'), village('قنوات', 'Qanawat')]),
    district('شهبا', 'Shahba', [city('شهبا', 'Shahba')]),
  ]),
  governorate('القنيطرة', 'Quneitra', [district('القنيطرة', 'Quneitra', [city('القنيطرة', 'Quneitra')])]),
  governorate('دير الزور', 'Deir ez-Zor', [
    district('دير الزور', 'Deir ez-Zor', [city('دير الزور', 'Deir ez-Zor')]),
    district('الميادين', 'Al-Mayadin', [city('الميادين', 'Al-Mayadin')]),
  ]),
  governorate('الرقة', 'Ar-Raqqa', [district('الرقة', 'Ar-Raqqa', [city('الرقة', 'Ar-Raqqa')])]),
  governorate('الحسكة', 'Al-Hasakah', [
    district('الحسكة', 'Al-Hasakah', [city('الحسكة', 'Al-Hasakah')]),
    district('القامشلي', 'Al-Qamishli', [city('القامشلي', 'Al-Qamishli'), town('عامودا', 'Amuda')]),
  ]),
];

/**
 * Runs while the module loads. The function declarations below are hoisted and can be called here
 * already, but the constants country and quarters must stay above.
 */
export const directory: DirectoryPlace[] = country.flatMap((top) => entries(top, []));

/** The place with this id, or with this id in the lists of the registration forms. */
export function placeOf(id: string): DirectoryPlace | undefined {
  // Both place-duma and city-duma give the entry of the city, while district-duma gives the
  // district. An unknown id gives undefined.
  return directory.find((place) => place.id === id || place.cityId === id);
}

export function placesNamed(text: string): DirectoryPlace[] {
  const wanted = text.trim().toLowerCase();
  // Compares whole names, not parts of them. ' DUMA ' becomes 'duma' and gives two entries, the
  // district and the city.
  return directory.filter(({ name }) => name.ar === wanted || name.en.toLowerCase() === wanted);
}

function entries({ type, name, within }: Branch, ancestorIds: string[]): DirectoryPlace[] {
  // 'Rif Dimashq' becomes rif-dimashq, so a new English name also means a new id. Cities, towns,
  // villages, farms and neighbourhoods share the prefix place, and two of them with the same
  // English name would get the same id.
  const slug = name.en.toLowerCase().replaceAll(' ', '-');
  const id = `${idPrefix(type)}-${slug}`;
  const place = {
    id,
    type,
    name,
    ancestorIds,
    cityId: type === 'CITY' || type === 'TOWN' ? `city-${slug}` : undefined,
    regionId: type === 'GOVERNORATE' ? `region-${slug}` : undefined,
  };
  // A place comes before everything within it. Each inner place gets a new array, so siblings
  // never share one. For the town Harasta it is ['gov-rif-dimashq', 'district-duma']: the
  // governorate is at the front and the parent at the end.
  return [place, ...within.flatMap((inner) => entries(inner, [...ancestorIds, id]))];
}

/** Sample addresses refer to Damascus as "gov-damascus" and "place-damascus", so these prefixes must stay. */
function idPrefix(type: PlaceType): string {
  if (type === 'GOVERNORATE') return 'gov';
  return type === 'DISTRICT' ? 'district' : 'place';
}
