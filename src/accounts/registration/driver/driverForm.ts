import type { DriverDetails } from '../applicantSignUp.api';
import { emptyPerson, isFilled, type PersonForm } from '../form/person';

export const vehicles = ['CAR', 'MOTORBIKE', 'VAN', 'BICYCLE', 'SCOOTER'] as const;

export type DriverForm = PersonForm & {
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

export const emptyDriverForm: DriverForm = {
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

export function hasPlate({ vehicle }: DriverForm): boolean {
  return ['CAR', 'MOTORBIKE', 'VAN'].includes(vehicle);
}

export function isAreaComplete({ countryId, cityId, zoneId, manualZone, street }: DriverForm): boolean {
  const isZoneNamed = zoneId !== '' && (zoneId !== OTHER_ZONE || manualZone.trim() !== '');
  return countryId !== '' && cityId !== '' && isZoneNamed && isFilled(street);
}

export function isVehicleComplete(form: DriverForm): boolean {
  return isFilled(form.licenseNumber) && (!hasPlate(form) || form.plateNumber.trim() !== '');
}

export function documentsOf(form: DriverForm) {
  return hasPlate(form) ? (['LICENSE', 'ID', 'PLATE'] as const) : (['LICENSE', 'ID'] as const);
}

export function driverDetails(form: DriverForm): DriverDetails {
  const { employmentType, countryId, cityId, zoneId, manualZone, street } = form;
  return {
    employmentType,
    address: { countryId, cityId, zoneId, manualZone, street },
    vehicle: {
      vehicle_type: form.vehicle,
      driving_license_number: form.licenseNumber,
      vehicle_plate_number: form.plateNumber,
    },
  };
}
