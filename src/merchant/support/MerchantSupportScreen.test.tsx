/*
 * Runs the support screen against a sandbox server whose `world` the tests read and change
 * directly. Most of them type or press as a user would, while a request is held back, dropped or
 * overtaken by somebody else's change. They then check two things: what the screen shows, and
 * which tickets the sandbox really holds. Timers are advanced by hand, so half a minute of waiting
 * takes no real time.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useSyncExternalStore } from 'react';
import { requireUser } from '@/core/session/guard';
import {
  advanceMerchantWorkspaceRevision,
  getMerchantWorkspaceRevision,
  subscribeMerchantWorkspaceRevision,
} from '@/core/session/merchantWorkspace';
import { signedInSession } from '@/core/session/revision';
import { switchMerchantWorkspace } from '@/network/workspace/merchantWorkspace.queries';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { MerchantSupportScreen } from './MerchantSupportScreen';

// Each pick yields the same PDF, without a picker being opened.
jest.mock('@/platform/documents', () => ({
  pickDocument: async () => ({ uri: 'file:///cache/slip', name: 'slip.pdf', type: 'application/pdf' }),
}));
jest.mock('@/platform/files', () => ({ files: { remove: jest.fn() } }));
// Puts a small in-memory file into the form under the picked name and type, so nothing is read
// from the uri of the pick.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: File) =>
    form.append(field, new File(['%PDF-1.4'], name, { type })),
}));

const { world } = connectSandbox();

/** A dialog comes after the page, so of two buttons with the same name its one is the last. */
const press = async (name: string, role: 'button' | 'tab' = 'button') => {
  // `getAllByRole` throws if nothing matches, so a missing button fails the test instead of being
  // passed over. `slice(-1)` leaves one control to press.
  for (const control of screen.getAllByRole(role, { name }).slice(-1)) await fireEvent.press(control);
  await settle();
  // Lets whatever the press has scheduled within the next second run before the test goes on.
  await act(() => jest.advanceTimersByTimeAsync(1000));
};
const write = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/**
 * Returns the sandbox's own object, not a copy. Tests change it to play a colleague, and look at
 * it later to see what was saved.
 */
const ticketOfStore = () => {
  const ticket = world.support.tickets.find(({ sourceType }) => sourceType === 'MERCHANT');
  if (!ticket) throw new Error('The store has asked nothing.');
  return ticket;
};

/** Mounts the screen anew after a switch to another operator, as the frame of the workspace does. */
function Workspace() {
  // A new revision gives a new key, so React discards the screen with its local state and mounts
  // another. Only what is kept outside the component, such as drafts, can outlast that.
  return (
    <MerchantSupportScreen
      key={useSyncExternalStore(subscribeMerchantWorkspaceRevision, getMerchantWorkspaceRevision)}
    />
  );
}

/**
 * Signing in comes before rendering. With an empty id the screen starts on its first tab with no
 * ticket chosen.
 */
async function open(ticketId: string) {
  await signIn('merchant', { locale: 'en' });
  await renderRoutes(
    { '(merchant)/merchant-support': Workspace },
    { initialUrl: `/merchant-support?ticketId=${ticketId}` },
  );
  await settle();
}

test('an answer outlasts a look at another ticket, and a new one that is confirmed late', async () => {
  const ticket = ticketOfStore();
  // The copy has its own id and subject but keeps the status, hence the button `Printer · New`.
  world.support.tickets.push({ ...ticket, id: 'other', subject: 'Printer' });
  await open(ticket.id);
  await write('Add information', 'It is the order of Monday.');
  await press('Printer · New');
  // Answers are kept by ticket id, so the text for the first ticket must not appear under the
  // second.
  expect(screen.getByLabelText('Add information')).toHaveDisplayValue('');

  await press('New ticket', 'tab');
  await write('Subject', 'Opening hours');
  await write('Description', 'They are wrong.');
  // The request stays held until `letGo` is called. Meanwhile the user leaves the form and returns
  // to the first ticket.
  const letGo = holdBack(world, '/api/merchant/support/tickets', 'POST');
  await press('Submit ticket');
  await press('Tickets', 'tab');
  await press(`${ticket.subject} · New`);
  letGo();
  await settle();
  // The late ticket joins the list but does not open, since the user has left the tab of the form.
  // The answer to the first ticket is therefore still on view.
  expect(screen.getByRole('button', { name: 'Opening hours · New' })).toBeOnTheScreen();
  expect(screen.getByLabelText('Add information')).toHaveDisplayValue('It is the order of Monday.');
});

test('a ticket that is sent again while a slow server still works on it is there once', async () => {
  await open(ticketOfStore().id);
  await press('New ticket', 'tab');
  await write('Subject', 'Slow day');
  await write('Description', 'Nothing moves.');
  const letGo = holdBack(world, '/api/merchant/support/tickets', 'POST');
  await press('Submit ticket');
  // The first request is still held when the screen gives up waiting, so the second press sends
  // the same text while the outcome of the first is open.
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  expect(screen.getByText(/^Not confirmed/)).toBeOnTheScreen();
  await press('Submit ticket');
  letGo();
  await settle();
  // Both requests have now been let through, and they must have made one ticket between them.
  expect(world.support.tickets.filter(({ subject }) => subject === 'Slow day')).toHaveLength(1);
});

test('a question waits for the operator for whom it was written, and stays while the operator is not known', async () => {
  // Gives the store a second operator to switch to.
  world.relationships.push({ id: 'homs', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
  const subject = () => screen.getByLabelText('Subject');
  const switchTo = async (tenantId: string) => {
    // The new revision remounts the screen. It then starts on the tab that the address asks for,
    // which is why the form has to be opened again afterwards.
    await act(async () => {
      await switchMerchantWorkspace(requireUser(signedInSession()), tenantId);
      advanceMerchantWorkspaceRevision();
    });
    await settle();
    await press('New ticket', 'tab');
  };
  await open(ticketOfStore().id);
  await press('New ticket', 'tab');
  await write('Subject', 'Opening hours');
  await switchTo('tenant-homs');
  // The subject belongs to the draft for the first operator. It is hidden here, not lost, and is
  // back after the return below.
  expect(subject()).toHaveDisplayValue('');
  await switchTo('tenant-damascus');
  expect(subject()).toHaveDisplayValue('Opening hours');

  // With two reads of the workspace dropped, the screen does not learn at once who the operator
  // is. Text typed in that time must still be there when the operator is known.
  planFault(world, { path: '/api/merchant/tenant-relationships/workspace', method: 'GET', kind: 'drop', next: 2 });
  await switchTo('tenant-homs');
  await write('Subject', 'Menu');
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await settle();
  expect(subject()).toHaveDisplayValue('Menu');
});

test('a ticket of which the server tells little is on view, and is about the store', async () => {
  // Category and priority are missing. The card still shows `Store · Medium`, so both have been
  // filled in by the time it is drawn.
  const few = [{ id: 'few', subject: 'Printer', status: 'NEW' }];
  planFault(world, { path: '/api/merchant/support/tickets', method: 'GET', kind: 'refuse', status: 200, body: few });
  await open('');
  await press('Tickets', 'tab');
  expect(screen.getByRole('button', { name: 'Printer · New' })).toBeOnTheScreen();
  expect(screen.getByText('Store · Medium')).toBeOnTheScreen();
});

test('a question that was asked before and is lost on its way is not reported as sent', async () => {
  const { id, subject, description } = ticketOfStore();
  const path = '/api/merchant/support/tickets';
  // Two reads of the list fail, and the question typed next has the same words as a ticket that
  // the store already has. That older ticket must not pass for proof that the new one arrived.
  planFault(world, { path, method: 'GET', kind: 'drop', next: 2 });
  await open(id);
  await press('New ticket', 'tab');
  await write('Subject', subject);
  await write('Description', description);
  planFault(world, { path, method: 'POST', kind: 'drop' });
  await press('Submit ticket');
  expect(screen.getByText(/^Not confirmed/)).toBeOnTheScreen();
  await press('Submit ticket');
  // One ticket was there before and one comes from the second press. The dropped request added
  // none.
  expect(world.support.tickets.filter((ticket) => ticket.subject === subject)).toHaveLength(2);
});

test('a ticket that a colleague has changed is deleted once it has been read again', async () => {
  const ticket = ticketOfStore();
  await open(ticket.id);
  // Moves the ticket to a newer version than the one on the screen, as a colleague's change would.
  ticket.updatedAt = world.clock.version(ticket.updatedAt);
  // The first press opens the dialog, the second confirms in it, and `OK` closes the message that
  // the deletion failed.
  for (const name of ['Delete ticket', 'Delete ticket', 'OK']) await press(name);
  expect(world.support.tickets.includes(ticket)).toBe(true);
  // By now the screen has the newer version, so the same two presses succeed.
  for (const name of ['Delete ticket', 'Delete ticket']) await press(name);
  expect(world.support.tickets.includes(ticket)).toBe(false);
});

test('a colleague’s correction is not replaced unseen, and the next press saves what is then on view', async () => {
  const ticket = ticketOfStore();
  await open(ticket.id);
  // Typing ties the answer to the version that is on view at this moment.
  await write('Subject', 'Payout of Monday');
  const corrected = { subject: 'Payout of Sunday', description: 'It is 12,000 short.' };
  Object.assign(ticket, corrected, { updatedAt: world.clock.version(ticket.updatedAt) });
  // Shows the correction, but the answer stays tied to the older version. The first save is
  // therefore refused and the correction stands. The refusal unties the answer, so the second save
  // goes through and changes only the subject.
  await press('Refresh');
  await press('Save update');
  expect(ticket).toMatchObject(corrected);
  await press('Save update');
  expect(ticket).toMatchObject({ subject: 'Payout of Monday', description: 'It is 12,000 short.' });
});

test('a file that was not sent is never taken for the answer that was, nor the other way round', async () => {
  await open(ticketOfStore().id);
  // Each call makes one upload fail, so it is repeated before each attempt.
  const lose = () => planFault(world, { path: '/api/support/uploads', kind: 'drop' });
  const messages = () =>
    screen.queryAllByText(/^(Ticket updated|This was not sent)/).map(({ props }) => props.children);
  for (const note of ['The till is closed.', 'The till is open.']) {
    await write('Add information', note);
    await press('Save update');
    // Comparing the whole list also proves that the earlier message is gone: exactly one may be on
    // view.
    expect(messages()).toEqual([expect.stringMatching(/^Ticket updated/)]);
    lose();
    await press('Attach file');
    expect(messages()).toEqual([expect.stringMatching(/^This was not sent/)]);
  }
  // No fault is planned this time, so the file arrives and its name appears.
  await press('Attach file');
  expect(screen.getByText(/slip\.pdf/)).toBeTruthy();
});
