/*
 * Lets a tenant's staff issue activation codes and see their devices, and lets those devices
 * identify themselves, fetch commands and report back. A code stores the terms of use until a
 * device trades it for a credential; from then on the device sends that credential in a header,
 * and findTablet resolves it to its record in world.tablets. The session link additionally ties a
 * signed-in merchant account to a device of the same store. Handlers change the shared records in
 * place, so a command or policy change shows up in the device's next request. The code relies on
 * refuse not returning.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { requireStore } from '../accounts/relationships.routes.ts';
import { MINUTE } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, tenantIdOf, viewerOf } from '../server/viewer.ts';
import {
  EXIT_PIN,
  needsUpdate,
  newCredential,
  sendCommand,
  shownStatus,
  type Tablet,
  tabletCommands,
  tabletStatuses,
} from './tablets.ts';

const codeBody = z.object({
  merchantId: z.string(),
  ownershipType: z.enum(['COMPANY_OWNED', 'BYOD']),
  operatingMode: z.enum(['KIOSK', 'STANDARD']),
  expiresInMinutes: z.int().min(1).max(60),
});
const activation = z.object({
  activationCode: z.string(),
  device: z.object({ deviceUuid: z.string(), deviceName: z.string(), appVersion: z.string() }),
});
const heartbeat = z.object({ appVersion: z.string(), kioskEnabled: z.boolean() });
const report = z.object({ status: z.enum(['ACKNOWLEDGED', 'EXECUTED', 'FAILED']) });

/** What an administrator can change on a tablet, for trying the app by hand and for journeys. */
const adminChange = z.object({
  status: z.enum(tabletStatuses).optional(),
  minimumVersion: z.string().nullable().optional(),
  command: z.enum(tabletCommands).optional(),
});

export const tablets = new Hono<SandboxEnv>()
  .get('/api/tenant/devices', (c) => {
    const tenantId = tenantIdOf(c);
    const { world } = c.var;
    const { language } = viewerOf(c);
    // Devices of other tenants are filtered out here, before names and shown statuses are worked
    // out.
    const own = world.tablets.devices.filter((tablet) => tablet.tenantId === tenantId);
    return c.json({
      devices: own.map((tablet) => ({
        id: tablet.id,
        deviceName: tablet.name,
        operatingMode: tablet.operatingMode,
        merchant: { name: world.stores.find(({ id }) => id === tablet.merchantId)?.name[language] },
        status: shownStatus(tablet, world),
        lastSeenAt: tablet.lastSeenAt,
      })),
    });
  })
  .post('/api/tenant/devices/activation-codes', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:merchants');
    const { expiresInMinutes, ...terms } = await readBody(c, codeBody);
    const { tablets, clock } = c.var.world;
    requireStore(c.var.world, tenantId, terms.merchantId);
    // A code looks like NDV-3F9A-07BC. It is stored in upper case, which the activation route
    // matches by raising what was typed.
    const activationCode = `NDV-${letters()}-${letters()}`;
    tablets.codes.set(activationCode, { ...terms, tenantId, expiresAt: clock.now() + expiresInMinutes * MINUTE });
    return c.json({ activationCode });
  })

  .post('/api/merchant/devices/activate', async (c) => {
    const { activationCode, device } = await readBody(c, activation);
    const { codes, devices } = c.var.world.tablets;
    const { clock } = c.var.world;
    const code = codes.get(activationCode.toUpperCase());
    // A code still works at the exact instant of expiresAt and fails after it. Unknown and expired
    // codes get the same answer.
    if (!code || code.expiresAt < clock.now()) return refuse(404, 'There is no such code.');
    // A code is good for one activation, so it is removed before the device is recorded.
    codes.delete(activationCode.toUpperCase());
    // Takes the expiry off, since the remaining terms are spread into the tablet record.
    const { expiresAt: _, ...terms } = code;
    const known = devices.find(({ uuid }) => uuid === device.deviceUuid);
    const tablet: Tablet = {
      ...terms,
      id: known?.id ?? crypto.randomUUID(),
      uuid: device.deviceUuid,
      name: device.deviceName,
      status: 'ACTIVE',
      credential: newCredential(),
      nextCredential: null,
      kioskEnabled: terms.operatingMode === 'KIOSK',
      appVersion: device.appVersion,
      minimumVersion: null,
      accountId: null,
      commands: [],
      lastSeenAt: clock.text(),
    };
    // A device that is activated again keeps its id and its place in the list, but everything else
    // starts over: the new code's store and tenant apply, the old credential stops working, and
    // the linked account and waiting commands are gone. A new device goes to the front, where the
    // sandbox route below picks it up.
    if (known) Object.assign(known, tablet);
    else devices.unshift(tablet);
    const { id, merchantId, tenantId, ownershipType, operatingMode } = tablet;
    return c.json({
      credential: tablet.credential,
      device: { id, ownershipType, operatingMode },
      merchant: { id: merchantId, tenantId },
      policy: policyOf(tablet),
    });
  })

  .post('/api/merchant/devices/link-session', (c) => {
    const { id } = merchantStoreOf(c);
    const tablet = linkedTablet(c);
    if (tablet.merchantId !== id) refuse(403, 'The device belongs to another store.');
    tablet.accountId = caller(c).account.id;
    return c.json({ linked: true });
  })
  .delete('/api/merchant/devices/link-session', (c) => {
    caller(c);
    linkedTablet(c).accountId = null;
    return c.json({ linked: false });
  })

  .get('/api/merchant/devices/me', (c) => {
    const tablet = tabletOf(c);
    const { status, ownershipType } = tablet;
    // Blocked devices get an answer too, so that they can learn why. With status LOST, both
    // accessAllowed and reactivationRequired are false. An outdated app is reported separately and
    // leaves accessAllowed as it is.
    return c.json({
      accessAllowed: status === 'ACTIVE',
      reactivationRequired: status === 'PENDING_ACTIVATION',
      updateRequired: needsUpdate(tablet),
      policy: policyOf(tablet),
      device: { ownershipType, status },
    });
  })
  .post('/api/merchant/devices/heartbeat', async (c) => {
    const tablet = tabletOf(c);
    const { appVersion } = await readBody(c, heartbeat);
    // Besides activation, this is what moves lastSeenAt; asking for commands does not. The
    // reported kioskEnabled is not stored: the answer carries the server's value.
    Object.assign(tablet, { appVersion, lastSeenAt: c.var.world.clock.text() });
    return c.json({ policy: policyOf(tablet) });
  })
  .get('/api/merchant/devices/commands', (c) =>
    c.json({ commands: tabletOf(c).commands.filter(({ status }) => status === 'PENDING') }),
  )
  .post('/api/merchant/devices/commands/:id', async (c) => {
    // Searches the device's own commands, so the id of another device's command gives 404. Once a
    // report changes the status from PENDING, the command is no longer handed out.
    const order = tabletOf(c).commands.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'No such command.');
    Object.assign(order, await readBody(c, report));
    return c.json({ status: order.status });
  })
  .post('/api/merchant/devices/rotate-credential', async (c) => {
    const tablet = tabletOf(c);
    const { commandId } = await readBody(c, z.object({ commandId: z.string() }));
    const order = tablet.commands.find(({ id }) => id === commandId) ?? refuse(404, 'No such command.');
    order.status = 'EXECUTED';
    // The present credential stays valid until the new one is first used. Another rotation before
    // that replaces the waiting credential, which then never works.
    tablet.nextCredential = newCredential();
    return c.json({ credential: tablet.nextCredential });
  })
  .post('/api/merchant/devices/exit-kiosk', async (c) => {
    const tablet = tabletOf(c);
    const { pin } = await readBody(c, z.object({ pin: z.string() }));
    if (pin !== EXIT_PIN) refuse(403, 'The code is wrong.');
    tablet.kioskEnabled = false;
    return c.json({ accepted: true });
  })

  .post('/__sandbox/tablets', async (c) => {
    // The command is kept apart so that it is not written onto the tablet as a field. Fields
    // absent from the body stay unchanged, while a null minimumVersion lifts the requirement.
    const { command: wanted, ...change } = await readBody(c, adminChange);
    const [tablet] = c.var.world.tablets.devices;
    if (!tablet) return refuse(404, 'No tablet has been activated.');
    Object.assign(tablet, change);
    // Runs after the change and so wins over it: status ACTIVE together with RESET_ACTIVATION ends
    // as PENDING_ACTIVATION.
    if (wanted) sendCommand(tablet, wanted);
    return c.body(null, 204);
  });

const policyOf = ({ kioskEnabled }: Tablet) => ({ kioskEnabled });

/**
 * Yields four hexadecimal digits, so 0 to 9 and A to F.
 */
function letters(): string {
  return crypto.randomUUID().slice(0, 4).toUpperCase();
}

/**
 * Looks for a waiting credential first and promotes it on a match. With credential A and
 * nextCredential B, requests with A change nothing; the first with B makes B the credential, and A
 * is unknown from then on.
 */
function findTablet(c: Context<SandboxEnv>): Tablet | undefined {
  const credential = c.req.header('x-nolto-device-credential');
  if (!credential) return undefined;
  const { devices } = c.var.world.tablets;
  const renewed = devices.find(({ nextCredential }) => nextCredential === credential);
  if (renewed) Object.assign(renewed, { credential, nextCredential: null });
  return renewed ?? devices.find((tablet) => tablet.credential === credential);
}

function tabletOf(c: Context<SandboxEnv>): Tablet {
  return findTablet(c) ?? refuse(401, 'The device is not known.');
}

/** Refuses an unknown device with 403: in these requests, a 401 would mean that the user's session has ended. */
function linkedTablet(c: Context<SandboxEnv>): Tablet {
  return findTablet(c) ?? refuse(403, 'The device is not known.');
}
