import { useQueryClient } from '@tanstack/react-query';
import { qk } from '@/core/queryKeys';
import { settle } from '@/core/settle';
import { useCommand } from '@/ui/commands/useCommand';
import type { MerchantDetail, StoredMerchantForm } from './merchantDetail';
import {
  createMerchant,
  type MerchantForm,
  type MerchantPicture,
  updateMerchant,
  uploadMerchantPicture,
} from './merchantEditor.api';
import type { TenantMerchant } from './partners';
import { getTenantMerchant, listTenantMerchants } from './partners.api';

type NewStore = { form: MerchantForm; known: TenantMerchant[] };

/** Resolves to the id of the new store. */
export function useCreateTenantMerchant() {
  return useCommand<NewStore, string | undefined>({
    role: 'tenant',
    plan: async (session, { form, known }) => {
      const before = namesakesOf(form, known);
      const after = await settle({
        record: 'new store',
        wish: form,
        before,
        send: async (earlier) => [...earlier, await createMerchant(session, form)],
        read: async () => namesakesOf(form, (await listTenantMerchants(session)).merchants),
        isDone: (now, earlier) => now.some((id) => !earlier.includes(id)),
      });
      return after.find((id) => !before.includes(id)) ?? after.at(-1);
    },
    changes: () => [qk.tenant.merchants()],
  });
}

/** The list tells whether a store was created whose answer got lost: then it has one more of that name. */
function namesakesOf({ name }: MerchantForm, merchants: TenantMerchant[]): string[] {
  return merchants.filter((merchant) => merchant.name === name).map(({ id }) => id);
}

type StoreChange = { id: string; body: MerchantForm };

/** The form names the version that it began with, and a store that has changed since is not written over. */
export function useUpdateTenantMerchant() {
  const cache = useQueryClient();
  return useCommand<StoreChange, StoredMerchantForm | undefined>({
    role: 'tenant',
    plan: (session, { id, body }) => ({
      record: `store ${id}`,
      wish: body,
      before: cache.getQueriesData<MerchantDetail>({ queryKey: qk.tenant.merchant(id) })[0]?.[1]?.editor,
      send: async (before) => {
        await updateMerchant(session, id, body);
        return before;
      },
      read: async () => (await getTenantMerchant(session, id)).editor,
      isDone: (now, before) => now !== undefined && isStoredAs(body, now, before),
    }),
    changes: ({ id }) => [qk.tenant.merchants(), qk.tenant.merchant(id)],
  });
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one || null) === JSON.stringify(other || null);

/**
 * Every value that the form has changed must be there now. A new version alone may be the work of a colleague, whose
 * change this one was refused for.
 */
function isStoredAs(body: MerchantForm, now: StoredMerchantForm, before: StoredMerchantForm | undefined): boolean {
  const keys = Object.keys(now) as (keyof StoredMerchantForm)[];
  return (
    body.expectedVersion !== now.version &&
    keys.every((key) => !(key in body) || isSame(body[key], now[key]) || (before && isSame(body[key], before[key])))
  );
}

export function useUploadTenantMerchantMedia() {
  return useCommand({
    role: 'tenant',
    plan: (session, picture: MerchantPicture) => uploadMerchantPicture(session, picture),
    changes: ({ merchantId }) => [qk.tenant.merchants(), qk.tenant.merchant(merchantId)],
  });
}
