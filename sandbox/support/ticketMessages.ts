/*
 * Works out the notifications of one ticket for one reader from the ticket's present state,
 * without storing any. The reader's side decides whether the ticket concerns them and from what
 * time on, and notes and resolutions by their own side are left out.
 */
import type { Message, Person } from '../notifications/messages.ts';
import { type Words, words } from '../server/words.ts';
import type { Reporter, Ticket } from './tickets.ts';

type Side = Person['reader'];

/**
 * Accepts both the role of an account and the type of a reporter: TENANT and any role that starts
 * with it give tenant.
 */
const sideOf = (role: string): Side =>
  role.startsWith('TENANT') ? 'tenant' : role === 'SUPERADMIN' ? 'support' : (role.toLowerCase() as Side);

const opened = words('تذكرة دعم جديدة', 'New support ticket');
const answered = words('رد جديد على تذكرة الدعم', 'New answer to a support ticket');
const resolved = words('تم حل تذكرة الدعم', 'Support ticket resolved');
const escalated = words('تذكرة مصعّدة إلى دعم المنصة', 'Ticket escalated to platform support');

/** The notifications about a ticket that its reporter, its operator or the platform's support receives. */
export function messagesAboutTicket(ticket: Ticket, { reader, id }: Person): Message[] {
  const { sourceType, sourceRefId, tenantId, createdAt, escalatedAt, resolutions, notes } = ticket;
  const reporter = sideOf(sourceType);
  const isReporter = reader === reporter && id === sourceRefId;
  const isOperator = reader === 'tenant' && id === tenantId;
  // Support learns of a store's ticket only after the operator has escalated it.
  const heardFrom =
    reader !== 'support' ? createdAt : sourceType === ('MERCHANT' satisfies Reporter) ? escalatedAt : createdAt;
  if (!heardFrom || !(isReporter || isOperator || reader === 'support')) return [];

  const message = (event: string, title: Words, at: string): Message => ({
    id: `${reader}-${ticket.id}-${event}`,
    tenantId,
    type: 'SUPPORT_TICKET_UPDATED',
    title,
    at,
    body: words(ticket.subject, ticket.subject),
    data: { ticketId: ticket.id, status: ticket.status },
  });
  // A reporter gets no message about opening the ticket. For support, a store's ticket starts with
  // its escalation: notes written before it stay out, and the title says escalated instead of new.
  return [
    ...(isReporter ? [] : [message('opened', heardFrom === createdAt ? opened : escalated, heardFrom)]),
    ...notes
      .filter(({ authorRole, createdAt: at }) => sideOf(authorRole) !== reader && at > heardFrom)
      .map((note) => message(note.id, answered, note.createdAt)),
    ...resolutions
      .filter(({ byRole }) => sideOf(byRole) !== reader)
      .map(({ at }, index) => message(`resolved-${index + 1}`, resolved, at)),
  ];
}
