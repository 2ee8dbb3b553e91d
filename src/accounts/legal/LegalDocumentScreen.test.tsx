import { screen } from '@testing-library/react-native';
import { storage } from '@/platform/storage';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { LegalDocumentScreen } from './LegalDocumentScreen';

const UNAVAILABLE = 'The document could not be loaded. You can retry or open the public page.';
const PRIVACY_COPY = '@nolto_sy_legal_document:privacy-policy:en';

const open = (slug: string) =>
  renderRoutes({ 'legal/[document]': LegalDocumentScreen }, { initialUrl: `/legal/${slug}` });

let sandbox: ReturnType<typeof connectSandbox>;
const loseConnection = () => planFault(sandbox.world, { path: '/api/legal', kind: 'drop' });

beforeEach(async () => {
  sandbox = connectSandbox();
  await storage.remove(PRIVACY_COPY);
});

test.each([
  ['terms-and-conditions', 'Terms and Conditions', 'Cancelling'],
  ['privacy-policy', 'Privacy Policy', 'Your rights'],
  ['cookies', 'Privacy Policy', 'Your rights'],
])('/legal/%s shows the %s', async (slug, title, section) => {
  await open(slug);
  expect(screen.getAllByRole('header', { name: title })).toHaveLength(2);
  expect(screen.getByRole('header', { name: section })).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Open public page' })).toBeDisabled();
  expect(screen.queryByText('Saved offline copy')).toBeNull();
});

test('without a connection the last copy is shown and marked', async () => {
  await open('privacy-policy');
  await screen.unmount();
  loseConnection();
  await open('privacy-policy');
  expect(screen.getByText('Saved offline copy')).toBeTruthy();
  expect(screen.getByRole('header', { name: 'Your rights' })).toBeTruthy();
});

test.each([
  ['nothing was saved', undefined],
  ['the saved copy is damaged', '{"title":"Privacy'],
  ['the saved copy is no document', 'null'],
])('without a connection, when %s, the person can try again', async (_, saved) => {
  if (saved) await storage.write(PRIVACY_COPY, saved);
  loseConnection();
  await open('privacy-policy');
  expect(screen.getByText(UNAVAILABLE)).toBeTruthy();
  expect(await storage.read(PRIVACY_COPY)).toBeNull();

  await press('Try again');
  expect(screen.queryByText(UNAVAILABLE)).toBeNull();
  expect(screen.getByRole('header', { name: 'Your rights' })).toBeTruthy();
});

test('while the document is under way the screen says so', async () => {
  const answer = Promise.withResolvers<void>();
  const { fetch } = globalThis;
  globalThis.fetch = (...request) => answer.promise.then(() => fetch(...request));
  await open('privacy-policy');
  expect(screen.getByText('Loading the current document...')).toBeTruthy();

  answer.resolve();
  await settle();
  expect(screen.queryByText('Loading the current document...')).toBeNull();
  expect(screen.getByRole('header', { name: 'Your rights' })).toBeTruthy();
});

test('a full device still shows what the server has sent', async () => {
  jest.spyOn(storage, 'write').mockImplementation(async (key) => {
    if (key === PRIVACY_COPY) throw new Error('No space left');
  });
  await open('privacy-policy');
  expect(screen.getByRole('header', { name: 'Your rights' })).toBeTruthy();
  jest.restoreAllMocks();
});
