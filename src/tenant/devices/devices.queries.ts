import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { NewDevice } from './devices';
import { createActivationCode, listDevices } from './devices.api';

const DEVICES = ['tenant', 'devices'];

export function useTenantDevices() {
  return useSessionQuery({ role: 'tenant', key: DEVICES, read: listDevices });
}

/**
 * Creates an activation code. When the answer is lost, the next attempt creates another code, and the lost one expires.
 */
export function useCreateActivationCode() {
  return useCommand({
    role: 'tenant',
    plan: (session, device: NewDevice) => createActivationCode(session, device),
    changes: () => [DEVICES],
  });
}
