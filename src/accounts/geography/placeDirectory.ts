import type { PlaceDirectory } from '@/ui/kits/registration/placeDirectory';
import { usePlaceName } from '@/ui/kits/registration/RegistrationPicker';
import { referencePlacesQuery } from './geography.queries';
import { ReferencePlaceBrowser } from './ReferencePlaceBrowser';

/** For the city and region pickers of the registration forms. */
export const placeDirectory: PlaceDirectory = { Browser: ReferencePlaceBrowser, pageQuery: referencePlacesQuery };

/** The name of a chosen city, which is a place or an entry of the older list of cities. */
export function useRegistrationPlaceName(id: string, fallback = ''): string {
  return usePlaceName(placeDirectory, 'city', id) ?? fallback;
}
