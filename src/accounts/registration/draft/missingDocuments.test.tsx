/*
 * Drives the driver and operator sign-up screens against a sandbox server and checks that an
 * applicant learns of a missing document or a lost draft and can go on. goOn connects the sandbox,
 * stores a filled form, opens the page and returns the sandbox's world. The tests change that
 * world or plan a fault between two presses, so the screen acts on what it knew before.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import type { Application } from '../../../../sandbox/accounts/applications';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import type { World } from '../../../../sandbox/server/world';
import { DriverRegistrationScreen } from '../driver/DriverRegistrationScreen';
import { keepForm } from '../form/keptForms';
import { TenantRegistrationScreen } from '../tenant/TenantRegistrationScreen';

// Each pick gives the same file at once, with no system dialog to wait for.
jest.mock('@/platform/documents', () => ({
  pickDocument: async () => ({ uri: 'file:///cache/scan', name: 'scan.pdf', type: 'application/pdf' }),
}));
// Puts a small File with a PDF header into the form data, since there is nothing to read at the
// uri above.
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: { name: string; type: string }) =>
    form.append(field, new File(['%PDF-1.4'], name, { type })),
}));

const password = 'a very long password';
const person = { firstName: 'Karam', email: 'karam@example.com', phone: '0944 300 200' };
const address = { countryId: 'sy', cityId: 'city-damascus', street: 'Al-Jalaa 4' };
const MISSING = 'A required document is still missing. Upload it, then submit your application.';

/** Opens a form that was filled in before, and gives its password. */
async function goOn(role: 'driver' | 'tenant', form: object): Promise<World> {
  const { world } = connectSandbox();
  // Has to come before the screen is rendered: the question answered by "Go on with it" is about a
  // form that is already stored.
  await keepForm(role, { ...person, ...address, ...form });
  const path = `(auth)/signup/${role}`;
  const Screen = role === 'driver' ? DriverRegistrationScreen : TenantRegistrationScreen;
  await renderRoutes({ [path]: Screen }, { initialUrl: `/${path}` });
  await press('Go on with it');
  // The stored form holds no password, so both fields are filled in by hand each time.
  await fireEvent.changeText(screen.getByLabelText('Password'), password);
  await fireEvent.changeText(screen.getByLabelText('Confirm password'), password);
  return world;
}

/**
 * Looked up anew at each call, because the newest application may be a different one after a draft
 * was given up.
 */
const draftIn = ({ applications }: World) => applications.at(-1) as Application;

/**
 * Takes the newest entry from both lists, so that neither the application nor its account is left
 * in the way of a new draft.
 */
function giveUpDraft({ applications, accounts }: World): void {
  applications.pop();
  accounts.pop();
}

/**
 * Answers the driver's submission with a code that asks for documents but names none of them.
 */
function refuseDocuments(world: World): void {
  const body = { code: 'DOCUMENTS_REQUIRED' };
  planFault(world, { path: '/api/driver/signup/submit', kind: 'refuse', status: 422, body });
}

const bicycle = { zoneId: 'other', manualZone: 'Mezzeh', vehicle: 'BICYCLE', licenseNumber: 'DM-4410' };

// splice(1) keeps the first document and drops the rest, so of two uploaded ones a single one
// remains. That case expects its own message, the other two the general one.
test.each([
  ['has turned one down', (world: World) => draftIn(world).documents.splice(1), 'A document is missing.'],
  ['has given up the draft', giveUpDraft, MISSING],
  ['wants another one, and does not say which', refuseDocuments, MISSING],
])('a driver is led to the documents, as the server %s', async (_, happens, told) => {
  const world = await goOn('driver', bicycle);
  // Three presses lead to the documents; the Next after the uploads opens the step with the submit
  // button.
  for (let step = 1; step <= 3; step += 1) await press('Next');
  for (const document of ['Driving licence', 'Identity document']) await press(`Upload document: ${document}`);
  await press('Next');
  // Happens after the uploads and before the submission, so the screen still counts both documents
  // as uploaded.
  happens(world);
  await press('Submit application');
  expect(screen.getByText(told)).toBeOnTheScreen();
  await press('OK');
  // An uploaded document is labelled "Replace document", so this pattern finds just those that are
  // wanted again. queryAllByRole gives an empty list, not an error, if there are none.
  for (const { props } of screen.queryAllByRole('button', { name: /^Upload document: / })) {
    await press(props.accessibilityLabel);
  }
  await press('Next');
  await press('Submit application');
  expect(draftIn(world).status).toBe('PENDING');
});

test('a document goes into a new draft at the second try if the server has given up the first one', async () => {
  const world = await goOn('driver', bicycle);
  for (let step = 1; step <= 3; step += 1) await press('Next');
  giveUpDraft(world);
  // This press meets the draft that is gone and ends in a dialog. The same press after "OK" is the
  // one that has to succeed.
  await press('Upload document: Driving licence');
  await press('OK');
  await press('Upload document: Driving licence');
  expect(screen.getByRole('button', { name: 'Replace document: Driving licence' })).toBeOnTheScreen();
});

const TAKEN = 'An account or application already exists. Sign in or use Forgot Password.';
const REVIEW = 'Review the required information and try again.';

// The code decides between the messages. EMAIL_ALREADY_EXISTS is about the form and keeps its own
// text although a document is absent, while ADDRESS_DOCUMENT_REQUIRED speaks of both and counts as
// a document. The last row has no code, and its pattern only fixes how the text ends.
test.each([
  [400, { code: 'INVALID_STATE' }, MISSING],
  [409, { code: 'INVALID_STATE' }, MISSING],
  [409, { code: 'EMAIL_ALREADY_EXISTS' }, TAKEN],
  [422, { code: 'INVALID_PHONE' }, REVIEW],
  [422, { code: 'ADDRESS_DOCUMENT_REQUIRED' }, MISSING],
  [409, { error: 'Conflict', message: 'This phone number is taken.' }, /This phone number is taken\.$/],
])(
  'an operator whose application is refused with %i %j learns what is wrong, and what was uploaded stays marked',
  async (status, body, told) => {
    const world = await goOn('tenant', { companyName: 'Barada Couriers', zoneIds: ['zone-malki'] });
    // The last of these presses sends the form, which creates the draft and opens the documents
    // page.
    for (let step = 1; step <= 5; step += 1) await press('Next');
    await press('Upload document: Company registration');
    const { id: applicationId, token: registrationToken } = draftIn(world);
    // Names the same application but no uploaded types. useDraft then falls back on its own list,
    // which it does only while the applicationId is unchanged.
    const draft = { success: true, applicationId, status: 'DRAFT', registrationToken, uploadedTypes: null };
    planFault(world, { path: '/api/tenant/signup/submit', kind: 'refuse', status, body });
    // With status 200 this planned "refusal" is an ordinary answer. One press uses both faults:
    // the submission is refused, then the form is sent again and gets this draft back.
    planFault(world, { path: '/api/tenant/signup', kind: 'refuse', status: 200, body: draft });
    await press('Submit application');
    expect(screen.getByText(told)).toBeOnTheScreen();
    // "Replace" shows that the upload is still marked after the refusal and the answer without
    // types.
    expect(screen.getByRole('button', { name: 'Replace document: Company registration' })).toBeOnTheScreen();
  },
);
