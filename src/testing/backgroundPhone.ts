import type { BackgroundLocation } from '@/platform/backgroundLocation';
import type { DeviceLocation } from '@/platform/location';
import type { Position } from '@/platform/positionFix';

const newPhone = {
  isSwitchedOn: true,
  isAllowed: true,
  isAllowedInBackground: true,
  /** What the driver says when the phone asks. */
  willAllow: true,
  /** Where the phone finds itself when it is asked. */
  position: undefined as Position | undefined,
  /** Why the phone does not start a task. */
  failure: undefined as Error | undefined,
};

/**
 * A phone that reads positions in the background, for tests:
 * `jest.mock('@/platform/backgroundLocation', () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module)`,
 * and the same for '@/platform/location'. Tests hand the positions to the tasks.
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
