import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import type { ApplicantRole } from '../applications/applicantTypes';
import {
  applicationStartSchema,
  applicationSubmittedSchema,
  type StartedApplication,
} from '../applications/applications';

// Whoever applies has no session. The draft's own token stands for it.

const SUBMIT_TIMEOUT_MS = 30_000;

/** Who applies, as every form asks for it. */
export type Person = { firstName: string; lastName: string; email: string; phone: string; password: string };

/** Sent along by every form. The same number with the same person is the same application, however often it is sent. */
export type FormStamp = { locale: Language; clientRequestId: string };

/** A draft that can be filled in. */
export type Draft = StartedApplication & { registrationToken: string };

export type DriverDetails = {
  employmentType: 'EMPLOYED' | 'CONTRACTOR';
  address: { countryId: string; cityId: string; zoneId: string; manualZone: string; street: string };
  vehicle: { vehicle_type: string; driving_license_number: string; vehicle_plate_number: string };
};

const driverPerson = ({ firstName, lastName, ...person }: Person) => ({
  first_name: firstName,
  last_name: lastName,
  ...person,
});

export function startDriverRegistration(
  person: Person,
  { employmentType }: Pick<DriverDetails, 'employmentType'>,
  stamp: FormStamp,
) {
  return http({
    method: 'POST',
    path: '/api/driver/signup/start',
    headers: { 'x-locale': stamp.locale },
    body: { ...driverPerson(person), employmentType, ...stamp },
    answer: applicationStartSchema,
  });
}

export async function submitDriverRegistration(
  { applicationId, registrationToken }: Draft,
  person: Person,
  { employmentType, address, vehicle }: DriverDetails,
  locale: Language,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/driver/signup/submit',
    headers: { 'x-locale': locale },
    timeoutMs: SUBMIT_TIMEOUT_MS,
    body: {
      applicationId,
      registrationToken,
      person: driverPerson(person),
      employmentType,
      address: { ...address, regionId: '', manualCity: '', zipCodes: [] },
      vehicle,
      locale,
    },
    answer: submittedAnswer(applicationId),
  });
}

export type MerchantDetails = {
  business: { codEnabled: boolean; legalName: string; companyPhone: string; storeCategoryId: string; subType: string };
  address: { countryId: string; cityId: string; street: string };
  ownDelivery: unknown;
  /** The first one reviews the store. */
  requestedTenantIds: string[];
};

export function submitMerchantRegistration(
  owner: Person,
  { business, address, ...rest }: MerchantDetails,
  stamp: FormStamp,
) {
  return startWithForm('/api/merchant/signup', stamp, {
    owner,
    business: { ...business, vatNumber: '', website: '' },
    address: { ...address, manualCity: '', zoneId: '', zipCodes: [] },
    ...rest,
  });
}

export type TenantDetails = {
  company: { name: string; vatNumber: string; website: string };
  address: { countryId: string; regionId: string; cityId: string; street: string };
  requestedZoneIds: string[];
};

export function submitTenantRegistration(
  contact: Person,
  { company, address, requestedZoneIds }: TenantDetails,
  stamp: FormStamp,
) {
  return startWithForm('/api/tenant/signup', stamp, {
    contact,
    company,
    address: { ...address, manualCity: '', number: '', zip: '', fullAddress: '' },
    geo: { requestedZoneIds },
  });
}

function startWithForm(path: '/api/merchant/signup' | '/api/tenant/signup', stamp: FormStamp, form: object) {
  return http({
    method: 'POST',
    path,
    headers: { 'x-locale': stamp.locale },
    timeoutMs: SUBMIT_TIMEOUT_MS,
    body: { ...form, ...stamp },
    answer: applicationStartSchema,
  });
}

/** A store's or an operator's form has been sent already; what is left is to say that the documents are complete. */
export async function submitApplicationDraft(
  role: Exclude<ApplicantRole, 'driver'>,
  { applicationId, registrationToken }: Draft,
  locale: Language,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/{role}/signup/submit',
    values: { role },
    headers: { 'x-locale': locale },
    timeoutMs: SUBMIT_TIMEOUT_MS,
    body: { applicationId, registrationToken, locale },
    answer: submittedAnswer(applicationId),
  });
}

const submittedAnswer = (applicationId: string) =>
  applicationSubmittedSchema.extend({ applicationId: sameId(applicationId) });
