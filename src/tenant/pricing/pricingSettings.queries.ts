/*
 * Connects screens to the stored pricing settings: a query reads them and a command saves the
 * user's changes. Both name the same PRICING key, which ties the command to the data it alters.
 * The command carries the edits separately from the stored settings, so they can be laid over a
 * given state to send it, or over a fresh answer to see whether they are already in place.
 */
import { onlyVersionIsNew } from '@/core/runCommand';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type PricingChanges, type TenantPricingSettings, withPricingChanges } from './pricingSettings';
import { getPricingSettings, savePricingSettings } from './pricingSettings.api';

const PRICING = ['tenant', 'pricing'];

export function useTenantPricingSettings(freshness?: { staleTime: number }) {
  return useSessionQuery({ role: 'tenant', key: PRICING, read: getPricingSettings, ...freshness });
}

type Change = { stored: TenantPricingSettings; changes: PricingChanges };

export function useUpdatePricingSettings() {
  return useCommand<Change, TenantPricingSettings>({
    role: 'tenant',
    shownBy: PRICING,
    plan: (session, { stored, changes }) => ({
      record: `pricing ${session.tenantId}`,
      intent: changes,
      before: stored,
      send: async (before) => {
        const changed = withPricingChanges(before, changes) ?? stored;
        await savePricingSettings(session, changed);
        return changed;
      },
      read: () => getPricingSettings(session),
      // The changes count as saved when laying them over the current settings alters nothing: with
      // 250 basis points stored, a markup of "2.5" gives the same JSON. Comparing text works
      // because overwriting existing fields keeps their order. Changes that cannot be applied give
      // undefined, which equals no JSON text, so they do not count as done.
      isDone: (now) => JSON.stringify(withPricingChanges(now, changes)) === JSON.stringify(now),
      stillHolds: onlyVersionIsNew('updatedAt'),
    }),
  });
}
