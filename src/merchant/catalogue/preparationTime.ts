import type { StoreDetails } from '@/business/stores/merchantStore';
import type { Language } from '@/core/market';

/** What a store can promise its customers, in minutes. */
export const preparationTimes = [
  { min: 5, max: 10 },
  { min: 10, max: 15 },
  { min: 15, max: 20 },
  { min: 20, max: 30 },
  { min: 30, max: 45 },
  { min: 45, max: 60 },
  { min: 60, max: 90 },
] as const;

export type PreparationTime = (typeof preparationTimes)[number];

/** Nothing for a time that was agreed in another way. */
export function preparationTimeOf(store: StoreDetails): PreparationTime | undefined {
  return preparationTimes.find(
    ({ min, max }) => min === store.defaultPrepMinMinutes && max === store.defaultPrepMaxMinutes,
  );
}

export function preparationTimeLabel({ min, max }: PreparationTime, language: Language): string {
  // A range reads from left to right in Arabic, too.
  return language === 'ar' ? `\u2066${min}-${max}\u2069 دقيقة` : `${min}-${max} min`;
}
