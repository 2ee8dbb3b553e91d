/*
 * Lets a customer keep an address book and choose the address that deliveries go to. The handlers
 * take the customer's id from `customerOf`, and `findAddress` refuses entries of others. A new or
 * changed entry passes the schema and then `placed`, which adds place names and the verification
 * status. `world.addresses` holds the entries; `world.chosenAddresses` holds the chosen one per
 * customer, as an object and not as an id. `addressOf` reads that choice first and then the
 * default entry, so an edit of the current delivery address takes effect for deliveries only when
 * the customer chooses the entry again.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { directory } from '../accounts/directory.ts';
import { cityQuarters, distanceKm } from '../accounts/places.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { type Address, type Geography, pointOf } from './addresses.ts';

const text = z.string().default('');
const geography = z.object({
  governorateId: z.string(),
  placeId: z.string(),
  tenantId: z.string().optional(),
  areaId: z.string().optional(),
  zoneId: z.string().optional(),
  streetId: z.string().optional(),
});
/**
 * `trim` runs before `min`, so a street or city of blanks is refused. The coordinates may be null
 * but not left out.
 */
const addressFields = z.object({
  label: z.string().min(1),
  street: z.string().trim().min(1),
  houseNumber: text,
  addressLine2: text,
  deliveryInstructions: z.string().max(280).default(''),
  postalCode: text,
  city: z.string().trim().min(1),
  region: text,
  countryCode: z.string().length(2),
  latitude: z.number().nullable(),
  longitude: z.number().nullable(),
  isDefault: z.boolean(),
  geography: geography.nullable(),
});
/**
 * A change carries the whole address: a required field left out is refused, and one with a default
 * falls back to it, so leaving out `postalCode` clears it.
 */
const changedAddress = addressFields.extend({ expectedUpdatedAt: z.string().optional() });
const locationBody = z.looseObject({ addressId: z.string() });

export const customerAddresses = new Hono<SandboxEnv>()
  .get('/api/customer/addresses', (c) => c.json({ addresses: addressBook(c.var.world, customerOf(c).id) }))
  .post('/api/customer/addresses', async (c) => {
    const customerId = customerOf(c).id;
    const fields = await readBody(c, addressFields);
    // `placed` is spread last because its `geography`, with the names added, has to replace the
    // bare ids from the body.
    const added: Address = {
      id: `address-${crypto.randomUUID()}`,
      customerId,
      updatedAt: c.var.world.clock.text(),
      ...fields,
      ...placed(fields, c.var.world),
    };
    c.var.world.addresses.push(added);
    return c.json({ address: added });
  })
  .patch('/api/customer/addresses/:id', async (c) => {
    const { world } = c.var;
    const { addresses, chosenAddresses, clock } = world;
    const customerId = customerOf(c).id;
    const entry = findAddress(world, customerId, c.req.param('id'));
    const { expectedUpdatedAt, ...fields } = await readBody(c, changedAddress);
    if (expectedUpdatedAt && expectedUpdatedAt !== entry.updatedAt) refuse(409, 'The address has changed.');
    // Pins the address as it was before the edit. If the default entry goes from house 14 to 16
    // and nothing was chosen, deliveries still go to 14, until the location route stores the new
    // entry.
    const chosen = addressOf(world, customerId);
    if (chosen) chosenAddresses.set(customerId, chosen);
    const changed = { ...entry, ...fields, ...placed(fields, world), updatedAt: clock.version(entry.updatedAt) };
    // The entry is replaced at its index and not changed in place, because the old object may be
    // the pinned one.
    addresses[addresses.indexOf(entry)] = changed;
    return c.json({ address: changed });
  })

  .get('/api/customer/location', (c) => c.json(locationRecord(c.var.world, customerOf(c).id, viewerOf(c))))
  .post('/api/customer/location', async (c) => {
    const { world } = c.var;
    const customerId = customerOf(c).id;
    const { addressId } = await readBody(c, locationBody);
    world.chosenAddresses.set(customerId, findAddress(world, customerId, addressId));
    return c.json(locationRecord(world, customerId, viewerOf(c)));
  });

/** The customer's current delivery address. */
export function addressOf(world: World, customerId: string): Address | undefined {
  return world.chosenAddresses.get(customerId) ?? addressBook(world, customerId).find(({ isDefault }) => isDefault);
}

function addressBook({ addresses }: World, customerId: string): Address[] {
  return addresses.filter((address) => address.customerId === customerId);
}

export function findAddress({ addresses }: World, customerId: string, id: string): Address {
  const address = addresses.find((candidate) => candidate.id === id) ?? refuse(404, 'There is no such address.');
  return address.customerId === customerId ? address : refuse(403, 'This is the address of somebody else.');
}

/**
 * Adds the names of the places that the client sent by id. Without an area, the one nearest to the position is taken.
 */
function placed(
  address: z.infer<typeof addressFields>,
  { areas }: World,
): Pick<Address, 'geography' | 'verificationStatus'> {
  const { geography: chosen, street } = address;
  // `pointOf` falls back to the middle of a known quarter, so an entry without coordinates still
  // counts as verified when its `areaId` names one.
  const point = pointOf(address);
  const verificationStatus = point ? 'VERIFIED' : 'UNVERIFIED';
  if (!chosen) return { geography: null, verificationStatus };

  const nameOfPlace = (id: string) => directory.find((place) => place.id === id)?.name;
  // An unknown or absent id gives undefined, which lets the `??` fallbacks below take over.
  const nameOfArea = (id: string | undefined) => {
    const area = areas.find((candidate) => candidate.id === id);
    return area && { ar: area.nameAr ?? null, en: area.nameEn ?? null };
  };
  // Without a point the list is empty and `nearest` is undefined. `toSorted` makes a copy, since
  // `cityQuarters` is shared. Just the name of the nearest quarter is used; no `areaId` is filled
  // in.
  const [nearest] = point ? cityQuarters.toSorted((a, b) => distanceKm(a, point) - distanceKm(b, point)) : [];
  const names: Geography['names'] = {
    governorate: nameOfPlace(chosen.governorateId),
    place: nameOfPlace(chosen.placeId),
    area: nameOfArea(chosen.areaId) ?? nearest?.name,
    street: nameOfArea(chosen.streetId) ?? { ar: street, en: street },
  };
  return { geography: { ...chosen, names }, verificationStatus };
}

function locationRecord(world: World, customerId: string, { language }: Viewer) {
  const address = addressOf(world, customerId);
  if (!address) {
    return {
      success: true,
      hasValidAddress: false,
      address: null,
      coordinates: null,
      savedAddressId: null,
      addressUpdatedAt: null,
      deliveryAddress: '',
    };
  }
  const { names } = address.geography ?? {};
  const area = names?.area?.[language] ?? address.city;
  // The fields describe the pinned address, but `addressUpdatedAt` is the version of the book's
  // entry with the same id, so after an edit it can be newer than the street beside it.
  return {
    success: true,
    hasValidAddress: true,
    address: {
      street: address.street,
      houseNumber: address.houseNumber,
      zipCode: address.postalCode,
      cityName: address.city,
      regionName: address.region,
      countryCode: address.countryCode,
      district: names?.area?.[language] ?? null,
      extraDetails: address.addressLine2,
      notes: address.deliveryInstructions,
      geography: address.geography ?? undefined,
    },
    coordinates:
      address.latitude !== null && address.longitude !== null
        ? { lat: address.latitude, lng: address.longitude }
        : null,
    savedAddressId: address.id,
    addressUpdatedAt: findAddress(world, customerId, address.id).updatedAt,
    deliveryAddress: [`${address.street} ${address.houseNumber}`.trim(), area].join(language === 'ar' ? '، ' : ', '),
  };
}
