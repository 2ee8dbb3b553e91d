/*
 * Turns the sign-up forms of three roles into draft applications and moves finished drafts on to
 * review. The opening routes check the form, gather the details of the role and call `start`,
 * which finds or opens the account, stores the draft and issues a registration token. The
 * submitting routes pass that token to `findDraft`, and `submit` then requires the documents and
 * withdraws the token. Stores and operators send their whole form at the start, whereas a driver's
 * address and vehicle arrive with the submission. Accounts and applications live in the shared
 * `World`, and code after `refuse` relies on it not returning.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { type ApplicantRole, applicantTypes } from '../../src/accounts/applications/applicantTypes.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import type { World } from '../server/world.ts';
import { type Account, PASSWORD } from './accounts.ts';
import { type Application, applicationOf, currentDocument, type Details, newDraft, summaryOf } from './applications.ts';
import { placeOf } from './directory.ts';
import { cityQuarters } from './places.ts';
import { tenantsServing } from './tenant.ts';

const text = z.string();
/**
 * Trimming comes before the length check, so " a " counts as one character and fails.
 */
const name = text.trim().min(2);
/**
 * `clientRequestId` becomes part of the account id, which is how `start` recognises the same form
 * when it is sent again.
 */
const common = { locale: z.enum(['ar', 'en']), clientRequestId: z.guid() };
const credentials = { email: z.email(), phone: text.trim().min(6), password: text.min(12).max(128) };
const employmentType = z.enum(['EMPLOYED', 'CONTRACTOR']);

/**
 * Drivers send their names in snake case, so the start route renames them to fit `Person`. Strict
 * objects refuse unknown keys.
 */
const driverPerson = z.strictObject({ ...credentials, first_name: name, last_name: text });
const driverStart = driverPerson.extend({ ...common, employmentType });
const driverSubmission = z.strictObject({
  applicationId: text,
  registrationToken: text,
  locale: common.locale,
  employmentType,
  person: driverPerson,
  address: z.strictObject({
    countryId: text,
    regionId: text,
    cityId: text.min(1),
    zoneId: text.min(1),
    manualCity: text,
    manualZone: text,
    street: name,
    zipCodes: z.array(text),
  }),
  vehicle: z.strictObject({
    vehicle_type: z.enum(['CAR', 'MOTORBIKE', 'VAN', 'BICYCLE', 'SCOOTER']),
    driving_license_number: name,
    vehicle_plate_number: text,
  }),
});

const owner = z.strictObject({ ...credentials, firstName: name, lastName: text });
/**
 * At least one operator must be requested, which is why the route can take `tenantIds[0]` as the
 * operator of the application.
 */
const merchantForm = z.strictObject({
  ...common,
  owner,
  business: z.strictObject({
    codEnabled: z.boolean(),
    legalName: name,
    vatNumber: text,
    companyPhone: text.trim().min(6),
    website: text,
    storeCategoryId: text.min(1),
    subType: text,
  }),
  address: z.strictObject({
    countryId: text.min(1),
    cityId: text.min(1),
    manualCity: text,
    zoneId: text,
    street: name,
    zipCodes: z.array(text),
  }),
  ownDelivery: z.strictObject({
    hasOwnDrivers: z.boolean(),
    driverDeliverySettlementMode: z.enum(['DIRECT_TO_DRIVER', 'MERCHANT_MANAGED']).optional(),
    drivers: z
      .array(z.strictObject({ name, email: z.email().toLowerCase(), phone: text }))
      .max(50)
      .optional(),
  }),
  requestedTenantIds: z.array(text).min(1).max(20),
});
const tenantForm = z.strictObject({
  ...common,
  contact: owner,
  company: z.strictObject({ name, vatNumber: text, website: text }),
  address: z.strictObject({
    countryId: text.min(1),
    regionId: text,
    cityId: text.min(1),
    manualCity: text,
    street: name,
    number: text,
    zip: text,
    fullAddress: text,
  }),
  geo: z.strictObject({ requestedZoneIds: z.array(text) }),
});
const submission = z.strictObject({ applicationId: text, registrationToken: text, locale: common.locale });

/** Registration of drivers, stores and operators: a draft, then its documents, then the submission for review. */
export const applicantSignUp = new Hono<SandboxEnv>()
  .post('/api/driver/signup/start', async (c) => {
    const {
      first_name: firstName,
      last_name: lastName,
      employmentType: wanted,
      ...body
    } = await readBody(c, driverStart);
    const person = { ...body, firstName, lastName };
    // City and street are not known yet; the submission overwrites both.
    const details = { requestedEmploymentType: wanted, cityId: '', street: '' };
    return c.json(start(c, 'driver', person, details));
  })
  .post('/api/driver/signup/submit', async (c) => {
    const { person, employmentType: wanted, address, vehicle, ...draft } = await readBody(c, driverSubmission);
    const application = findDraft(c, draft);
    const { world } = c.var;
    // An invitation wins over the city: the driver goes to the inviting store's operator even if
    // that one is not among those serving the address. Otherwise the first operator serving the
    // city is taken. The email comes from the draft, not from the submitted form.
    const tenantId = invitingOperator(world, application.details.email) ?? tenantsServing(address.cityId, world)[0]?.id;
    if (!tenantId) return refuse(422, 'Nobody delivers there.', 'NO_SERVICE_AREA');
    // The form's zone ids carry a prefix: `zone-x` stands for the quarter with the id `x`. Without
    // a match, the zone typed by hand is kept.
    const zone = cityQuarters.find(({ id }) => `zone-${id}` === address.zoneId);
    application.tenantId = tenantId;
    // This writes into the draft before `submit` checks the documents. If one is missing, the new
    // details stay and the application remains a draft that can be submitted again.
    Object.assign(application.details, vehicle, {
      applicantName: fullName({ firstName: person.first_name, lastName: person.last_name }),
      phone: person.phone,
      requestedEmploymentType: wanted,
      cityId: address.cityId,
      street: address.street,
      zoneName: zone?.name.ar ?? address.manualZone,
    });
    return c.json(submit(world, application));
  })

  .post('/api/merchant/signup', async (c) => {
    const body = await readBody(c, merchantForm);
    const { business, address, requestedTenantIds: tenantIds } = body;
    const served = tenantsServing(address.cityId, c.var.world).map(({ id }) => id);
    // One unsuitable operator refuses the whole form: with a and b serving the city, a request for
    // a and c ends in 422.
    if (tenantIds.some((id) => !served.includes(id))) refuse(422, 'Nobody delivers there.', 'NO_SERVICE_AREA');
    const details = {
      cityId: address.cityId,
      street: address.street,
      businessName: business.legalName,
      tenantIds,
      vatNumber: business.vatNumber,
      storeCategoryId: business.storeCategoryId,
      codEnabled: business.codEnabled,
      ownDrivers: body.ownDelivery.drivers,
      driverSettlement: body.ownDelivery.driverDeliverySettlementMode,
      ownerFirstName: body.owner.firstName,
      ownerLastName: body.owner.lastName,
    };
    // Spreading the owner over the body lifts the name and credentials to the top level, where
    // `start` expects them.
    return c.json(start(c, 'merchant', { ...body, ...body.owner }, details, tenantIds[0]));
  })
  .post('/api/tenant/signup', async (c) => {
    const body = await readBody(c, tenantForm);
    const { company, address } = body;
    // The city only has to exist. Whether an operator already serves it does not matter here, and
    // the application keeps a null `tenantId`.
    if (!placeOf(address.cityId)) refuse(422, 'There is no such city.', 'UNKNOWN_CITY');
    const details = {
      cityId: address.cityId,
      street: address.street,
      businessName: company.name,
      vatNumber: company.vatNumber,
    };
    return c.json(start(c, 'tenant', { ...body, ...body.contact }, details));
  })
  .post('/api/merchant/signup/submit', async (c) => {
    return c.json(submit(c.var.world, findDraft(c, await readBody(c, submission))));
  })
  .post('/api/tenant/signup/submit', async (c) => {
    return c.json(submit(c.var.world, findDraft(c, await readBody(c, submission))));
  });

type Person = z.infer<typeof owner> & Pick<z.infer<typeof driverStart>, 'locale' | 'clientRequestId'>;

const serverRoles = { driver: 'DRIVER', merchant: 'MERCHANT', tenant: 'TENANT_ADMIN' } as const;

/**
 * The last name may be empty, so trimming turns "Rima " into "Rima".
 */
const fullName = ({ firstName, lastName }: Pick<Person, 'firstName' | 'lastName'>) => `${firstName} ${lastName}`.trim();

/**
 * Creates the draft of an application or continues an earlier one: that of the same email and password, or that of the
 * same form when its email has been corrected.
 */
function start(
  c: Context<SandboxEnv>,
  role: ApplicantRole,
  person: Person,
  given: Omit<Details, 'applicantName' | 'email' | 'phone'>,
  tenantId: string | null = null,
) {
  const { world } = c.var;
  const type = applicantTypes[role];
  const email = person.email.toLowerCase();
  const sameForm = world.accounts.find(({ id }) => id === accountIdOf(role, person));
  // The email takes precedence over the form. If they lead to two different accounts, the one with
  // the email is used and the password has to match.
  const known = world.accounts.find((account) => account.email === email) ?? sameForm;
  const earlier = known && applicationOf(world, known.id);
  // The same form counts as proof without a password, so that a corrected email or password can be
  // sent. An account found by email alone needs its own password, or `PASSWORD` if it has none.
  const isProven = known === sameForm || (known?.password ?? PASSWORD) === person.password;
  // A draft can be continued only in the same role: a driver's email and password do not open a
  // store's application.
  const isOwn = known?.isApplicant && isProven && earlier?.type === type;
  // A rejected application is not continued by signing up again; the reapply route creates its new
  // draft.
  if (known && (!isOwn || earlier?.status === 'REJECTED')) {
    refuse(422, 'This address has an account.', 'ACCOUNT_ALREADY_EXISTS');
  }
  // A submitted application is reported as it is, without a new token and without taking over
  // anything from the form.
  if (earlier?.status === 'PENDING')
    return { success: true, applicationId: earlier.id, status: 'PENDING', resumed: true };

  const account = known ?? openAccount(world, role, { ...person, email });
  const details = { applicantName: fullName(person), email, phone: person.phone, ...given };
  const application = earlier ?? newDraft(account, type, details, world.clock.text());
  // `newDraft` leaves adding to the list to its caller, while `openAccount` adds the account
  // itself.
  if (!earlier) world.applications.push(application);
  // Each continuation issues a new token, so one handed out earlier stops working. Details from
  // the new form replace those of the same name, and the others remain.
  Object.assign(application, { tenantId, token: crypto.randomUUID(), details: { ...application.details, ...details } });
  Object.assign(account, { name: details.applicantName, email, phone: person.phone, password: person.password });
  return {
    success: true,
    applicationId: application.id,
    status: 'DRAFT',
    resumed: earlier !== undefined,
    registrationToken: application.token,
    uploadedTypes: application.documents
      .filter(({ status }) => status === 'READY')
      .map(({ type: uploaded }) => uploaded),
  };
}

/** The operator of the store that has invited a driver. */
function invitingOperator({ memberships, stores }: World, email: string): string | undefined {
  // Emails are compared exactly. The one passed in was put into lower case by `start`.
  const invitation = memberships.find((one) => one.email === email && one.status === 'INVITED');
  return stores.find(({ id }) => id === invitation?.storeId)?.tenantId;
}

/**
 * The same role and request id give the same account id, so a resent form finds its account. The
 * role in front keeps equal request ids of different roles apart.
 */
const accountIdOf = (role: ApplicantRole, { clientRequestId }: Person) => `${role}-${clientRequestId}`;

/**
 * The new account is inactive and marked as an applicant, a mark that both `start` and the
 * applicant routes require before they use its application.
 */
function openAccount({ accounts }: World, role: ApplicantRole, person: Person): Account {
  const { email, phone, password, locale } = person;
  const account: Account = {
    id: accountIdOf(role, person),
    role: serverRoles[role],
    name: fullName(person),
    email,
    phone,
    password,
    locale,
    isActive: false,
    approvalStatus: 'PENDING',
    isApplicant: true,
  };
  accounts.push(account);
  return account;
}

function findDraft(
  c: Context<SandboxEnv>,
  { applicationId, registrationToken }: z.infer<typeof submission>,
): Application {
  const application = c.var.world.applications.find(({ id }) => id === applicationId);
  if (!application) return refuse(404, 'There is no such application.');
  // The status is checked before the token. A second submission therefore gets 409, although its
  // token has been withdrawn and would no longer match.
  if (application.status !== 'DRAFT') refuse(409, 'The application has been submitted.', 'APPLICATION_NOT_A_DRAFT');
  return application.token === registrationToken ? application : refuse(403, 'This is the draft of somebody else.');
}

function submit({ clock }: World, application: Application) {
  const { requiredTypes } = summaryOf(application);
  // Nothing has changed up to here, so a refusal leaves the draft and its token usable for the
  // missing uploads.
  if (requiredTypes.some((type) => !currentDocument(application, type))) {
    refuse(422, 'A document is missing.', 'DOCUMENTS_REQUIRED');
  }
  const at = clock.text();
  // Clearing the token ends uploads and submissions by token. The history step below gets the same
  // time as `updatedAt`.
  Object.assign(application, { status: 'PENDING', token: null, updatedAt: at, awakeSince: clock.now() });
  application.history.push({ status: 'SUBMITTED', at });
  return { success: true, applicationId: application.id, status: 'PENDING' };
}
