/*
 * Holds the shape of a driver's form and the rules read from it: when the area and vehicle pages
 * are complete, which documents are wanted, and how the form becomes the details that are sent.
 * The vehicle steers both the plate and its document through `hasPlate`. The functions only read
 * the form they are given.
 */
import { toLatinDigits } from '@/ui/input/digits';
import type { DriverDetails } from '../applicantSignUp.api';
import { emptyPerson, isFilled, type PersonForm } from '../form/person';

export const vehicles = ['CAR', 'MOTORBIKE', 'VAN', 'BICYCLE', 'SCOOTER'] as const;

export type DriverRegistrationForm = PersonForm & {
  employmentType: DriverDetails['employmentType'];
  countryId: string;
  cityId: string;
  /** "other" when the city's list lacks it: then its name is typed. */
  zoneId: string;
  manualZone: string;
  street: string;
  vehicle: string;
  licenseNumber: string;
  plateNumber: string;
};

export const emptyDriverForm: DriverRegistrationForm = {
  ...emptyPerson,
  employmentType: 'CONTRACTOR',
  countryId: '',
  cityId: '',
  zoneId: '',
  manualZone: '',
  street: '',
  vehicle: 'MOTORBIKE',
  licenseNumber: '',
  plateNumber: '',
};

export const OTHER_ZONE = 'other';

/**
 * One answer for the plate field, for the check of the vehicle page and for the PLATE document, so
 * the three cannot disagree.
 */
export function hasPlate({ vehicle }: DriverRegistrationForm): boolean {
  return ['CAR', 'MOTORBIKE', 'VAN'].includes(vehicle);
}

export function isAreaComplete({ countryId, cityId, zoneId, manualZone, street }: DriverRegistrationForm): boolean {
  // With "other", a name of only spaces does not count, as it is trimmed first. A zone from the
  // list needs no name.
  const isZoneNamed = zoneId !== '' && (zoneId !== OTHER_ZONE || manualZone.trim() !== '');
  return countryId !== '' && cityId !== '' && isZoneNamed && isFilled(street);
}

export function isVehicleComplete(form: DriverRegistrationForm): boolean {
  return isFilled(form.licenseNumber) && (!hasPlate(form) || form.plateNumber.trim() !== '');
}

export function documentsOf(form: DriverRegistrationForm) {
  return hasPlate(form) ? (['LICENSE', 'ID', 'PLATE'] as const) : (['LICENSE', 'ID'] as const);
}

/**
 * License and plate numbers may be typed in other digits, so both are sent in Latin ones.
 */
export function driverDetails(form: DriverRegistrationForm): DriverDetails {
  const { employmentType, countryId, cityId, zoneId, manualZone, street } = form;
  return {
    employmentType,
    address: { countryId, cityId, zoneId, manualZone, street },
    vehicle: {
      vehicle_type: form.vehicle,
      driving_license_number: toLatinDigits(form.licenseNumber),
      vehicle_plate_number: toLatinDigits(form.plateNumber),
    },
  };
}
