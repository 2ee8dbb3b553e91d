/*
 * Drives the invoice screen against a sandbox server and checks what becomes of a payment
 * reference when an answer is lost, late or refused, or when the stored notes change meanwhile.
 * Each test opens an overdue invoice, types into the field and presses save. The screen is then
 * compared with `world.invoiceNotes`, which holds what the server has stored. Faults and held
 * answers are set up before the press that they are to affect.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { TENANT } from '../../../sandbox/accounts/tenant';
import { invoicesOf } from '../../../sandbox/finance/tenantBilling.routes';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { TenantInvoiceDetailScreen } from './TenantInvoiceDetailScreen';

// The waits of up to 15 seconds below are stepped through by hand, so the clock has to be faked
// before a screen starts its timers.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Tabs = () => (
  <WorkspaceTabs
    tabs={[]}
    hiddenRoutes={['invoices/[id]']}
    barHeight={72}
    spaceBelow={12}
    barStyle={{}}
    labelStyle={{}}
  />
);

async function open() {
  const { world } = connectSandbox();
  const overdue = invoicesOf(world, TENANT.id).find(({ status }) => status === 'OVERDUE');
  if (!overdue) throw new Error('No invoice is overdue.');
  await signIn('tenant');
  await renderRoutes(
    { '(tenant)/_layout': Tabs, '(tenant)/invoices/[id]': TenantInvoiceDetailScreen },
    { initialUrl: `/invoices/${overdue.id}` },
  );
  // The invoice arrives after the first render. Without this wait, `reference()` would throw
  // because the field is not there yet.
  await waitFor(() => screen.getByLabelText('Payment reference'));
  return { world, id: overdue.id };
}

const reference = () => screen.getByLabelText('Payment reference');

const save = () => press('Save changes');

test('a reference is kept although the answer is lost, and a paid invoice takes no other', async () => {
  const { world, id } = await open();
  // The spaces are typed on purpose: the stored value is expected without them.
  await fireEvent.changeText(reference(), ' TRX-77 ');
  planFault(world, { path: `/api/tenant/billing/invoices/${id}`, method: 'PATCH', kind: 'dropAnswer' });
  await save();
  await waitFor(() => screen.getByText('The changes are saved.'));
  expect(world.invoiceNotes.get(id)).toMatchObject({ paymentReference: 'TRX-77', tenantNote: '' });

  // An hour on the sandbox's clock, after which the server answers that the invoice is paid.
  world.clock.moveBy(3_600_000);
  await fireEvent.changeText(reference(), 'TRX-78');
  await save();
  await waitFor(() => screen.getByText('A paid invoice can no longer be edited.'));
  // Once the invoice is known to be paid, the field shows the stored notes and ignores the draft
  // 'TRX-78'.
  expect(reference().props.value).toBe('TRX-77');
  expect(world.invoiceNotes.get(id)).toMatchObject({ paymentReference: 'TRX-77' });
});

test('whoever was slower than a colleague sees what saving would replace', async () => {
  const { world, id } = await open();
  await fireEvent.changeText(reference(), 'TRX-77');
  // Written straight into the store, so the open screen still compares with the notes it had
  // loaded before.
  world.invoiceNotes.set(id, { paymentReference: 'TRX-12', tenantNote: 'By Rana', at: world.clock.text() });
  await save();
  await waitFor(() => screen.getByText('Payment reference: TRX-12 → TRX-77'));
  // This press comes too soon after the replaced values appeared and must not count, so TRX-12
  // stays.
  await save();
  expect(world.invoiceNotes.get(id)).toMatchObject({ paymentReference: 'TRX-12' });
  await act(() => jest.advanceTimersByTimeAsync(2000));
  await save();
  await waitFor(() => screen.getByText('The changes are saved.'));
  // The colleague's note survives because the draft holds only the field that was typed into.
  expect(world.invoiceNotes.get(id)).toMatchObject({ paymentReference: 'TRX-77', tenantNote: 'By Rana' });
});

test('a reference typed in Arabic digits is one that a bank can find, and a late answer says that it is there', async () => {
  const { world, id } = await open();
  await fireEvent.changeText(reference(), 'TRX-٧٧');
  const answerNow = holdBack(world, `/api/tenant/billing/invoices/${id}`, 'PATCH');
  await save();
  // After 15 seconds without an answer the outcome is open, neither saved nor refused.
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  await waitFor(() => screen.getByText(/^Not confirmed/));
  answerNow();
  // No second press is needed: the screen notices that the stored notes now equal the typed ones.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await waitFor(() => screen.getByText('The changes are saved.'));
  expect(world.invoiceNotes.get(id)).toMatchObject({ paymentReference: 'TRX-77' });
});

test('what is typed while the first text is being saved is not taken for a change of somebody else', async () => {
  const { world, id } = await open();
  await fireEvent.changeText(reference(), 'TRX-7');
  const answerNow = holdBack(world, `/api/tenant/billing/invoices/${id}`, 'PATCH');
  await save();
  // The request already carries 'TRX-7', so this text exists only in the draft.
  await fireEvent.changeText(reference(), 'TRX-77');
  answerNow();
  await waitFor(() => expect(world.invoiceNotes.get(id)).toMatchObject({ paymentReference: 'TRX-7' }));
  await settle();
  expect(reference().props.value).toBe('TRX-77');
  // This line would appear if the user's own saved 'TRX-7' were compared with the notes from
  // before the save.
  expect(screen.queryByText('Payment reference: TRX-7 → TRX-77')).toBeNull();
});

test('whoever looks at another invoice by the time that saving is refused hears of it there', async () => {
  const { world, id } = await open();
  await fireEvent.changeText(reference(), 'TRX-77');
  const answerNow = holdBack(world, `/api/tenant/billing/invoices/${id}`, 'PATCH');
  await save();
  const [newest] = invoicesOf(world, TENANT.id);
  await act(() => router.push({ pathname: '/(tenant)/invoices/[id]', params: { id: newest?.id ?? '' } }));
  await waitFor(() => screen.getByText(new RegExp(newest?.invoiceNumber ?? '-')));
  // Stored while the request is held back, so releasing it ends in a refusal.
  world.invoiceNotes.set(id, { paymentReference: 'TRX-12', tenantNote: '', at: world.clock.text() });
  answerNow();
  await waitFor(() => screen.getByText('Unable to update invoice.'));
  // The message has to name the invoice that was being saved, not the one on view. An id such as
  // 'invoice-5' is looked for as 'INV-5'.
  screen.getByText(id.replace('invoice', 'INV'));
  // Drafts are kept per invoice, so the text typed for the first one must not show up here.
  expect(reference().props.value).toBe('');
});
