import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type PricingChanges, type TenantPricingSettings, withPricingChanges } from './pricingSettings';
import { getPricingSettings, savePricingSettings } from './pricingSettings.api';

const PRICING = ['tenant', 'pricing'];

export function useTenantPricingSettings() {
  return useSessionQuery({ role: 'tenant', key: PRICING, read: getPricingSettings });
}

type Change = { stored: TenantPricingSettings; changes: PricingChanges };

/** Ends when the settings have been read again: they bring the version that the next change has to name. */
export function useUpdatePricingSettings() {
  const { user } = useAuth();
  const cache = useQueryClient();

  return useMutation({
    mutationFn: async ({ stored, changes }: Change) => {
      const session = requireUser(user);
      const show = (settings: TenantPricingSettings) => {
        cache.setQueriesData({ queryKey: PRICING }, settings);
        return settings;
      };
      await settle({
        record: `pricing ${session.tenantId}`,
        wish: changes,
        before: stored,
        send: async (before) => {
          const changed = withPricingChanges(before, changes) ?? stored;
          await savePricingSettings(session, changed);
          return show(changed);
        },
        read: async () => show(await getPricingSettings(session)),
        isDone: (now) => JSON.stringify(withPricingChanges(now, changes)) === JSON.stringify(now),
      });
    },
    onSuccess: () => cache.invalidateQueries({ queryKey: PRICING }),
  });
}
