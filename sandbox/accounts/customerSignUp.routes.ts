/*
 * Registers customers and tells beforehand whether an address is served. Both routes share
 * requireService, so the preview refuses the same places as the registration itself. A successful
 * registration adds an account and a first address to the world together, and the address is
 * assigned to a quarter by its district or else by its position. Repeating a request with the same
 * email and clientRequestId returns the existing account without adding anything.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { type Address, address } from '../checkout/addresses.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import type { World } from '../server/world.ts';
import type { Account } from './accounts.ts';
import { isCalled } from './areas.ts';
import { cityQuarters, DAMASCUS, DELIVERY_RADIUS_KM, distanceKm } from './places.ts';
import { TENANT } from './tenant.ts';

const text = z.string();
const locale = z.enum(['ar', 'en']);
const addressFields = z.strictObject({
  countryCode: text.length(2),
  countryName: text,
  regionName: text,
  cityName: text.min(2),
  district: text,
  street: text.min(2),
  houseNumber: text,
  zipCode: text,
  extraDetails: text,
  lat: z.number().optional(),
  lng: z.number().optional(),
  locale,
});
/**
 * Extending keeps the strictness of the address fields, so unknown keys are refused here as well.
 */
const signUp = addressFields.extend({
  name: text.trim().min(2),
  email: z.email(),
  phone: text,
  countryId: text,
  password: text.min(8),
  confirmPassword: text,
  locationAccuracy: z.number().optional(),
  locationTimestamp: z.iso.datetime().optional(),
  locationSource: z.enum(['gps', 'gps_edited', 'manual']),
  privacyVersion: z.literal('1.0'),
  termsVersion: z.literal('1.0'),
  legalAcceptedAt: z.iso.datetime(),
  clientRequestId: z.guid(),
  deviceId: z.guid(),
});
type AddressFields = z.infer<typeof addressFields>;

/** Registration of customers. The account is active at once, without a review. */
export const customerSignUp = new Hono<SandboxEnv>()
  .post('/api/auth/customer/signup/preview', async (c) => {
    requireService(await readBody(c, addressFields));
    return c.json({ success: true });
  })
  .post('/api/auth/customer/signup', async (c) => {
    const { world } = c.var;
    const body = await readBody(c, signUp);
    if (body.password !== body.confirmPassword) refuse(422, 'The passwords differ.', 'PASSWORD_MISMATCH');
    requireService(body);
    const email = body.email.toLowerCase();
    // The id comes from the client's request id, which is how a retry is told from a second
    // registration: the same email with another request id leads to another id and is refused.
    const id = `customer-${body.clientRequestId}`;
    // A retry of the same request finds the account that the first attempt has created.
    const known = world.accounts.find((account) => account.email === email);
    if (known && known.id !== id) refuse(422, 'This address has an account.', 'ACCOUNT_ALREADY_EXISTS');
    // The lowered email replaces the typed one, because login searches for lower case.
    const account = known ?? openAccount(world, id, { ...body, email });
    const { name, role, isActive, approvalStatus } = account;
    return c.json({
      status: 'account_created',
      user: { id, userId: id, customerId: account.customerId, email, name, role, isActive, approvalStatus },
    });
  });

function openAccount(world: World, id: string, body: z.infer<typeof signUp>): Account {
  const { email, name, phone, password } = body;
  const account: Account = {
    id,
    customerId: id,
    role: 'CUSTOMER',
    email,
    name,
    phone,
    password,
    locale: body.locale,
    isActive: true,
    approvalStatus: 'APPROVED',
  };
  world.accounts.push(account);
  world.addresses.push(firstAddressOf(account, body, world.clock.now()));
  return account;
}

function pointOf({ lat, lng }: AddressFields) {
  // Half a position counts as none. Comparing with undefined keeps a coordinate of 0 valid.
  return lat === undefined || lng === undefined ? undefined : { lat, lng };
}

function requireService(place: AddressFields): void {
  const point = pointOf(place);
  // One quarter within the radius is enough, and a distance equal to the radius is already too
  // far.
  const isNear = point && cityQuarters.some((quarter) => distanceKm(quarter, point) < DELIVERY_RADIUS_KM);
  // The typed city has to occur within the known name, not the reverse: a part of the name passes,
  // while the name with further words fails.
  const isInCity = isCalled({ nameAr: DAMASCUS.name.ar, nameEn: DAMASCUS.name.en }, place.cityName);
  // Either test suffices, so an address without a position passes by its city name, and one near a
  // quarter passes whatever the city is called.
  if (!isNear && !isInCity) refuse(422, 'Nobody delivers there.', 'NO_SERVICE_AREA');
}

/**
 * The address of the registration form as the first entry of the customer's address book. Without a district or a
 * position, nobody knows where in the city it is, and the customer has to choose the area before the first order.
 */
function firstAddressOf({ id }: Account, place: AddressFields, now: number): Address {
  const point = pointOf(place);
  // The district is tested for being empty first, because isCalled accepts every name for an empty
  // search and the first quarter would win.
  const named = cityQuarters.find(
    ({ name }) => place.district && isCalled({ nameAr: name.ar, nameEn: name.en }, place.district),
  );
  // toSorted works on a copy; sorting in place would reorder the quarters for everyone who shares
  // the list.
  const nearest = point && cityQuarters.toSorted((one, other) => distanceKm(one, point) - distanceKm(other, point))[0];
  // The district the customer named wins over the nearest quarter.
  const quarter = named ?? nearest;
  const entry = address(`address-${id}`, id, 'HOME', 'shaalan', place.houseNumber, now);
  return {
    ...entry,
    street: place.street,
    addressLine2: place.extraDetails,
    postalCode: place.zipCode,
    city: place.cityName,
    region: place.regionName,
    latitude: point?.lat ?? quarter?.lat ?? null,
    longitude: point?.lng ?? quarter?.lng ?? null,
    geography: {
      governorateId: DAMASCUS.governorateId,
      placeId: DAMASCUS.placeId,
      ...(quarter && { tenantId: TENANT.id, zoneId: `zone-${quarter.id}`, areaId: `area-${quarter.id}` }),
      names: {
        governorate: DAMASCUS.name,
        place: DAMASCUS.name,
        area: quarter?.name,
        street: { ar: place.street, en: place.street },
      },
    },
    verificationStatus: quarter ? 'VERIFIED' : 'UNVERIFIED',
  };
}
