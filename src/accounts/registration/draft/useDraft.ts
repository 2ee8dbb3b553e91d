import { useState } from 'react';
import { hasStatus, isAnswerMissing, isConflict } from '@/core/apiError';
import { useI18n } from '@/ui/language/I18nProvider';
import { type ApplicantRole, applicantTypes } from '../../applications/applicantTypes';
import type { StartedApplication } from '../../applications/applications';
import { uploadApplicantDocument } from '../../applications/documents.api';
import { withPickedDocument } from '../../applications/withPickedDocument';
import type { Draft } from '../applicantSignUp.api';

type DraftOptions = {
  role: ApplicantRole;
  /** Sends the form. Sent once more, it tells how the application stands by now. */
  open: () => Promise<StartedApplication>;
  submit: (draft: Draft) => Promise<void>;
  /** Called once the application is submitted, and the stored form can go. */
  onSubmitted: () => void;
};

/** Holds an application between the first sending of its form and its submission. */
export function useDraft({ role, open, submit, onSubmitted }: DraftOptions) {
  const { language } = useI18n();
  const [application, setApplication] = useState<StartedApplication>();
  const draft = application && isDraft(application) ? application : undefined;

  function hold(next: StartedApplication): void {
    setApplication(next);
    if (next.status === 'PENDING') onSubmitted();
  }

  async function start(): Promise<void> {
    hold(await open());
  }

  /** Resolves once the document is with the application, or the person has chosen none. */
  async function upload(documentType: string): Promise<void> {
    if (!draft) return;
    const { applicationId: id, registrationToken } = draft;
    const to = { type: applicantTypes[role], id };
    try {
      const isSent = await withPickedDocument((file) =>
        uploadApplicantDocument({ application: to, documentType, file, language, by: { registrationToken } }),
      );
      if (isSent) setApplication({ ...draft, uploadedTypes: [...draft.uploadedTypes, documentType] });
    } catch (error) {
      if (!isSettledByOpening(error)) throw error;
      const now = await open().catch(() => undefined);
      if (now) hold(now);
      const isNew = !draft.uploadedTypes.includes(documentType) && now?.uploadedTypes.includes(documentType);
      if (!isNew) throw error;
    }
  }

  async function send(): Promise<void> {
    if (!draft) return;
    try {
      await submit(draft);
      hold({ ...draft, status: 'PENDING' });
    } catch (error) {
      if (!isSettledByOpening(error) && !isConflict(error)) throw error;
      const now = await open().catch(() => undefined);
      if (now) hold(now);
      if (now?.status !== 'PENDING') throw error;
    }
  }

  return {
    draft,
    isSubmitted: application?.status === 'PENDING',
    start,
    upload,
    send,
    /** Back to the form. What has been uploaded stays with the draft on the server. */
    reopenForm: () => setApplication(undefined),
  };
}

/** Whether sending the form again helps: it shows what has arrived after a lost answer, and brings a new token. */
const isSettledByOpening = (error: unknown) => isAnswerMissing(error) || hasStatus(error, 401, 403);

function isDraft(application: StartedApplication): application is Draft {
  return application.status === 'DRAFT' && application.registrationToken !== undefined;
}
