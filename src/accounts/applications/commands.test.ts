/*
 * Runs both applicant commands through the shared checks for commands whose answer may get lost.
 * Each case gives the hook and a function that prepares its input from what the query shows.
 */
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { useOwnApplication, useReapply, useUploadDocument } from './applications.queries';

// Jest lifts this call above the imports, so the factory has to fetch `signedIn` itself.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));
jest.mock('@/platform/formFile', () => ({
  appendFile: async (form: FormData, field: string, { name, type }: { name: string; type: string }) =>
    form.append(field, new File(['%PDF-1.4'], name, { type })),
}));

signInForEach('driver', { account: 'driver-rejected' });

test.each([
  ['applies again', given(useReapply, () => shown(useOwnApplication))],
  [
    'sends a document in place of another',
    given(useUploadDocument, async () => {
      // A rejected application takes no documents, but a draft does.
      first(signedIn.world.applications, ({ accountId }) => accountId === 'driver-rejected').status = 'DRAFT';
      const file = { uri: 'file:///cache/scan', name: 'scan.pdf', type: 'application/pdf' };
      return { application: await shown(useOwnApplication), documentType: 'LICENSE', file };
    }),
  ],
])('an applicant who %s learns whether it has arrived', (_, isTold) => isTold());
