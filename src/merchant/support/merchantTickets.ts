import { z } from 'zod';
import { ticketFiles, ticketPriorities } from '@/business/support/ticket';
import { optionalText, textOrEmpty as text } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { repairRecordStrings } from '@/ui/language/repairText';

export const ticketCategories = ['CATALOG', 'ORDER', 'BILLING', 'STORE', 'TECHNICAL'] as const;

const code = text.transform((value) => value.toUpperCase());

const note = z.object({ id: text, authorRole: code, createdAt: text, message: text, attachments: ticketFiles });

const ticketRecord = z.object({
  id: z.string().min(1),
  subject: text,
  description: text,
  category: code.transform((value) => ticketCategories.find((category) => category === value) ?? 'STORE'),
  priority: text.transform(
    (value) => ticketPriorities.find((priority) => priority === value.toLowerCase()) ?? 'medium',
  ),
  status: code,
  relatedOrderId: optionalText,
  resolutionNotes: optionalText,
  createdAt: text,
  /** Sent back unchanged with the next change, as the version that the store has seen. */
  updatedAt: text,
  attachments: ticketFiles,
  notes: listOf(note),
});

/** A store's ticket to its operator. Older servers stored texts in a damaged encoding, which is repaired here. */
export const merchantTicketSchema = z.preprocess(repairRecordStrings, ticketRecord);
export type MerchantSupportTicket = z.infer<typeof ticketRecord>;

/** Roles whose latest note means that the store is asked to answer. */
const askers = ['TENANT_ADMIN', 'TENANT_MANAGER', 'SUPPORT'];

export function tenantRequestedMoreInfo({ status, notes }: MerchantSupportTicket): boolean {
  const [first, ...others] = notes;
  if (status !== 'UNDER_REVIEW' || !first) return false;
  const latest = others.reduce((last, one) => (one.createdAt >= last.createdAt ? one : last), first);
  return askers.includes(latest.authorRole);
}

export const isNew = ({ status }: MerchantSupportTicket) => status === 'NEW';

export const canMerchantUpdateTicket = (ticket: MerchantSupportTicket) =>
  isNew(ticket) || tenantRequestedMoreInfo(ticket);

export function countTickets(tickets: MerchantSupportTicket[]) {
  const countOf = (...statuses: string[]) => tickets.filter(({ status }) => statuses.includes(status)).length;
  const resolved = countOf('RESOLVED', 'CLOSED');
  return { open: countOf('NEW', 'IN_PROGRESS', 'UNDER_REVIEW'), resolved, backlog: tickets.length - resolved };
}
