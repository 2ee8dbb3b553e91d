/*
 * Plays out how a tenant decides on driver applications, by rendering the list and detail screens
 * against a sandbox server whose records the tests can reach. Each test calls `open` to connect
 * the sandbox, sign in and get the applicant's record, then `show` to render a route. Between
 * presses, several tests alter the sandbox records directly, which stands for a colleague or the
 * applicant acting while the screen is open. Outcomes are read from the screen, and in some tests
 * also from the same record in the sandbox.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { judgeDocument } from '../../../sandbox/accounts/applicationReview';
import { addDocument } from '../../../sandbox/accounts/applications';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { applicationsKey } from './applications.queries';
import { TenantDriverRequestsScreen } from './TenantApplicationsScreen';
import { TenantDriverRequestDetailScreen } from './TenantDriverRequestDetailScreen';

/**
 * Rendering is left to the returned `show`, so that a test can plan faults or add records before
 * the first read. `application` is the very object held in `world.applications`, so a test can
 * change it there and later read the server's decision from it.
 */
async function open(account = 'tenant') {
  const { world } = connectSandbox();
  const application = world.applications.find(({ accountId }) => accountId === 'driver-applicant');
  if (!application) throw new Error('Somebody has applied.');
  await signIn('tenant', { account });
  const screens = {
    '(tenant)/driver-requests/index': TenantDriverRequestsScreen,
    '(tenant)/driver-requests/[id]': TenantDriverRequestDetailScreen,
  };
  return { world, application, show: (path: string) => renderRoutes(screens, { initialUrl: path }) };
}

/**
 * `getByRole` throws if the button is missing or occurs twice, so an absent button fails the test
 * and does not pass as an enabled one.
 */
const isBlocked = (name: string) => screen.getByRole('button', { name }).props.accessibilityState.disabled;

test('a driver is let in with a kind of work, a payout that can be paid, and accepted documents only', async () => {
  const { world, application, show } = await open();
  await show(`/driver-requests/${application.id}`);
  await waitFor(() => screen.getByText('Before approving this driver'));
  await fireEvent.press(screen.getByRole('radio', { name: 'Contractor' }));
  // The verdicts are set in the sandbox, without the screen taking part. One press on the screen
  // then suffices for Approve to open, once the new state has been read.
  for (const document of application.documents) judgeDocument(world, application, document, 'ACCEPTED');
  await press('Accept document: Driving license');
  await waitFor(() => expect(isBlocked('Approve')).toBe(false));

  const payout = screen.getByDisplayValue('60');
  // The field starts as a percentage, at 60. A share of 150 is too high and blocks Approve, while
  // the same 150 is accepted further down as a fixed amount.
  await fireEvent.changeText(payout, '150');
  expect(isBlocked('Approve')).toBe(true);
  // A percentage that was typed must not become an amount.
  await fireEvent.press(screen.getByRole('radio', { name: 'Fixed' }));
  // The emptied field blocks Approve by itself, so a payout has to be typed anew after the kind
  // was switched.
  expect(payout.props.value).toBe('');
  expect(isBlocked('Approve')).toBe(true);
  await fireEvent.changeText(payout, '150');
  expect(isBlocked('Approve')).toBe(false);
});

test('what a colleague has said of a document meanwhile is not replaced unseen, and the comment stays typed', async () => {
  const { world, application, show } = await open();
  await show(`/driver-requests/${application.id}`);
  const field = await waitFor(() => screen.getByLabelText('Explain the requested correction: Identity document'));
  await fireEvent.changeText(field, 'Too dark');
  const identity = application.documents.find(({ type }) => type === 'ID');
  // This has to happen after the field was found. With the verdict in place before the first read,
  // the screen would already know it and there would be no conflict to report.
  if (identity) judgeDocument(world, application, identity, 'ACCEPTED');
  await press('Request replacement: Identity document');
  await waitFor(() => screen.getByText(/^This has changed meanwhile/));
  // `toMatchObject` fails on undefined, so the condition above cannot hide a missing identity
  // document. The null comment shows that "Too dark" was not stored along with the refused
  // request.
  expect(identity).toMatchObject({ reviewStatus: 'ACCEPTED', reviewComment: null });
  expect(field.props.value).toBe('Too dark');
});

test('an applicant is not rejected for a picture that he has replaced since, while an accepted one changes nothing', async () => {
  const { world, application, show } = await open();
  await show(`/driver-requests/${application.id}`);
  const reason = await waitFor(() => screen.getByLabelText('Reason'));
  await fireEvent.changeText(reason, 'The licence is too dark');
  // The first Reject runs into this fault and the application stays pending. The presses in the
  // loop therefore repeat an attempt that has failed once, and must still be checked against the
  // newer picture.
  planFault(world, { path: `/api/tenant/driver-applications/${application.id}/reject`, kind: 'drop' });
  await press('Reject');
  await press('OK');
  // Two rounds are needed: a warning about `bright.jpg` must not count as consent to reject after
  // `brighter.jpg` has arrived.
  for (const fileName of ['bright.jpg', 'brighter.jpg']) {
    addDocument(application, 'LICENSE', { fileName, mimeType: 'image/jpeg', sizeBytes: 50_000 }, world.clock.text());
    application.updatedAt = world.clock.version(application.updatedAt);
    // The screen's data is read again before Reject is pressed, so the warning has to come even
    // though the newer picture has already been fetched.
    await act(() => queryClient.invalidateQueries());
    await settle();
    await press('Reject');
    await waitFor(() => screen.getByText(/^This has changed meanwhile/));
    await press('OK');
  }
  expect(application.status).toBe('PENDING');

  await fireEvent.changeText(reason, 'The licence has run out');
  // Accepting a document from this screen is the user's own act, so the Reject that follows goes
  // through without the warning seen in the loop.
  await press('Accept document: Vehicle plate');
  await press('Reject');
  expect(application.status).toBe('REJECTED');

  // The reason shown for the rejected application must be the text typed last, not "too dark" from
  // the earlier attempts.
  await press(/^Rejected/);
  await press(/^طارق عيسى/);
  screen.getByText(/The licence has run out/);
});

test('the list opens where somebody waits, also if the server does not count those under review', async () => {
  const { world, show } = await open();
  // One application is pending, and there is no entry at all for those under review. The list in
  // this answer is empty, so the applicant's button expected below has to come from a different
  // answer.
  const counts = { PENDING: 1, APPROVED: 0, REJECTED: 0 };
  const body = { items: [], counts, pagination: { page: 1, pageSize: 20, total: 0, totalPages: 1 } };
  // With status 200, the planned fault acts as a successful answer whose body is replaced.
  planFault(world, { path: '/api/tenant/driver-applications', kind: 'refuse', status: 200, body });
  await show('/driver-requests');
  expect(screen.getByRole('button', { name: /^طارق عيسى/ })).toBeOnTheScreen();
});

test('whoever only dispatches orders reads why there is nothing to review', async () => {
  const { application, show } = await open('tenant2');
  // The id belongs to an existing application, so the message is due to the account's rights and
  // not to a wrong address.
  await show(`/driver-requests/${application.id}`);
  await waitFor(() => screen.getByText('You have no permission to see this.'));
});

test('when the last application of a page has been decided, those before it are shown', async () => {
  const { world, application, show } = await open();
  // The copies need ids of their own to count as separate applications, and a fresh `history` so
  // that they do not share one array. Their other nested values remain shared with the original.
  const others = Array.from({ length: 25 }, (_, index) => ({ ...application, id: `copy-${index}`, history: [] }));
  world.applications.push(...others);
  await show('/driver-requests');
  await press('Next');
  await waitFor(() => screen.getByText(/^2 \/ 2/));
  // Takes away the last ten copies, which leaves 15 of the 25. The screen still stands on page 2,
  // and since no paging button is pressed afterwards, it has to find its way back by itself.
  world.applications.splice(-10);
  await act(() => queryClient.invalidateQueries({ queryKey: applicationsKey('DRIVER_APPLICATION') }));
  await waitFor(() => expect(screen.getAllByRole('button', { name: /^طارق عيسى/ })).toHaveLength(15));
});
