import { useState } from 'react';
import { hasStatus, isAnswerMissing } from '@/core/apiError';
import { useI18n } from '@/ui/language/I18nProvider';
import { type ApplicantRole, applicantTypes } from '../../applications/applicantTypes';
import type { StartedApplication } from '../../applications/applications';
import { DocumentMissing, uploadApplicantDocument } from '../../applications/documents.api';
import { withPickedDocument } from '../../applications/withPickedDocument';
import type { Draft } from '../applicantSignUp.api';
import { refusalCode } from '../registrationErrorMessage';

type DraftOptions = {
  role: ApplicantRole;
  /** The kinds of document that the form asks for. */
  wantedTypes: readonly string[];
  /** Sends the form. Sent once more, it tells how the application stands by now. */
  open: () => Promise<StartedApplication>;
  submit: (draft: Draft) => Promise<void>;
  /** Called once the application is submitted, and the stored form can go. */
  onSubmitted: () => void;
};

/** Holds an application between the first sending of its form and its submission. */
export function useDraft({ role, wantedTypes, open, submit, onSubmitted }: DraftOptions) {
  const { language } = useI18n();
  const [application, setApplication] = useState<StartedApplication>();
  const draft = application && isDraft(application) ? application : undefined;
  // Also stay known while the form is open once more, and if the next answer does not name them.
  const [uploaded, setUploaded] = useState({ to: '', types: [] as string[] });

  /** Returns the kinds of document that have been uploaded. */
  function hold(next: StartedApplication): string[] {
    const { applicationId: to, uploadedTypes } = next;
    const types = uploadedTypes ?? (uploaded.to === to ? uploaded.types : []);
    setApplication(next);
    setUploaded({ to, types });
    if (next.status === 'PENDING') onSubmitted();
    return types;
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
      if (isSent) setUploaded({ to: id, types: [...uploaded.types, documentType] });
    } catch (error) {
      if (!isSettledByOpening(error)) throw error;
      const types = await open().then(hold, () => uploaded.types);
      const isNew = !uploaded.types.includes(documentType) && types.includes(documentType);
      if (!isNew) throw error;
    }
  }

  async function send(): Promise<void> {
    if (!draft) return;
    try {
      await submit(draft);
      hold({ ...draft, status: 'PENDING' });
    } catch (error) {
      const isRefused = hasStatus(error, 400, 404, 409, 410, 422);
      if (!isRefused && !isSettledByOpening(error)) throw error;
      const now = await open().catch(() => undefined);
      const types = now ? hold(now) : uploaded.types;
      if (now?.status === 'PENDING') return;
      const code = refusalCode(error);
      // A store or an operator may do without one of the documents, and be refused for something of the form.
      const mayBeIncomplete = !ABOUT_FORM.test(code) && wantedTypes.some((type) => !types.includes(type));
      const isIncomplete = ABOUT_DOCUMENT.test(code) || mayBeIncomplete;
      throw isRefused && isIncomplete ? new DocumentMissing('', { cause: error }) : error;
    }
  }

  return {
    draft,
    uploadedTypes: uploaded.types,
    isSubmitted: application?.status === 'PENDING',
    start,
    upload,
    send,
    /** Back to the form. What has been uploaded stays with the draft on the server. */
    reopenForm: () => setApplication(undefined),
  };
}

const ABOUT_DOCUMENT = /DOCUMENT|PROOF|UPLOAD/;
/** A code for something of the form. A sentence in its place may speak of a document, such as a proof of address. */
const ABOUT_FORM = /^\S*(ALREADY_EXISTS|DUPLICATE|ACCOUNT|PHONE|MAIL|ADDRESS|CITY|ZONE|SERVICE|COVERAGE)\S*$/;

/**
 * Whether sending the form again helps: it shows what has arrived after a lost answer, and brings a new token, or a new
 * draft if the server has given up the old one.
 */
const isSettledByOpening = (error: unknown) => isAnswerMissing(error) || hasStatus(error, 401, 403, 404, 410);

function isDraft(application: StartedApplication): application is Draft {
  return application.status === 'DRAFT' && application.registrationToken !== undefined;
}
