import type { BackgroundLocation } from '@/platform/backgroundLocation';
import type { DeviceLocation } from '@/platform/location';
import type { Position } from '@/platform/positionFix';
import { type Permission, Permissions, type Reply } from '../../phone/native/permissions';

const POSITION = ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'] as const;
const BACKGROUND = 'ACCESS_BACKGROUND_LOCATION';

const phoneInUse = () => ({
  isSwitchedOn: true,
  /** What the driver has allowed: everything, until a test takes it away. */
  permissions: new Permissions([...POSITION, BACKGROUND]),
  /** What the driver answers when the phone asks. */
  reply: 'allow' as Reply,
  /** The current position, or undefined when the phone cannot find one. */
  position: undefined as Position | undefined,
  /** The error with which starting a background task fails. */
  failure: undefined as Error | undefined,
});

/**
 * A stand-in for a phone that reads positions in the background. A test uses it with
 * `jest.mock('@/platform/backgroundLocation', () =>
 * jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module)`, and the same for '@/platform/location'. The
 * test itself hands positions to the tasks.
 */
function createPhone() {
  const phone = { ...phoneInUse(), running: new Set<string>() };

  const read = (permission: Permission) => async () => ({
    ...phone.permissions.read(permission),
    precise: phone.permissions.allowed.has('ACCESS_FINE_LOCATION'),
  });
  const asking = (permission: Permission, ...others: Permission[]) => ({
    permission: read(permission),
    requestPermission: () => {
      phone.permissions.ask(phone.reply, permission, ...others);
      return read(permission)();
    },
  });

  const backgroundLocation: BackgroundLocation = {
    ...asking(BACKGROUND),
    isRunning: async (task) => phone.running.has(task),
    start: async (task) => {
      if (phone.failure) throw phone.failure;
      phone.running.add(task);
    },
    stop: async (task) => void phone.running.delete(task),
  };
  const deviceLocation: Partial<DeviceLocation> = {
    ...asking(...POSITION),
    isSwitchedOn: async () => phone.isSwitchedOn,
    position: async () => {
      if (!phone.position) throw new Error('The phone finds no position.');
      return { ...phone.position, accuracy: 9, heading: null, speed: null, timestamp: Date.now() };
    },
  };
  return { phone, reset: () => Object.assign(phone, phoneInUse()), module: { backgroundLocation, deviceLocation } };
}

export const backgroundPhone = createPhone();
