/*
 * Runs the support screen against the sandbox server and guards two promises about drafts. A note
 * stays with the ticket it was begun on while links lead elsewhere, and a note begun on incomplete
 * data does not overwrite what the server has. Planned faults and held-back answers create the
 * awkward moments, and the tickets in `world` show what was really saved.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { displayFinancialReference } from '@/finance/financialReference';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../sandbox/server/inTests';
import { SupportCaseMobileScreen } from './SupportCaseMobileScreen';

const { world } = connectSandbox();

const press = async (name: string | RegExp) => {
  await fireEvent.press(screen.getByRole('button', { name }));
  // Dialogs fade out before what was pressed happens.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await settle();
};

test('a message about another case leads there each time, and a half-written note waits for its own', async () => {
  await signIn('support', { locale: 'en' });
  // The first read of the location is refused. The Retry below has to ask again and then show the
  // pickup.
  planFault(world, { path: '/api/support/tickets/ticket-2001/geography', kind: 'refuse' });
  await renderRoutes(
    { 'support/tickets': SupportCaseMobileScreen },
    { initialUrl: '/support/tickets?ticketId=ticket-2001' },
  );
  await settle();
  // The operator knows the ticket by the same reference.
  expect(screen.getAllByText(new RegExp(displayFinancialReference('ticket-2001')))).toHaveLength(2);
  await press('Retry');
  expect(screen.getByText(/Merchant pickup: /)).toBeOnTheScreen();

  await press('Add note');
  await fireEvent.changeText(screen.getByLabelText('Write a case-bound note'), 'The driver has');
  // Stores' tickets belong to their operator, so support does not see them.
  await act(() => router.setParams({ ticketId: 'ticket-2003', notificationId: '1' }));
  await settle();
  expect(screen.getByText('The requested ticket is unavailable for this account.')).toBeOnTheScreen();
  await press('View available tickets');
  // The note belongs to ticket-2001, so its field must not stand here. The button that says it is
  // not sent yet leads back to it, with the text kept.
  expect(screen.queryByLabelText('Write a case-bound note')).toBeNull();
  await press(/not sent yet/);
  expect(screen.getByLabelText('Write a case-bound note')).toHaveDisplayValue('The driver has');

  // The parameters are the same as before. They count as a change only because choosing a ticket
  // has cleared them from the route in between.
  await act(() => router.setParams({ ticketId: 'ticket-2003', notificationId: '1' }));
  await settle();
  expect(screen.getByText('The requested ticket is unavailable for this account.')).toBeOnTheScreen();
});

test('a note that was begun from a list with fewer details leaves the solution of the case as it was', async () => {
  const [solved] = world.support.tickets.filter(({ status }) => status === 'RESOLVED');
  if (!solved) throw new Error('No case is resolved.');
  const { resolutionNotes } = solved;
  const path = '/api/support/tickets';
  // Holds back the details of the case, so that the note is begun while only the list is known.
  const letGo = holdBack(world, `${path}/${solved.id}`, 'GET');
  // The fault replaces the list with an answer of status 200, in which the case has lost its
  // resolution and notes.
  planFault(world, { path, kind: 'refuse', status: 200, body: [{ ...solved, resolutionNotes: null, notes: [] }] });
  await signIn('support', { locale: 'en' });
  await renderRoutes({ 'support/tickets': SupportCaseMobileScreen }, { initialUrl: '/support/tickets' });
  await settle();
  await press('Add note');
  await fireEvent.changeText(screen.getByLabelText('Explain the verified resolution'), 'Called her.');
  // The details arrive when the text is already typed. Saving must not send the missing resolution
  // from the list as if it were the agent's choice.
  letGo();
  await settle();
  await press('Save note');
  // `solved` is the server's own ticket, and its resolution was read before the screen opened. The
  // list of notes has to match in length too, so exactly one note was added.
  expect(solved).toMatchObject({ resolutionNotes, notes: [{ message: 'Called her.' }] });
});
