/*
 * Reads the applicant's own application and sends the two commands that change it: uploading a
 * document and applying again. Both commands name the query's key in `shownBy`, and both read the
 * application again after sending. Their `isDone` compares a later reading with the application
 * from before, so a command whose answer was lost can still be recognised as carried out.
 */
import { afterSending } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import type { PickedDocument } from '@/platform/documents';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { OwnApplication } from './applications';
import { getApplicantApplication, reapplyApplicant } from './applications.api';
import { uploadApplicantDocument } from './documents.api';

const APPLICATION = ['application'];

export function useOwnApplication() {
  const { user } = useAuth();
  return useSessionQuery({
    role: user?.role ?? 'driver',
    key: APPLICATION,
    read: getApplicantApplication,
    // Other users get a new token when they return to the app, after which everything is read again. Applicants have none.
    refetchOnWindowFocus: 'always',
  });
}

/**
 * Replaced files count too, since the status is not looked at. Without an application the list is
 * empty.
 */
const documentIds = (own: OwnApplication | null, type: string) =>
  own?.documents.documents.flatMap((document) => (document.type === type ? document.id : [])) ?? [];

type Upload = { application: OwnApplication; documentType: string; file: PickedDocument };

export function useUploadDocument() {
  return useCommand<Upload, OwnApplication | null>({
    shownBy: APPLICATION,
    plan: (session, { application, documentType, file }) => ({
      record: `document ${documentType} of ${application.id}`,
      intent: file.uri,
      before: application,
      send: async () => {
        await uploadApplicantDocument({ application, documentType, file, language: session.locale, by: { session } });
        return afterSending(getApplicantApplication(session));
      },
      read: () => getApplicantApplication(session),
      // Only an id that was not there before proves the upload. With LICENSE ids [a] before, [a]
      // is not done and [a, b] is.
      isDone: (now, before) => {
        const known = documentIds(before, documentType);
        return documentIds(now, documentType).some((id) => !known.includes(id));
      },
    }),
  });
}

export function useReapply() {
  return useCommand<OwnApplication, OwnApplication | null>({
    shownBy: APPLICATION,
    plan: (session, rejected) => ({
      record: `application of ${session.authUserId}`,
      intent: 'another one',
      before: rejected,
      send: async () => {
        await reapplyApplicant(session, rejected.id);
        return afterSending(getApplicantApplication(session));
      },
      read: () => getApplicantApplication(session),
      // No application at all is no proof; it takes one with another id than the rejected one.
      isDone: (now) => now !== null && now.id !== rejected.id,
    }),
  });
}
