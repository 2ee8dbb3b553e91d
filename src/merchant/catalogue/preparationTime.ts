import type { StoreDetails } from '@/business/stores/merchantStore';
import type { Language } from '@/core/market';

/** Preparation times from which a store can choose, in minutes. */
export const preparationTimePresets = [
  { min: 5, max: 10 },
  { min: 10, max: 15 },
  { min: 15, max: 20 },
  { min: 20, max: 30 },
  { min: 30, max: 45 },
  { min: 45, max: 60 },
  { min: 60, max: 90 },
] as const;

export type PreparationTimePreset = (typeof preparationTimePresets)[number];

/** The store's preparation time, or undefined if it is not among the choices. */
export function preparationPresetOf(store: StoreDetails): PreparationTimePreset | undefined {
  return preparationTimePresets.find(
    ({ min, max }) => min === store.defaultPrepMinMinutes && max === store.defaultPrepMaxMinutes,
  );
}

export function getPreparationRangeLabel({ min, max }: PreparationTimePreset, language: Language): string {
  // Isolated as left-to-right, so that Arabic text does not swap the two numbers.
  return language === 'ar' ? `\u2066${min}-${max}\u2069 دقيقة` : `${min}-${max} min`;
}
