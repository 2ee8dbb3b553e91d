import { replaceEqualDeep } from '@tanstack/react-query';
import { asArray, asRecord } from './coercion';

/**
 * The `structuralSharing` of an answer that holds this list. Known records keep their place, and new ones stand below:
 * a server may list what has just changed last, and the next tap would then change another record.
 */
export const keepPlaces = (list: string) => (before: unknown, now: unknown) => {
  const known = asArray(asRecord(before)[list]);
  const places = new Map(known.map((record, place) => [asRecord(record).id, place]));
  const placeOf = (record: unknown) => places.get(asRecord(record).id) ?? known.length;
  const records = asRecord(now)[list];
  // What `select` has picked from the answer comes here, too, and holds no list of this name.
  if (!Array.isArray(records)) return replaceEqualDeep(before, now);
  const inPlace = [...records].sort((one, other) => placeOf(one) - placeOf(other));
  return replaceEqualDeep(before, { ...asRecord(now), [list]: inPlace });
};
