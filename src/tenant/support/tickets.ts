import { z } from 'zod';
import { supportStatuses, ticketFiles } from '@/business/support/ticket';
import { asArray, asRecord, asString, firstPresent, optionalString } from '@/core/coercion';
import { anyRecord, flag } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { displayFinancialReference } from '@/finance/financialReference';
import { finds } from '@/ui/input/finds';

export const periods = ['24h', '7d', '30d', '3m', '1y'] as const;
export const sources = ['ALL', 'DRIVER', 'CUSTOMER', 'MERCHANT'] as const;
export type TenantSupportFilter = {
  /** INCOMING are tickets to the operator, ESCALATION are its own requests to the platform. */
  direction: 'INCOMING' | 'ESCALATION';
  range: (typeof periods)[number];
  sourceType: (typeof sources)[number];
};

const note = anyRecord.transform((entry) => ({
  id: asString(entry.id),
  authorName: asString(entry.authorName, 'Support'),
  message: asString(entry.message),
  createdAt: asString(entry.createdAt),
  attachments: ticketFiles.parse(entry.attachments),
}));

const notes = listOf(note);
const id = z.string().trim().min(1).max(191);
/** Sent back unchanged as the version that the user has seen, so the format is strict. */
const version = z.iso.datetime();
const knownSources = ['DRIVER', 'CUSTOMER', 'MERCHANT', 'SUPPORT'] as const;

export const ticketSchema = z
  .looseObject({ id, tenantId: id, status: z.enum(supportStatuses), createdAt: version, updatedAt: version })
  .transform(({ status, updatedAt, createdAt, ...ticket }) => ({
    id: ticket.id,
    tenantId: ticket.tenantId,
    status,
    createdAt,
    updatedAt,
    subject: asString(ticket.subject, 'Support ticket'),
    description: asString(ticket.description),
    direction:
      asString(ticket.direction).toUpperCase() === 'ESCALATION' ? ('ESCALATION' as const) : ('INCOMING' as const),
    sourceType:
      knownSources.find((source) => source === asString(ticket.sourceType).toUpperCase()) ?? ('TENANT' as const),
    isEscalated: flag.parse(ticket.escalatedToSuperAdmin),
    resolutionNotes: asString(ticket.resolutionNotes),
    reporter: optionalString(asRecord(ticket.sourceDisplay).name),
    store: optionalString(asRecord(ticket.storeDisplay).name),
    /** The order that the reporter has named, as it was typed. */
    relatedOrder: optionalString(ticket.relatedOrderId),
    attachments: ticketFiles.parse(
      [ticket.noteAttachments, ticket.attachments].find((files) => asArray(files).length > 0),
    ),
    notes: notes.parse(firstPresent(ticket, 'notes', 'messages')),
  }));
export type TenantSupportTicket = z.infer<typeof ticketSchema>;

/** A request to the platform that nobody has begun to work on: it can still be changed or deleted. */
export const isDraft = ({ direction, status }: TenantSupportTicket) => direction === 'ESCALATION' && status === 'NEW';

export const canEscalate = ({ direction, isEscalated }: TenantSupportTicket) =>
  direction === 'INCOMING' && !isEscalated;

/** Whether an escalated ticket is still open. Its status may not have changed, as if nobody had looked at it. */
export const isWithPlatform = ({ direction, isEscalated, status }: TenantSupportTicket) =>
  direction === 'INCOMING' && isEscalated && status !== 'RESOLVED' && status !== 'CLOSED';

/** Searches subjects, reporters' names and the references that callers read out. */
export function searchTickets(tickets: TenantSupportTicket[], search: string): TenantSupportTicket[] {
  return tickets.filter(({ id: ticketId, subject, reporter }) =>
    finds(search, [subject, reporter, displayFinancialReference(ticketId)]),
  );
}
