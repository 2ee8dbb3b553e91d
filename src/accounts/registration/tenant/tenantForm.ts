/*
 * Defines the fields of a tenant's sign-up, their empty start, and the translation of the flat
 * form into the nested details that are sent.
 */
import { toLatinDigits } from '@/ui/input/digits';
import type { TenantDetails } from '../applicantSignUp.api';
import { emptyPerson, type PersonForm } from '../form/person';

export type TenantRegistrationForm = PersonForm & {
  companyName: string;
  vatNumber: string;
  website: string;
  /**
   * For the three place ids, an empty string means that nothing is chosen.
   */
  countryId: string;
  regionId: string;
  cityId: string;
  street: string;
  /**
   * These belong to cityId and have to be cleared when it changes.
   */
  zoneIds: string[];
};

export const emptyTenantForm: TenantRegistrationForm = {
  ...emptyPerson,
  companyName: '',
  vatNumber: '',
  website: '',
  countryId: '',
  regionId: '',
  cityId: '',
  street: '',
  zoneIds: [],
};

/**
 * The person's own fields are left out, since they are sent beside these details.
 */
export function tenantDetails(form: TenantRegistrationForm): TenantDetails {
  const { companyName: name, vatNumber, website, countryId, regionId, cityId, street, zoneIds } = form;
  return {
    company: { name, vatNumber: toLatinDigits(vatNumber), website },
    address: { countryId, regionId, cityId, street },
    requestedZoneIds: zoneIds,
  };
}
