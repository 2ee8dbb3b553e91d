import { z } from 'zod';
import { type SupportTicket, supportAttachmentSchema } from '@/business/support/ticket';
import { LONGEST } from '@/business/support/tickets.api';
import { useFormDraft } from '@/core/formDraft';
import { randomUuid } from '@/platform/randomId';

const unsent = z
  .object({
    form: z.string(),
    subject: z.string(),
    /** What the ticket is about, as the app has filled it in. */
    suggested: z.string().optional(),
    description: z.string(),
    files: z.array(supportAttachmentSchema),
    isSent: z.literal(false),
  })
  // Without a word of the user, it would name an old order whenever they open the support.
  .refine(({ subject, suggested, description, files }) => subject !== suggested || description || files.length > 0);

type Question = Omit<z.infer<typeof unsent>, 'isSent'> & {
  /** Whether it has been sent, and may have arrived. */
  isSent: boolean;
  /** The tickets that existed at the first attempt to send. A later list may already contain the new one. */
  known?: SupportTicket[];
};

export const blankQuestion = (): Question => ({
  form: randomUuid(),
  subject: '',
  description: '',
  files: [],
  isSent: false,
});

/** The new ticket that the user is writing. */
export const useNewTicket = () => useFormDraft<Question>('new ticket', blankQuestion, unsent);

/**
 * Gives a function that fills in what the new ticket is about. What the user has written already stays, but the ticket is
 * about what they have pressed last.
 */
export function useSuggestedSubject() {
  const [, change] = useNewTicket();
  return (about: string) =>
    change((last) => {
      const { subject: written, suggested = '' } = last;
      if (written && about === suggested) return last;
      const isNamed = suggested && written.includes(suggested);
      const subject = isNamed ? written.replace(suggested, () => about) : [about, written].filter(Boolean).join(' - ');
      return { ...last, subject: subject.slice(0, LONGEST.subject), suggested: about };
    });
}
