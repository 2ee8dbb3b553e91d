/*
 * Turns a vehicle code into its Arabic or English name, or into the caller's fallback if the code
 * is not listed.
 */
import type { Language } from '@/core/market';

/**
 * Keys are of type unknown so that any value can be looked up; null simply misses.
 */
const vehicles = new Map<unknown, Record<Language, string>>([
  ['CAR', { ar: 'سيارة', en: 'Car' }],
  ['MOTORBIKE', { ar: 'دراجة نارية', en: 'Motorbike' }],
  ['VAN', { ar: 'شاحنة صغيرة', en: 'Van' }],
  ['BICYCLE', { ar: 'دراجة هوائية', en: 'Bicycle' }],
  ['BIKE', { ar: 'دراجة هوائية', en: 'Bike' }],
  ['SCOOTER', { ar: 'سكوتر', en: 'Scooter' }],
]);

/** Name of a driver's vehicle for a code of the server. */
export function vehicleLabel(vehicle: unknown, language: Language, fallback: string): string {
  return vehicles.get(vehicle)?.[language] ?? fallback;
}
