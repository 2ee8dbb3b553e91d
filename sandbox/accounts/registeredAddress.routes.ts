/*
 * Reads and changes the address kept on the caller's account. An account without one is treated as
 * having `usual`, a shared default that is not written to: a change puts a new object on the
 * account. It is stored only after three checks, for an outdated version, an unknown place and a
 * driver's change of city.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { timeText } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { viewerOf } from '../server/viewer.ts';
import { directory, placeOf } from './directory.ts';

const change = z.object({
  cityId: z.string().min(1),
  street: z.string().trim().min(2).max(500),
  details: z.string().max(500),
  expectedUpdatedAt: z.string(),
});

export type RegisteredAddress = { cityId: string; street: string; details: string; updatedAt: string };

/**
 * The fixed `updatedAt` lets the first change pass the version check with the value that the
 * client has read.
 */
const usual: RegisteredAddress = {
  cityId: 'city-damascus',
  street: 'شارع بغداد',
  details: '',
  updatedAt: timeText(0),
};

/** The home address in the profile of drivers and other business accounts. */
export const registeredAddress = new Hono<SandboxEnv>()
  .get('/api/profile/geography', (c) => c.json({ profile: record(c) }))
  .patch('/api/profile/geography', async (c) => {
    const { account } = caller(c);
    const { address = usual } = account;
    const { expectedUpdatedAt, ...changed } = await readBody(c, change);
    if (expectedUpdatedAt !== address.updatedAt) {
      refuse(409, 'The address has changed.', 'PROFILE_GEOGRAPHY_CONFLICT');
    }
    if (!placeOf(changed.cityId)) refuse(422, 'There is no such place.');
    // Drivers can still change street and details. Without a stored address the comparison uses
    // the default, so such a driver can only keep `city-damascus`.
    if (account.role === 'DRIVER' && changed.cityId !== address.cityId) {
      refuse(409, 'The driver works in this city.', 'ASSIGNED_ZONE_CITY_CHANGE_REQUIRES_REVIEW');
    }
    account.address = { ...changed, updatedAt: c.var.world.clock.version(address.updatedAt) };
    return c.json({ profile: record(c) });
  });

function record(c: Context<SandboxEnv>) {
  const { address = usual } = caller(c).account;
  const { language } = viewerOf(c);
  const place = placeOf(address.cityId);
  // The first ancestor is taken as the governorate. For an unknown place nothing matches, and both
  // names are sent as empty strings.
  const governorate = directory.find(({ id }) => id === place?.ancestorIds[0]);
  return {
    ...address,
    cityName: place?.name[language] ?? '',
    governorateName: governorate?.name[language] ?? '',
  };
}
