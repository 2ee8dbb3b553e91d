import { z } from 'zod';
import { refusalDetails } from '@/core/apiError';
import { sameText } from '@/core/sameText';
import type { Place, PlaceType } from './places';

/** Where somebody who works here has said to be at home. */
const registeredAddress = z.object({
  cityId: z.string(),
  cityName: z.string(),
  governorateName: z.string(),
  street: z.string(),
  details: z.string(),
  /** The version that a change names. */
  updatedAt: z.iso.datetime(),
});
export type RegisteredAddress = z.infer<typeof registeredAddress>;

export const registeredAddressSchema = z.object({ profile: registeredAddress }).transform(({ profile }) => profile);

export type AddressChanges = Partial<Omit<RegisteredAddress, 'updatedAt'>>;

const SETTLEMENTS: PlaceType[] = ['LOCALITY', 'CITY', 'TOWN', 'VILLAGE', 'HAMLET', 'FARM'];

/** An address lies in a city or a village, not in a whole district. */
export function isSettlement({ type }: Place): boolean {
  return SETTLEMENTS.includes(type);
}

export function isAddressComplete({ cityId, street }: RegisteredAddress): boolean {
  return cityId !== '' && street.trim().length >= 2;
}

/** Blanks at the ends say nothing: the server may leave them out. */
export function isSameAddress(one: RegisteredAddress, other: RegisteredAddress): boolean {
  const texts = ({ cityId, street, details }: RegisteredAddress) => [cityId, street, details];
  return sameText(texts(one), texts(other));
}

export function isZoneAssigned(error: unknown): boolean {
  const { error: reason, code } = refusalDetails(error);
  return [reason, code].includes('ASSIGNED_ZONE_CITY_CHANGE_REQUIRES_REVIEW');
}
