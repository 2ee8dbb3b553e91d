import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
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

/** Resolves to the id of the new store, once it stands in the list. */
export function useCreateTenantMerchant() {
  const { user } = useAuth();
  const refresh = useMerchantRefresh();
  return useMutation({
    mutationFn: async ({ form, known }: { form: MerchantForm; known: TenantMerchant[] }) => {
      const session = requireUser(user);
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
    onSuccess: () => refresh(),
  });
}

/** The list tells whether a store was created whose answer got lost: then it has one more of that name. */
function namesakesOf({ name }: MerchantForm, merchants: TenantMerchant[]): string[] {
  return merchants.filter((merchant) => merchant.name === name).map(({ id }) => id);
}

/** The form names the version that it began with, and a store that has changed since is not written over. */
export function useUpdateTenantMerchant() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const refresh = useMerchantRefresh();
  return useMutation({
    mutationFn: async ({ id, body }: { id: string; body: MerchantForm }) => {
      const session = requireUser(user);
      const [known] = cache.getQueriesData<MerchantDetail>({ queryKey: qk.tenant.merchant(id) });
      await settle<StoredMerchantForm | undefined>({
        record: `store ${id}`,
        wish: body,
        before: known?.[1]?.editor,
        send: async (before) => {
          await updateMerchant(session, id, body);
          return before;
        },
        read: async () => (await getTenantMerchant(session, id)).editor,
        isDone: (now, before) => now !== undefined && isStoredAs(body, now, before),
      });
    },
    onSuccess: (_, { id }) => refresh(id),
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
  const { user } = useAuth();
  const refresh = useMerchantRefresh();
  return useMutation({
    mutationFn: (picture: MerchantPicture) => uploadMerchantPicture(requireUser(user), picture),
    onSuccess: (_, { merchantId }) => refresh(merchantId),
  });
}

/** Ends when the screens show the stores as they are now. */
function useMerchantRefresh() {
  const cache = useQueryClient();
  return (merchantId?: string) =>
    Promise.all([
      cache.invalidateQueries({ queryKey: qk.tenant.merchants() }),
      merchantId && cache.invalidateQueries({ queryKey: qk.tenant.merchant(merchantId) }),
    ]);
}
