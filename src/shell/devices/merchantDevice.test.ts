/*
 * Runs the activation and synchronisation code against a sandbox server, with the native kiosk
 * module replaced by a switch that tests can read. A test usually enrols a tablet, changes the
 * server's record of it, queues a command or plans a fault, and then synchronises. It checks what
 * the app is asked to do, which stages failed, and what the server and the lock look like
 * afterwards. `world`, `merchant` and the switch are shared by the tests and set anew before each
 * one.
 */
import type { MobileSession } from '@/core/session/record';
import { sessionCalls } from '@/core/session/sessionCalls';
import { merchantKiosk } from '@/platform/merchantKiosk';
import { secureStorage } from '@/platform/secureStorage';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { EXIT_PIN, sendCommand, type Tablet, type TabletCommand } from '../../../sandbox/devices/tablets';
import { type Fault, planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import {
  activateMerchantDevice,
  isMerchantDeviceReactivationRequired,
  loadDeviceCredential,
  requestAdministrativeKioskExit,
  unlinkMerchantDeviceSession,
} from './merchantDevice';
import { MerchantDeviceSyncError, syncMerchantDevice } from './merchantDeviceSync';

/**
 * Jest moves `jest.mock` above the other code and lets its factory use outer variables only if
 * their names start with "mock". The methods read the object when they are called, by which time
 * it exists.
 */
const mockLock = { isOn: false };

jest.mock('@/platform/merchantKiosk', () => ({
  merchantKiosk: {
    getDeviceInfo: async () => ({
      deviceUuid: 'device-1',
      deviceName: 'Counter',
      appVersion: '1.0.0',
      kioskEnabled: false,
    }),
    applyKioskPolicy: async () => {
      mockLock.isOn = true;
    },
    exitKiosk: async () => {
      mockLock.isOn = false;
    },
    restartApplication: jest.fn(async () => undefined),
  },
}));

const DEVICES = '/api/merchant/devices';
/**
 * `jest.mocked` changes only the type. The module may be absent by its type, hence the `?.` where
 * it is used.
 */
const kiosk = jest.mocked(merchantKiosk);

let world: World;
let merchant: MobileSession;

beforeEach(async () => {
  ({ world } = connectSandbox());
  mockLock.isOn = false;
  const marks = ['credential', 'enrollment', 'locked', 'reactivation'];
  // These keys have to match the ones in `merchantDevice.ts`. A credential left from an earlier
  // test would make a device that should be new send requests.
  await Promise.all(marks.map((name) => secureStorage.remove(`nolto.sy.merchant_device_${name}.v1`)));
  const credentials = { email: 'merchant@devid.example', password: PASSWORD, role: 'merchant', deviceId: 'device-1' };
  merchant = await sessionCalls.login(credentials);
  // Emptied after the login, whose own requests would otherwise count in the test that expects
  // none.
  world.received = [];
});

/**
 * A second call replaces the entry for the same code, so a test can activate the tablet again.
 * Only a tablet that is not BYOD gets the KIOSK mode.
 */
function issueCode(ownershipType: Tablet['ownershipType'] = 'COMPANY_OWNED'): string {
  const operatingMode = ownershipType === 'BYOD' ? 'STANDARD' : 'KIOSK';
  const terms = { merchantId: 'store-yasmin', tenantId: 'tenant-damascus', ownershipType, operatingMode } as const;
  world.tablets.codes.set('NDV-1', { ...terms, expiresAt: world.clock.now() + 1000 });
  return 'NDV-1';
}

/**
 * Goes through the real activation, so the credential and the enrolment are stored and a company's
 * tablet is locked. The result is the server's own record: changing it changes the server's later
 * answers.
 */
async function enrol(ownershipType?: Tablet['ownershipType']): Promise<Tablet> {
  await activateMerchantDevice(issueCode(ownershipType));
  const [tablet] = world.tablets.devices;
  if (!tablet) throw new Error('Nothing was enrolled.');
  return tablet;
}

/** The calls that the native module has received, and the steps that failed. */
async function synchronise(session: MobileSession | null = merchant) {
  // A failed step rejects with an error that also carries the result, so both outcomes are brought
  // into one shape.
  const outcome = await syncMerchantDevice(session).catch((error) => error);
  const { result, failures } = outcome instanceof MerchantDeviceSyncError ? outcome : { result: outcome, failures: [] };
  // `restart` is a function and would count as a flag that is set, so it is taken out first.
  // `enrolled` is true after any run of an enrolled device and says nothing here. With
  // `forceLogout` and `locked` set, `asked` is ['forceLogout', 'locked'].
  const { restart, ...flags } = result;
  const asked = Object.keys(flags).filter((name) => flags[name] && name !== 'enrolled');
  return { asked, failed: failures.map(({ stage }: { stage: string }) => stage), restart };
}

const statuses = ({ commands }: Tablet) => commands.map(({ status }) => status);

test('a device that is not enrolled sends no requests', async () => {
  await synchronise();
  expect(await unlinkMerchantDeviceSession({ ...merchant, role: 'customer' })).toBe(false);
  expect(world.received).toEqual([]);
});

test('a code that is used up enrols the device, however little the answer says of it', async () => {
  // `tenantId`, `operatingMode` and the merchant's id are missing and become empty strings. The
  // null policy becomes one without `kioskEnabled`, which leaves the lock alone.
  const body = {
    credential: 'ndv1_1',
    device: { id: 'd', ownershipType: 'COMPANY_OWNED' },
    merchant: {},
    policy: null,
  };
  planFault(world, { path: `${DEVICES}/activate`, kind: 'refuse', status: 200, body });
  await activateMerchantDevice('NDV-1');
  expect(await loadDeviceCredential()).toBe('ndv1_1');
});

test('the server knows which user works on a tablet, until they sign out', async () => {
  const tablet = await enrol();
  expect(await synchronise()).toMatchObject({ asked: [], failed: [] });
  expect(tablet.accountId).toBe('merchant');
  await unlinkMerchantDeviceSession(merchant);
  expect(tablet.accountId).toBeNull();
});

// The last column is in alphabetical order, because the flags found are sorted before they are
// compared. LOST sets the stored lock mark while DISABLED does not, so only the first signs out
// and locks.
test.each<[string, Partial<Tablet>, TabletCommand[], string[]]>([
  ['is lost', { status: 'LOST' }, [], ['forceLogout', 'locked']],
  ['is disabled', { status: 'DISABLED' }, [], ['forceLogout']],
  ['needs a new code', { status: 'PENDING_ACTIVATION' }, [], ['forceLogout', 'requiresReactivation']],
  ['is too old', { minimumVersion: '1.10.0' }, [], ['updateRequired']],
  ['is signed out', {}, ['FORCE_LOGOUT', 'FORCE_SYNC'], ['forceLogout']],
  ['is locked', {}, ['LOCK_MERCHANT_ACCESS'], ['forceLogout', 'locked']],
  ['gets another credential', {}, ['ROTATE_CREDENTIAL', 'REQUEST_STATUS'], []],
])('a tablet that %s', async (_, change, commands, asked) => {
  const tablet = await enrol();
  Object.assign(tablet, change);
  for (const commandType of commands) sendCommand(tablet, commandType);
  const found = await synchronise();
  expect(found.asked.sort()).toEqual(asked);
  // The second run also proves that a rotated credential was stored: it is the one now sent, and
  // the server has to accept it.
  expect((await synchronise()).failed).toEqual([]);
  // The set folds equal statuses together: two executed commands give one 'EXECUTED', and a row
  // without commands gives an empty set.
  expect(new Set(statuses(tablet))).toEqual(new Set(commands.length > 0 ? ['EXECUTED'] : []));
});

test('a restart waits for a sign-out of the same synchronisation', async () => {
  const tablet = await enrol();
  // The restart is queued first on purpose. It is only prepared at its turn, so the sign-out after
  // it still gets into the result.
  for (const commandType of ['RESTART_APP', 'FORCE_LOGOUT'] as const) sendCommand(tablet, commandType);
  const { asked, restart } = await synchronise();
  expect(asked).toEqual(['forceLogout']);
  expect(kiosk?.restartApplication).not.toHaveBeenCalled();

  kiosk?.restartApplication.mockRejectedValueOnce(new Error('It stays.'));
  await restart?.();
  // The restart had been reported as EXECUTED before it was tried. Its rejection sends a second
  // report, which turns the status into FAILED.
  expect(statuses(tablet)).toEqual(['FAILED', 'EXECUTED']);
});

test('a tablet restarts once, also if the server goes on listing the command', async () => {
  const tablet = await enrol();
  sendCommand(tablet, 'RESTART_APP');
  await (await synchronise()).restart?.();
  expect(kiosk?.restartApplication).toHaveBeenCalled();
  // Puts the command back on the server's list. Its id was stored before the restart, so the next
  // run passes over it without preparing another.
  for (const command of tablet.commands) command.status = 'PENDING';
  expect((await synchronise()).restart).toBeUndefined();
});

test('a heartbeat that is answered without content has arrived', async () => {
  await enrol();
  planFault(world, { path: `${DEVICES}/heartbeat`, kind: 'refuse', status: 204 });
  expect(await synchronise()).toMatchObject({ asked: [], failed: [] });
});

test('an unknown command is reported as failed, and the next one is executed', async () => {
  const tablet = await enrol();
  // Pushed directly, as the type is not one the app knows. `applyCommand` throws for it, and
  // `attempt` notes the failure so that the loop reaches the next command.
  tablet.commands.push({ id: 'new', commandType: 'PLAY_A_SONG', status: 'PENDING' });
  sendCommand(tablet, 'FORCE_LOGOUT');
  expect(await synchronise()).toMatchObject({ asked: ['forceLogout'], failed: ['command-execution'] });
  expect(statuses(tablet)).toEqual(['FAILED', 'EXECUTED']);
});

// An empty answer with status 200 counts as a failed configuration: without access it has to name
// the device, or it would sign the user out.
test.each<[string, Partial<Fault>, string[], string[]]>([
  ['link-session', { kind: 'refuse' }, ['updateRequired'], ['link-session']],
  ['me', { kind: 'refuse' }, [], ['configuration']],
  ['me', { kind: 'refuse', status: 200, body: {} }, [], ['configuration']],
  ['heartbeat', { kind: 'drop' }, ['updateRequired'], ['heartbeat']],
  ['commands', { kind: 'html' }, ['updateRequired'], ['command-poll']],
])('when the request "%s" fails, the results of the others still apply', async (call, fault, asked, failed) => {
  const tablet = await enrol();
  // Makes the configuration ask for an update. The flag therefore shows that this answer was
  // applied although another request failed, and it is missing where "me" itself fails.
  tablet.minimumVersion = '2.0.0';
  planFault(world, { path: `${DEVICES}/${call}`, kind: 'drop', ...fault });
  expect(await synchronise()).toMatchObject({ asked, failed });
});

test('a tablet keeps its credential when the answer with the new one is lost', async () => {
  const tablet = await enrol();
  sendCommand(tablet, 'ROTATE_CREDENTIAL');
  // The server has handled the request, but the new credential never arrives and is not stored.
  // The next run sends the old one, which still has to work.
  planFault(world, { path: `${DEVICES}/rotate-credential`, kind: 'dropAnswer' });
  await synchronise();
  expect(await synchronise()).toMatchObject({ asked: [], failed: [] });
});

test.each<[string, Partial<Fault>, string[]]>([
  ['did not arrive', { kind: 'drop' }, ['forceLogout', 'locked']],
  ['got no answer', { kind: 'dropAnswer' }, ['forceLogout', 'locked']],
  ['was refused', { kind: 'refuse', status: 409 }, []],
])('a command to lock the tablet whose acknowledgement %s', async (_, fault, asked) => {
  const tablet = await enrol();
  sendCommand(tablet, 'LOCK_MERCHANT_ACCESS');
  // The method matters: the list of commands is fetched with GET from the same path, and only the
  // POST that acknowledges one is meant to fail.
  planFault(world, { path: `${DEVICES}/commands`, method: 'POST', kind: 'drop', ...fault });
  const found = await synchronise();
  expect([found.asked.sort(), found.failed]).toEqual([asked, ['command-ack']]);
  // A refusal ends the command before it is executed or reported, so it stays PENDING. Without an
  // answer it is executed, and the later report makes it EXECUTED.
  expect(statuses(tablet)).toEqual([asked.length > 0 ? 'EXECUTED' : 'PENDING']);
});

test('a command that is listed again is reported again, but not executed again', async () => {
  const tablet = await enrol();
  sendCommand(tablet, 'FORCE_LOGOUT');
  // Two faults hit the acknowledgement and the report of the result. The id is remembered in
  // between, so the second run only repeats the report and asks for no sign-out.
  planFault(world, { path: `${DEVICES}/commands`, method: 'POST', kind: 'drop', next: 2 });
  expect(await synchronise()).toMatchObject({ asked: ['forceLogout'], failed: ['command-ack', 'command-result'] });
  expect(await synchronise()).toMatchObject({ asked: [], failed: [] });
  expect(statuses(tablet)).toEqual(['EXECUTED']);
});

test('a tablet whose credential the server no longer knows can be activated again', async () => {
  const tablet = await enrol();
  tablet.credential = 'another';
  // The configuration fails without asking for a sign-out, so the heartbeat is still sent. Its
  // status 401 is what asks for a new code and stores the mark.
  expect((await synchronise()).asked.sort()).toEqual(['forceLogout', 'requiresReactivation']);
  expect(await isMerchantDeviceReactivationRequired()).toBe(true);
  await activateMerchantDevice(issueCode());
  expect(await synchronise()).toMatchObject({ asked: [], failed: [] });
});

test('a late answer to the old credential does not change a new activation', async () => {
  const tablet = await enrol();
  tablet.status = 'STOLEN';
  const answer = holdBack(world, `${DEVICES}/me`);
  const late = synchronise();
  // Waits until the request is under way, giving the event loop a turn each time. Activated any
  // earlier, the tablet would simply use the new credential from the start.
  while (!world.received.some(({ path }) => path === `${DEVICES}/me`)) await new Promise(setImmediate);
  await activateMerchantDevice(issueCode());
  answer();
  // The answer says STOLEN, but storing the lock mark finds another credential than the one it
  // began with. The run is dropped and starts again with the new one.
  expect(await late).toMatchObject({ asked: [], failed: [] });
  expect(await loadDeviceCredential()).toBe(world.tablets.devices[0]?.credential);
});

test('a user’s own phone is never locked, and is only blocked while a merchant is signed in', async () => {
  const tablet = await enrol('BYOD');
  tablet.kioskEnabled = true;
  await synchronise();
  expect(mockLock.isOn).toBe(false);
  // Even the right PIN is turned down, before any request, because the device does not belong to
  // the company.
  await expect(requestAdministrativeKioskExit(EXIT_PIN)).rejects.toThrow('KIOSK_EXIT_NOT_APPLICABLE');

  tablet.status = 'PENDING_ACTIVATION';
  expect((await synchronise({ ...merchant, role: 'customer' })).asked).toEqual([]);
  expect((await synchronise()).asked.sort()).toEqual(['forceLogout', 'requiresReactivation']);
});

test('only the administrator’s PIN ends the kiosk mode of a company’s tablet', async () => {
  const tablet = await enrol();
  await expect(requestAdministrativeKioskExit('000000')).rejects.toThrow();
  // The PIN is checked by the server before the lock is touched, so a refusal leaves the tablet
  // locked.
  expect(mockLock.isOn).toBe(true);
  await requestAdministrativeKioskExit(EXIT_PIN);
  expect([mockLock.isOn, tablet.kioskEnabled]).toEqual([false, false]);
});

// Enrolment has locked the tablet, so only the first row needs a change. In the last one the
// policy also lifts the lock, but it is not applied without access.
test.each<[string, boolean, Partial<Tablet>, object | undefined]>([
  ['lifted by a policy without it', false, { kioskEnabled: false }, undefined],
  ['kept by an answer that does not speak of it', true, {}, { accessAllowed: true, policy: {} }],
  ['kept by an answer without a policy', true, {}, { accessAllowed: true }],
  ['kept while the tablet is blocked', true, { status: 'DISABLED', kioskEnabled: false }, undefined],
])('the lock of a tablet is %s', async (_, isLocked, change, body) => {
  Object.assign(await enrol(), change);
  if (body) planFault(world, { path: `${DEVICES}/me`, kind: 'refuse', status: 200, body });
  await synchronise();
  expect(mockLock.isOn).toBe(isLocked);
});

test.each([
  ['its lock was lifted', () => requestAdministrativeKioskExit(EXIT_PIN)],
  ['it was activated as a user’s own phone', () => activateMerchantDevice(issueCode('BYOD'))],
])('a policy that was requested before %s does not lock the tablet', async (_, unlock) => {
  await enrol();
  const { promise: until, resolve } = Promise.withResolvers<void>();
  // This policy would lock the tablet: the running synchronisation still holds the enrolment of a
  // company's tablet. Only the lock revision, which both ways of unlocking raise, keeps it from
  // being applied.
  const body = { accessAllowed: true, policy: { kioskEnabled: true } };
  planFault(world, { path: `${DEVICES}/me`, kind: 'refuse', status: 200, body, until });
  const late = synchronise();
  while (!world.received.some(({ path }) => path === `${DEVICES}/me`)) await new Promise(setImmediate);
  await unlock();
  resolve();
  await late;
  expect(mockLock.isOn).toBe(false);
});
