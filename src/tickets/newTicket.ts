import type { SupportAttachment, SupportTicket } from '@/business/support/ticket';
import { useFormDraft } from '@/core/formDraft';
import { randomUuid } from '@/platform/randomId';

type Question = {
  form: string;
  subject: string;
  /** The subject that the app has filled in. While it stands there alone, the user has written nothing. */
  suggested?: string;
  description: string;
  files: SupportAttachment[];
  /** The tickets that existed at the first attempt to send. A later list may already contain the new one. */
  known?: SupportTicket[];
};

export const blankQuestion = (): Question => ({ form: randomUuid(), subject: '', description: '', files: [] });

/** The new ticket that the user is writing. */
export const useNewTicket = () => useFormDraft('new ticket', blankQuestion);

/** Gives a function that fills in the subject of the new ticket, unless the user is already writing one. */
export function useSuggestedSubject() {
  const [, change] = useNewTicket();
  return (subject: string) =>
    change((last) => {
      const hasSubject = last.subject && last.subject !== last.suggested;
      return hasSubject || last.description || last.files.length > 0 ? last : { ...last, subject, suggested: subject };
    });
}
