import type { BackgroundLocation } from '@/platform/backgroundLocation';
import type { DeviceLocation } from '@/platform/location';
import type { Position } from '@/platform/positionFix';

const newPhone = {
  isSwitchedOn: true,
  isAllowed: true,
  isAllowedInBackground: true,
  /** Whether the driver allows the permission when the phone asks. */
  willAllow: true,
  /** The current position, or undefined when the phone cannot find one. */
  position: undefined as Position | undefined,
  /** The error with which starting a background task fails. */
  failure: undefined as Error | undefined,
};

/**
 * A stand-in for a phone that reads positions in the background. A test uses it with
 * `jest.mock('@/platform/backgroundLocation', () =>
 * jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module)`, and the same for '@/platform/location'. The
 * test itself hands positions to the tasks.
 */
function createPhone() {
  const phone = { ...newPhone, running: new Set<string>() };

  const askingFor = (permission: 'isAllowed' | 'isAllowedInBackground') => {
    const read = async () => ({ granted: phone[permission], canAskAgain: true, precise: phone[permission] });
    const ask = () => {
      phone[permission] = phone.willAllow;
      return read();
    };
    return { permission: read, requestPermission: ask };
  };

  const backgroundLocation: BackgroundLocation = {
    ...askingFor('isAllowedInBackground'),
    isRunning: async (task) => phone.running.has(task),
    start: async (task) => {
      if (phone.failure) throw phone.failure;
      phone.running.add(task);
    },
    stop: async (task) => void phone.running.delete(task),
  };
  const deviceLocation: Partial<DeviceLocation> = {
    ...askingFor('isAllowed'),
    isSwitchedOn: async () => phone.isSwitchedOn,
    position: async () => {
      if (!phone.position) throw new Error('The phone finds no position.');
      return { ...phone.position, accuracy: 9, heading: null, speed: null, timestamp: Date.now() };
    },
  };
  return { phone, reset: () => Object.assign(phone, newPhone), module: { backgroundLocation, deviceLocation } };
}

export const backgroundPhone = createPhone();
