/*
 * Runs the support screen against a sandbox server whose `world` is renewed before each test. A
 * test changes that world directly, works the screen through its labels and button names, and then
 * checks the screen, the ticket objects that the server holds, or both. Tickets added before
 * `open` are there for the first read; those added afterwards arrive with a refresh. Where timers
 * matter, the fake clock is moved on by a second.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { latestFirst } from '../../../sandbox/support/tickets';
import { TenantSupportScreen } from './TenantSupportScreen';

let world: World;
beforeEach(() => {
  ({ world } = connectSandbox());
});

/** A sheet or dialog comes after the page, so of two buttons with the same name its one is the last. */
const press = async (name: string) => {
  // `getAllByRole` throws when no button has the name, so the loop runs exactly once.
  for (const control of screen.getAllByRole('button', { name }).slice(-1)) await fireEvent.press(control);
  await settle();
};
const write = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

async function open() {
  await signIn('tenant', { locale: 'en' });
  await renderRoutes({ '(tenant)/tenant-support': TenantSupportScreen }, { initialUrl: '/tenant-support' });
  await settle();
}

/** Adds a store's ticket that stands first in the list. */
function add(subject: string) {
  const { tickets } = world.support;
  const store = tickets.find(({ sourceType }) => sourceType === 'MERCHANT');
  const [latest] = latestFirst(tickets);
  if (!store || !latest) throw new Error('No store has asked anything.');
  // A copy of a store's ticket with its own `notes` array, so that an answer to it does not land
  // on the original. The subject doubles as the id. The caller gets the same object that the
  // server lists, and can read from it what the server has written.
  const ticket = { ...store, id: subject, subject, notes: [], updatedAt: world.clock.version(latest.updatedAt) };
  tickets.push(ticket);
  return ticket;
}

test('an answer stays with its ticket while the operator searches and asks the platform', async () => {
  const printer = add('Printer');
  await open();
  await press('Triage: Printer');
  await write('Note', 'Which model?');
  // Nothing matches, so the list is empty and only the begun answer keeps Printer on view.
  await write('Search by subject, reporter, or reference...', 'no such ticket');

  await press('Request platform support');
  await write('Subject', 'Printers');
  await write('How can we help?', 'Which ones do you support?');
  await press('Send support request');
  // Creating the request switched the list to the operator's own requests and cleared the search.
  // The ticket on view is still Printer, because its answer was touched, and so "Save changes"
  // below belongs to it.
  expect(screen.getByRole('button', { name: 'Printers · New' })).toBeOnTheScreen();
  await press('Save changes');
  expect(printer.notes.map(({ message }) => message)).toEqual(['Which model?']);
});

test('a request to the platform joins the list of its kind, although nothing can be read after it', async () => {
  await open();
  await fireEvent.press(screen.getByRole('tab', { name: 'Escalation' }));
  await settle();
  await press('Request platform support');
  await write('Subject', 'Printers');
  await write('How can we help?', 'Which ones do you support?');
  // Set up just before sending and for GET only: the reads that follow are dropped while the
  // creation gets through, so the new row has to come from the answer to the creation.
  planFault(world, { path: '/api/tenant/support', method: 'GET', kind: 'drop', next: 99 });
  await press('Send support request');
  expect(screen.getByRole('button', { name: 'Printers · New' })).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('tab', { name: 'Incoming' }));
  await settle();
  expect(screen.queryByRole('button', { name: 'Printers · New' })).toBeNull();
});

test('a ticket that the server lists twice is one ticket, and its files can be opened, however they are named', async () => {
  const printer = add('Printer');
  const files = [
    { fileName: 'cable.jpg', url: '/api/documents/doc_7', type: 'image/jpeg' },
    { label: 'Invoice', url: '/api/documents/doc_8', type: 'application/pdf' },
    { name: 'Receipt.PDF', url: '/api/documents/doc_9' },
    { name: 'Photo', url: '/api/documents/doc_10' },
  ];
  // `Object.assign` returns `printer` itself, which `add` has already put in the list, so the
  // server now lists the same id twice.
  world.support.tickets.push(Object.assign(printer, { attachments: files }));
  await open();
  expect(screen.getAllByRole('button', { name: 'Printer · New' })).toHaveLength(1);
  expect(screen.getByRole('button', { name: 'Preview: cable.jpg' })).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Preview: Invoice' })).toBeOnTheScreen();
  const types = screen.getAllByText(/^(PDF|JPEG)$/).map(({ props }) => props.children);
  // The first two files state their type. 'Receipt.PDF' has none and goes by its ending, whatever
  // the case of the letters; 'Photo' has neither and counts as JPEG.
  expect(types).toEqual(['JPEG', 'PDF', 'PDF', 'JPEG']);
});

test('the ticket that is passed on is the one that was on view, although another has come in', async () => {
  const printer = add('Printer');
  await open();
  await press('Escalate to platform');
  const letGo = holdBack(world, '/api/tenant/support/tickets', 'GET');
  await fireEvent.press(screen.getByRole('button', { name: 'Refresh' }));
  // Comes in while the refresh is held back and the sheet is already open for Printer. Once the
  // list arrives, Scanner stands first in it, which must not change the ticket that is passed on.
  const scanner = add('Scanner');
  letGo();
  await settle();
  expect(screen.getByRole('button', { name: 'Scanner · New' })).toBeOnTheScreen();
  expect(screen.getByText('Whoever opened the ticket reads what you write here.')).toBeOnTheScreen();
  await write('Escalation reason (optional)', 'It is yours.');
  await press('Escalate to platform');
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect([printer, scanner].map(({ escalatedToSuperAdmin }) => escalatedToSuperAdmin)).toEqual([true, false]);
  // In the list and on the ticket, whose status is still "New".
  expect(screen.getAllByText('Escalated: platform support answers this now.')).toHaveLength(2);
});

test('a ticket stays on view while others arrive, and an answer leaves its solution as it was', async () => {
  const printer = Object.assign(add('Printer'), { status: 'RESOLVED', resolutionNotes: 'Changed the cable.' });
  await open();
  add('Scanner');
  await press('Refresh');
  expect(screen.getByRole('button', { name: 'Scanner · New' })).toBeOnTheScreen();
  // The bare name belongs to the button on the ticket itself, since a row's button also names its
  // subject, as in 'Triage: Printer'. The note therefore goes to whichever ticket is on view.
  await press('Triage');
  await write('Note', 'Glad that it works.');
  await press('Save changes');
  expect(printer.notes.map(({ message }) => message)).toEqual(['Glad that it works.']);
  expect(printer.resolutionNotes).toBe('Changed the cable.');
});

test('a ticket that a colleague has solved behind the open sheet is passed on only after a look at it', async () => {
  const printer = add('Printer');
  await open();
  await press('Escalate to platform');
  await write('Escalation reason (optional)', 'It is yours.');
  // Changes the ticket on the server only, with a new version. The refresh then brings the solved
  // ticket in behind a sheet that was opened for the unsolved one.
  Object.assign(printer, { status: 'RESOLVED', updatedAt: world.clock.version(printer.updatedAt) });
  await press('Refresh');
  await press('Escalate to platform');
  expect(printer.escalatedToSuperAdmin).toBe(false);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(screen.queryByLabelText('Escalation reason (optional)')).toBeNull();

  // Closes the notice, opens the sheet again and confirms in it. The reason is not typed a second
  // time: the draft has kept it through the refused attempt.
  for (const name of ['OK', 'Escalate to platform', 'Escalate to platform']) {
    await press(name);
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
  expect(printer.notes.map(({ message }) => message)).toEqual(['It is yours.']);
});

test('a question to a store is asked where the store can answer it, and its order is on view', async () => {
  const printer = Object.assign(add('Printer'), { status: 'IN_PROGRESS', relatedOrderId: '#26010361' });
  await open();
  expect(screen.getByText(/#26010361/)).toBeOnTheScreen();
  await press('Triage');
  await write('Note', 'Which model?');
  // The hint goes with the chosen status: it shows for 'In progress' and disappears on choosing
  // 'Under review', before anything is saved.
  expect(screen.getByText('To ask it something, choose Under review.')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('radio', { name: 'Under review' }));
  expect(screen.queryByText('To ask it something, choose Under review.')).toBeNull();
  await press('Save changes');
  expect(printer.status).toBe('UNDER_REVIEW');
});
