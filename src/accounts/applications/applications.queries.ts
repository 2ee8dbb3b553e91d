import { useAuth } from '@/core/auth/AuthProvider';
import type { PickedDocument } from '@/platform/documents';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { currentDocument, type OwnApplication } from './applications';
import { getOwnApplication, reapply } from './applications.api';
import { uploadDocument } from './documents.api';

const APPLICATION = ['application'];

/** Whoever comes back to the app wants to know what has become of it. */
export function useOwnApplication() {
  const { user } = useAuth();
  return useSessionQuery({
    role: user?.role ?? 'driver',
    key: APPLICATION,
    read: getOwnApplication,
    refetchOnWindowFocus: 'always',
  });
}

type Upload = { application: OwnApplication; documentType: string; file: PickedDocument };

export function useUploadDocument() {
  return useCommand<Upload, OwnApplication | null>({
    shownBy: APPLICATION,
    plan: (session, { application, documentType, file }) => ({
      record: `document ${documentType} of ${application.id}`,
      intent: file.uri,
      before: application,
      send: async () => {
        await uploadDocument({ application, documentType, file, language: session.locale, by: { session } });
        return getOwnApplication(session);
      },
      read: () => getOwnApplication(session),
      isDone: (now, before) => currentDocument(now, documentType)?.id !== currentDocument(before, documentType)?.id,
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
        await reapply(session, rejected.id);
        return getOwnApplication(session);
      },
      read: () => getOwnApplication(session),
      isDone: (now) => now !== null && now.id !== rejected.id,
    }),
  });
}
