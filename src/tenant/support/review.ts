import type { SupportAttachment, SupportStatus } from '@/business/support/ticket';
import { isDraft, type TenantSupportTicket } from './tickets';
import type { TenantSupportPatch } from './tickets.api';

/** What somebody answers or decides. All that he has not set himself stays as the ticket has it. */
export type Review = {
  /** The ticket as he has read it. */
  base: TenantSupportTicket;
  status?: SupportStatus;
  resolution?: string;
  /** Of a request to the platform that nobody has taken up yet. */
  subject?: string;
  description?: string;
  note: string;
  files: SupportAttachment[];
  /** As it stands here, it has gone out. */
  sent?: TenantSupportPatch;
};

export const offeredStatuses = ['NEW', 'UNDER_REVIEW', 'IN_PROGRESS', 'RESOLVED'] as const;

/** An answer that has been begun, as it was. Before somebody writes, it follows the ticket. */
export function goOn(review: Review | undefined, ticket: TenantSupportTicket): Review {
  return review && isTouched(review) ? review : { base: ticket, note: '', files: [] };
}

export function isTouched({ base, note, files, sent, ...set }: Review): boolean {
  return note.trim() !== '' || files.length > 0 || Object.values(set).some((value) => value !== undefined);
}

export type Missing = 'noteRequired' | 'resolutionRequired' | 'textsRequired' | 'nothingNew';

/** What is to be sent, or what the review lacks. */
export function buildTenantSupportPatch(review: Review): TenantSupportPatch | Missing {
  const { base, status = base.status, resolution = base.resolutionNotes, files } = review;
  const updateNote = review.note.trim() || undefined;
  const reply = { updateNote, noteAttachments: files.length > 0 ? files : undefined };

  if (isDraft(base)) {
    const subject = (review.subject ?? base.subject).trim();
    const description = (review.description ?? base.description).trim();
    return subject && description ? { ...reply, subject, description } : 'textsRequired';
  }
  // How far the platform is with it, the platform says.
  if (base.direction === 'ESCALATION') return updateNote || reply.noteAttachments ? reply : 'nothingNew';

  const isTakenUp = status !== base.status && (status === 'UNDER_REVIEW' || status === 'IN_PROGRESS');
  if (isTakenUp && !updateNote) return 'noteRequired';
  if (status !== 'RESOLVED') return { ...reply, status };
  return resolution.trim() ? { ...reply, status, resolutionNotes: resolution.trim() } : 'resolutionRequired';
}
