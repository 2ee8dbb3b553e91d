import type { BackgroundLocation } from '@/platform/backgroundLocation';

/**
 * A phone that reads positions in the background, for tests:
 * `jest.mock('@/platform/backgroundLocation', () => backgroundPhone.module)`. Tests hand the positions to the tasks.
 */
function createPhone() {
  const phone = {
    isAllowed: true,
    /** What the driver says when the phone asks. */
    willAllow: true,
    running: new Set<string>(),
    failure: undefined as Error | undefined,
  };
  const permission = async () => ({ granted: phone.isAllowed, canAskAgain: true });
  const backgroundLocation: BackgroundLocation = {
    permission,
    requestPermission: () => {
      phone.isAllowed = phone.willAllow;
      return permission();
    },
    isRunning: async (task) => phone.running.has(task),
    start: async (task) => {
      if (phone.failure) throw phone.failure;
      phone.running.add(task);
    },
    stop: async (task) => void phone.running.delete(task),
  };
  return { phone, module: { backgroundLocation } };
}

export const backgroundPhone = createPhone();
