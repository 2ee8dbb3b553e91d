import type { SupportAttachment, SupportStatus } from '@/business/support/ticket';
import { isDraft, type TenantSupportTicket } from './tickets';
import type { TenantSupportPatch } from './tickets.api';

/** An unsent answer or decision of the operator. Fields that were not set keep the ticket's values. */
export type Review = {
  /** The ticket as it was when the user began. */
  base: TenantSupportTicket;
  status?: SupportStatus;
  resolution?: string;
  /** Subject and description can change only in a request to the platform that is still new. */
  subject?: string;
  description?: string;
  note: string;
  files: SupportAttachment[];
  /** What was sent, if nothing was changed since. Tells later whether it arrived when the answer was lost. */
  sent?: TenantSupportPatch;
};

export const offeredStatuses = ['NEW', 'UNDER_REVIEW', 'IN_PROGRESS', 'RESOLVED'] as const;

/** The review that was begun, or a new one for the latest version of the ticket. */
export function goOn(review: Review | undefined, ticket: TenantSupportTicket): Review {
  if (!review || !isTouched(review)) return { base: ticket, note: '', files: [] };
  // The list, from which a quick user begins, may hold less of the same version than the ticket itself.
  return review.base.updatedAt === ticket.updatedAt ? { ...review, base: ticket } : review;
}

export function isTouched({ base, note, files, sent, ...set }: Review): boolean {
  return note.trim() !== '' || files.length > 0 || Object.values(set).some((value) => value !== undefined);
}

export type Missing = 'noteRequired' | 'resolutionRequired' | 'textsRequired' | 'nothingNew';

/** The body to send, or the name of the message that says what is missing. */
export function buildTenantSupportPatch(review: Review): TenantSupportPatch | Missing {
  const { base, status = base.status, resolution = base.resolutionNotes, files } = review;
  const updateNote = review.note.trim() || undefined;
  const reply = { updateNote, noteAttachments: files.length > 0 ? files : undefined };

  if (isDraft(base)) {
    const subject = (review.subject ?? base.subject).trim();
    const description = (review.description ?? base.description).trim();
    return subject && description ? { ...reply, subject, description } : 'textsRequired';
  }
  // The platform sets the status of requests to it, so a reply carries none.
  if (base.direction === 'ESCALATION') return updateNote || reply.noteAttachments ? reply : 'nothingNew';

  const isTakenUp = status !== base.status && (status === 'UNDER_REVIEW' || status === 'IN_PROGRESS');
  if (isTakenUp && !updateNote) return 'noteRequired';
  if (status !== 'RESOLVED') return { ...reply, status };
  if (resolution.trim()) return { ...reply, status, resolutionNotes: resolution.trim() };
  // Whoever has written the answer as a note does not have to write it again.
  return updateNote ? { ...reply, updateNote: undefined, status, resolutionNotes: updateNote } : 'resolutionRequired';
}
