/*
 * Works out the logo, cover and street that a store shows. What the store has set itself comes
 * first, then the drawn picture or the first street of its quarter; a store with neither picture
 * has no address for it.
 */
import { quarters } from '../accounts/places.ts';
import { urlOf, type Viewer } from '../server/viewer.ts';
import type { Store } from './stores.ts';

// Logo, cover and street of a store, the same in every answer.

export function logoOf({ id, hasPictures, own }: Store, viewer: Viewer): string | undefined {
  const path = own?.logo ?? (hasPictures ? `/media/logo/${id}.png` : undefined);
  return path && urlOf(path, viewer);
}

export function coverOf({ id, hasPictures, own }: Store, viewer: Viewer): string | undefined {
  const path = own?.cover ?? (hasPictures ? `/media/store/${id}.png` : undefined);
  return path && urlOf(path, viewer);
}

export function streetOf({ quarter, own }: Store, { language }: Viewer): string {
  return (own?.address ?? quarters[quarter].streets[0])[language];
}
