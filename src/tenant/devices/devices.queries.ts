import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { NewDevice } from './devices';
import { createActivationCode, listDevices } from './devices.api';

const DEVICES = ['tenant', 'devices'];

export function useTenantDevices() {
  return useSessionQuery({ role: 'tenant', key: DEVICES, read: listDevices });
}

/** A code whose answer was lost is nobody's: it ends by itself, and the next one is another. */
export function useCreateActivationCode() {
  return useCommand({
    role: 'tenant',
    plan: (session, device: NewDevice) => createActivationCode(session, device),
    changes: () => [DEVICES],
  });
}
