import { initialsText } from '@/ui/locale/locale';
import { normalizeCustomerCategoryKey } from '../categories/vocabulary';
import type { CustomerStore } from '../marketplace';

export function getCustomerStoreSurfaceImage(
  store: Pick<CustomerStore, 'coverImageUrl' | 'imageUrl' | 'logoUrl'>,
): string | undefined {
  return store.coverImageUrl || store.imageUrl || store.logoUrl || undefined;
}

/** Initials to show for a store without a picture. A store without a name gets the initial of the app. */
export function getCustomerStoreInitials(name: string): string {
  const words = name.trim().split(/\s+/);
  const [first = '', second] = words.map((word) => Array.from(word));
  const initials = second ? [first[0], second[0]] : [...first].slice(0, 2);
  return initialsText(initials) || 'N';
}

/**
 * Compares names by French rules in both languages: Latin names come before Arabic ones, and accents and capitals do
 * not matter. One shared collator, because creating one is slow.
 */
const names = new Intl.Collator('fr', { sensitivity: 'base' });

/** Sorts stores that take orders first, then open ones, then by name. */
export function sortCustomerStoresForBrowse<Store extends Pick<CustomerStore, 'name' | 'isOpen' | 'canOrder'>>(
  stores: readonly Store[],
): Store[] {
  return [...stores].sort((one, other) => browseScore(other) - browseScore(one) || names.compare(one.name, other.name));
}

function browseScore({ canOrder, isOpen }: Pick<CustomerStore, 'isOpen' | 'canOrder'>): number {
  return (canOrder === false ? 0 : 2) + (isOpen ? 1 : 0);
}

export function getCustomerVisibleCategoryKeys(stores: readonly Pick<CustomerStore, 'storeCategoryId'>[]): string[] {
  const keys = stores.map(
    ({ storeCategoryId }) => normalizeCustomerCategoryKey(storeCategoryId) ?? storeCategoryId?.trim() ?? '',
  );
  return [...new Set(keys)].filter(Boolean);
}
