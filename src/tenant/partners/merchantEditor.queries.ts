import { afterSending, beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import { useCommand } from '@/ui/commands/useCommand';
import type { StoredMerchantForm, TenantMerchantDetail } from './merchantDetail';
import {
  createMerchant,
  type MerchantBody,
  type MerchantPicture,
  updateMerchant,
  uploadMerchantPicture,
} from './merchantEditor.api';
import { merchantBody, tenantMerchantDraftOf } from './merchantForm';
import type { TenantMerchant } from './partners';
import { getTenantMerchant, listTenantMerchants } from './partners.api';

type NewStore = {
  body: MerchantBody;
  /** Id of the form, which can create only one store, however often it is sent. */
  form: string;
  /** The stores that existed before the form was first sent. */
  known: KnownStore[] | undefined;
};
type KnownStore = Pick<TenantMerchant, 'id' | 'name'>;

/** The store of this name that did not exist before. */
export function findNewStore(stores: KnownStore[] = [], name: string, before: KnownStore[]): KnownStore | undefined {
  return stores.find((store) => sameText(store.name, name) && !before.some(({ id }) => id === store.id));
}

/** Resolves to the id of the new store. After a lost answer, it is found in the list by its name. */
export function useCreateTenantMerchant() {
  return useCommand<NewStore, string | undefined>({
    role: 'tenant',
    // Only one store can be created at a time: until the list has been read again, a second form would create the same
    // store once more.
    lock: () => 'new store',
    plan: async (session, { body, form, known }) => {
      const listStores = async (): Promise<KnownStore[]> => (await listTenantMerchants(session)).merchants;
      const before = known ?? (await beforeSending(listStores()));
      const after = await runCommand({
        record: 'new store',
        intent: body,
        before,
        form,
        send: async (earlier, keyFor) => [
          ...earlier,
          { id: await createMerchant(session, body, keyFor(body)), name: body.name },
        ],
        read: listStores,
        isDone: (now) => findNewStore(now, body.name, before) !== undefined,
      });
      return findNewStore(after, body.name, before)?.id;
    },
    changes: () => [qk.tenant.merchants()],
  });
}

type StoreChange = { id: string; body: MerchantBody };

/** The request names the version that the form began with, so the server refuses to overwrite a later change. */
export function useUpdateTenantMerchant() {
  return useCommand<StoreChange, TenantMerchantDetail | undefined>({
    role: 'tenant',
    shownBy: ({ id }) => qk.tenant.merchant(id),
    plan: (session, { id, body }, shown) => ({
      record: `store ${id}`,
      intent: { ...body, expectedVersion: undefined },
      before: shown,
      send: async () => {
        await updateMerchant(session, id, body);
        return afterSending(getTenantMerchant(session, id));
      },
      read: () => getTenantMerchant(session, id),
      isDone: (now, before) => Boolean(now?.editor && isStoredAs(body, now.editor, before?.editor)),
    }),
    changes: () => [qk.tenant.merchants()],
  });
}

/**
 * Whether this change has been saved. A new version alone is no proof: it may be the change of a colleague, because of
 * which this one was refused. What is stored is compared as the form would send it: the form fills in what is missing.
 */
function isStoredAs(
  { expectedVersion, ...body }: MerchantBody,
  now: StoredMerchantForm,
  before: TenantMerchantDetail['editor'],
): boolean {
  const forms = [now, before].map((stored) => stored && merchantBody(tenantMerchantDraftOf(stored)));
  return (
    expectedVersion !== now.version &&
    Object.entries(body).every(([key, value]) => forms.some((form) => sameText(value, form?.[key])))
  );
}

export function useUploadTenantMerchantMedia() {
  return useCommand({
    role: 'tenant',
    plan: (session, picture: MerchantPicture) => uploadMerchantPicture(session, picture),
    changes: ({ merchantId }) => [qk.tenant.merchants(), qk.tenant.merchant(merchantId)],
  });
}
