/*
 * Runs the hooks that create, update and illustrate a store against a sandbox server, and checks
 * both what the server's `world` holds and what the lists on the client show afterwards. Each test
 * signs in as a tenant, renders the hooks once through `openEditor` and then calls their
 * mutations. `planFault` disturbs chosen requests beforehand, so the tests can tell a request that
 * was carried out from one whose answer arrived. The query cache is shared by the tests of this
 * module and is cleared after each.
 */
import { act, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import type { FormFile } from '@/platform/formFile';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import {
  useCreateTenantMerchant,
  useUpdateTenantMerchant,
  useUploadTenantMerchantMedia,
} from './merchantEditor.queries';
import { merchantBody, type TenantMerchantDraft, tenantMerchantDraftOf } from './merchantForm';
import { useTenantMerchantDetails, useTenantMerchants } from './partners.queries';

/**
 * Jest moves `jest.mock` calls above the imports and lets their factories refer to outer variables
 * only if the name begins with `mock`. `useAuth` reads the variable when it is called, so it sees
 * the session that `beforeEach` assigns later.
 */
let mockAuth: { user: MobileSession | null };
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { uri, name, type }: FormFile) =>
    form.append(field, new File([uri], name, { type })),
}));

let world: World;
beforeEach(async () => {
  ({ world } = connectSandbox());
  mockAuth = { user: await signIn('tenant') };
});
afterEach(() => queryClient.clear());

const terms = {
  status: 'ACTIVE',
  codEnabled: true,
  cityIds: [],
  zoneIds: [],
  coveredZipCodes: [],
  deliveryRate: { type: 'FIXED', value: 9_000 },
};

/**
 * One render holds the two reads and the three mutations. `result.current` is replaced at each
 * render, so the tests read `editor.current` anew instead of keeping its fields.
 */
async function openEditor() {
  const { result } = await renderReads(() => ({
    list: useTenantMerchants().data?.merchants,
    stored: useTenantMerchantDetails('store-yasmin').data?.editor,
    create: useCreateTenantMerchant().mutateAsync,
    update: useUpdateTenantMerchant().mutateAsync,
    upload: useUploadTenantMerchantMedia().mutateAsync,
  }));
  // Waits until neither read is undefined. A `stored` of null would pass, because it means that
  // the server sent no form; hence the `?? undefined` where the draft is made.
  await waitFor(() => expect([result.current.list, result.current.stored]).not.toContain(undefined));
  return result;
}

test('a store whose answer got lost is created once, and stands in the list', async () => {
  const editor = await openEditor();
  const { length } = world.stores;
  const owner = { ownerName: 'Nada', ownerEmail: 'nada@devid.example', storeCategoryId: 'coffee' };
  planFault(world, { path: '/api/tenant/merchants', method: 'POST', kind: 'dropAnswer' });
  const body = { ...terms, ...owner, name: 'Nada’s second' };
  // `known` is the list from before the creation. Although the answer to the POST is lost,
  // `create` must resolve with the id of the store that was added.
  const id = await act(() => editor.current.create({ body, form: 'first', known: editor.current.list }));
  expect(world.stores).toHaveLength(length + 1);
  expect(world.stores.at(-1)?.id).toBe(id);
  // The list polls every 30 seconds, much longer than `waitFor` waits by default, so the creation
  // itself must bring the store into the list.
  await waitFor(() => expect(editor.current.list?.some((merchant) => merchant.id === id)).toBe(true));
});

test('a store whose answer got lost is created once, also where the list shows it only later', async () => {
  const editor = await openEditor();
  const { length } = world.stores;
  const owner = { ownerName: 'Nada', ownerEmail: 'nada@devid.example', storeCategoryId: 'coffee' };
  const store = { body: { ...terms, ...owner, name: 'Nada’s second' }, form: 'first', known: editor.current.list };
  const path = '/api/tenant/merchants';
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  // Despite its kind, this planned answer has status 200 and carries the list from before the
  // creation. The new store therefore cannot be found in it.
  planFault(world, {
    path,
    method: 'GET',
    kind: 'refuse',
    status: 200,
    body: { merchants: editor.current.list },
    next: 9,
  });
  // The first call cannot tell whether the store exists and rejects. The second passes the same
  // object, with the same `form` and `known`, and must end with the store that is already there.
  await act(() => expect(editor.current.create(store)).rejects.toThrow());
  const id = await act(() => editor.current.create(store));
  // `toMatchObject` compares the length of arrays too, so this fails if a second store was added.
  expect(world.stores.slice(length)).toMatchObject([{ id }]);
});

test('what the operator decides about a store is not written over by an older form', async () => {
  const editor = await openEditor();
  const first = editor.current.stored?.version;
  const form = tenantMerchantDraftOf(editor.current.stored ?? undefined);
  const save = (changed: Partial<TenantMerchantDraft>, expectedVersion: unknown) => {
    // `merchantBody` gives undefined for a number that cannot be read. The fallback satisfies the
    // type, as the fees typed here are readable.
    const body = merchantBody({ ...form, ...changed }) ?? { name: '' };
    return editor.current.update({ id: 'store-yasmin', body: { ...body, expectedVersion } });
  };
  const fee = (deliveryRateValue: string) => ({ deliveryRateValue });
  await act(() => save(fee('9000'), first));
  await act(() => expect(save(fee('12000'), first)).rejects.toMatchObject({ status: 409 }));
  // The fee equals the stored 9000, yet the save is still refused: a stale version must not pass
  // because one field happens to agree while another differs.
  await act(() => expect(save({ ...fee('9000'), codEnabled: false }, first)).rejects.toMatchObject({ status: 409 }));
  const feeOf = () => editor.current.list?.find(({ id }) => id === 'store-yasmin')?.deliveryRate?.value;
  await waitFor(() => expect(feeOf()).toBe(9_000));

  planFault(world, { path: '/api/tenant/merchants/store-yasmin', method: 'PATCH', kind: 'dropAnswer' });
  // Takes the version as it stands now, since `first` is refused after the first save. The save
  // must resolve although its answer is dropped.
  await act(() => save(fee('11000'), editor.current.stored?.version));
  await waitFor(() => expect(feeOf()).toBe(11_000));
});

test('a picture is kept for a store of the operator, and for no other', async () => {
  const editor = await openEditor();
  const upload = (merchantId: string) => editor.current.upload({ type: 'logo', merchantId, uri: 'file:///gallery/1' });
  await act(() => upload('store-yasmin'));
  // Neither the uri nor the call names a type, and the file is still stored as a JPEG.
  expect([...world.files.values()]).toMatchObject([{ type: 'image/jpeg' }]);
  await act(() => expect(upload('store-of-nobody')).rejects.toMatchObject({ status: 404 }));
});
