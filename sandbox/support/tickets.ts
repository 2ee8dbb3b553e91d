/*
 * Holds the ticket record, the rules for who may read it and the one function that moves it
 * forward. reporterOf turns an account into a reporter, and isOwnTicket, mayRead and mayOpen build
 * on it. Tickets start in newTicket; changeTicket then alters them in place and sets a new
 * updatedAt, which the routes use to detect outdated copies. createSupport fills the world with
 * samples whose state follows from their age.
 */
import type { SupportStatus } from '../../src/business/support/ticket.ts';
import type { Account } from '../accounts/accounts.ts';
import { TENANT } from '../accounts/tenant.ts';
import { isLost, isWithDriver, type Order } from '../orders/orders.ts';
import { type Clock, DAY, HOUR, timeText } from '../server/clock.ts';
import type { StoredFile } from '../server/uploads.ts';

export const ticketStatuses = [
  'NEW',
  'OPEN',
  'UNDER_REVIEW',
  'IN_PROGRESS',
  'WAITING_CUSTOMER',
  'WAITING_THIRD_PARTY',
  'WAITING_INTERNAL',
  'RESOLVED',
  'CLOSED',
] as const satisfies SupportStatus[];
export const ticketPriorities = ['low', 'medium', 'high', 'urgent'] as const;

/** Who can open a ticket. */
export type Reporter = 'CUSTOMER' | 'DRIVER' | 'MERCHANT' | 'TENANT';

export type TicketFile = { name: string; url: string; type: string };

export type TicketNote = {
  id: string;
  /**
   * changeTicket writes the role of the account here, for example SUPPORT, which is no Reporter.
   */
  authorRole: Account['role'] | Reporter;
  authorName: string;
  message: string;
  attachments: TicketFile[];
  createdAt: string;
};

/** A ticket, shared by all who can read it. */
export type Ticket = {
  id: string;
  tenantId: string;
  sourceType: Reporter;
  /** The id of the customer, driver, store or operator who opened the ticket. */
  sourceRefId: string;
  subject: string;
  description: string;
  category?: string;
  priority: (typeof ticketPriorities)[number];
  status: SupportStatus;
  relatedOrderId: string | null;
  /**
   * Set together with escalatedAt, both in newTicket and in changeTicket. mayRead looks at this
   * flag, the notifications at the time.
   */
  escalatedToSuperAdmin: boolean;
  escalatedAt: string | null;
  resolutionNotes: string | null;
  /** One for each time that the ticket was resolved. */
  resolutions: { at: string; byRole: string }[];
  attachments: TicketFile[];
  notes: TicketNote[];
  createdAt: string;
  updatedAt: string;
};

/** An uploaded file, which may not be part of a ticket yet. */
export type TicketUpload = StoredFile & { accountId: string };

/**
 * The key of an upload is its address, the same text that a TicketFile holds in url. mayOpen
 * relies on this to match the two.
 */
export type Support = { tickets: Ticket[]; uploads: Map<string, TicketUpload> };

const ref = { CUSTOMER: 'customerId', DRIVER: 'driverId', MERCHANT: 'merchantId', TENANT: 'tenantId' } as const;

/** The author that an account writes tickets as. Undefined for the platform's own accounts. */
export function reporterOf(account: Account): { sourceType: Reporter; sourceRefId: string } | undefined {
  // The cast also lets through roles that are no reporters, such as SUPPORT. They have no entry in
  // ref, so the next line yields undefined and the function returns undefined.
  const sourceType = account.role.startsWith('TENANT_') ? 'TENANT' : (account.role as Reporter);
  const sourceRefId = ref[sourceType] && account[ref[sourceType]];
  return sourceRefId ? { sourceType, sourceRefId } : undefined;
}

export function isOwnTicket(account: Account, { sourceType, sourceRefId }: Ticket): boolean {
  const reporter = reporterOf(account);
  return reporter?.sourceType === sourceType && reporter.sourceRefId === sourceRefId;
}

/** The platform's support sees a store's ticket only after the operator has escalated it. */
const isForPlatform = ({ sourceType, escalatedToSuperAdmin }: Ticket) =>
  sourceType !== 'MERCHANT' || escalatedToSuperAdmin;

/**
 * The order matters: platform roles are judged by escalation, team members by their tenant, and
 * whoever is left must be the reporter. A team member can thus read every ticket of the tenant,
 * whoever wrote it.
 */
export function mayRead(account: Account, ticket: Ticket): boolean {
  if (account.role === 'SUPPORT' || account.role === 'SUPERADMIN') return isForPlatform(ticket);
  if (account.role.startsWith('TENANT_')) return account.tenantId === ticket.tenantId;
  return isOwnTicket(account, ticket);
}

/** A file can be opened by its uploader, and by whoever can read a ticket that contains it. */
export function mayOpen(account: Account, url: string, { tickets, uploads }: Support): boolean {
  if (uploads.get(url)?.accountId === account.id) return true;
  // Looks through the ticket's own attachments and those of each note, since both have the same
  // field.
  return tickets.some(
    (ticket) =>
      mayRead(account, ticket) &&
      [ticket, ...ticket.notes].some(({ attachments }) => attachments.some((file) => file.url === url)),
  );
}

type NewTicket = Pick<Ticket, 'tenantId' | 'sourceType' | 'sourceRefId' | 'subject' | 'description'> & Partial<Ticket>;

/**
 * What is given comes last and replaces the defaults, which lets the samples set their own id,
 * status and updatedAt. A key that is present with the value undefined would replace a default
 * too.
 */
export function newTicket(given: NewTicket, at: string): Ticket {
  return {
    id: `ticket-${crypto.randomUUID().slice(0, 8)}`,
    priority: 'medium',
    status: 'NEW',
    relatedOrderId: null,
    escalatedToSuperAdmin: given.sourceType === 'TENANT',
    escalatedAt: given.sourceType === 'TENANT' ? at : null,
    resolutionNotes: null,
    resolutions: [],
    attachments: [],
    notes: [],
    createdAt: at,
    updatedAt: at,
    ...given,
  };
}

type Change = {
  status?: SupportStatus;
  updateNote?: string;
  resolutionNotes?: string;
  noteAttachments?: TicketFile[];
  escalateToSuperAdmin?: true;
};

/**
 * Applies an answer or a decision and gives the ticket a new version. An answer of whoever wrote the ticket opens it
 * again after it was resolved.
 */
export function changeTicket(ticket: Ticket, by: Account, change: Change, clock: Clock): void {
  // Has to be worked out before the status is overwritten below. It only supplies a default: a
  // status in the change wins over it.
  const isReopened = ticket.status === 'RESOLVED' && isOwnTicket(by, ticket);
  const {
    status = isReopened ? 'OPEN' : ticket.status,
    updateNote,
    resolutionNotes,
    noteAttachments = [],
    escalateToSuperAdmin,
  } = change;
  // One time serves for the version, the resolution, the escalation and the note, so entries of
  // the same change can be recognised as such.
  const at = clock.version(ticket.updatedAt);
  // Compares with the old status, so it must run before the next line. Sending RESOLVED twice adds
  // one entry; RESOLVED, OPEN and RESOLVED again adds two.
  if (status === 'RESOLVED' && ticket.status !== 'RESOLVED') ticket.resolutions.push({ at, byRole: by.role });
  ticket.status = status;
  ticket.updatedAt = at;
  // A change without a resolution text keeps the earlier one, also when the ticket is opened
  // again.
  ticket.resolutionNotes = resolutionNotes ?? ticket.resolutionNotes;
  // A second escalation changes nothing, so escalatedAt keeps the time of the first.
  if (escalateToSuperAdmin && !ticket.escalatedToSuperAdmin) {
    ticket.escalatedToSuperAdmin = true;
    ticket.escalatedAt = at;
  }
  // Files without a text still make a note, with an empty message. A change of status alone makes
  // none.
  if (updateNote || noteAttachments.length > 0) {
    ticket.notes.push({
      id: `note-${crypto.randomUUID().slice(0, 8)}`,
      authorRole: by.role,
      authorName: by.name,
      createdAt: at,
      message: updateNote ?? '',
      attachments: noteAttachments,
    });
  }
}

/**
 * Sample tickets: customers ask about failed orders and are answered within three days, and some ask general questions.
 */
export function createSupport(orders: Order[], now: number): Support {
  const aboutOrders = orders.filter(isLost).map((order, index) => {
    const at = order.steps.at(-1)?.at ?? order.updatedAt;
    const age = now - Date.parse(at);
    // An order lost 10 hours ago gives UNDER_REVIEW, one lost 30 hours ago IN_PROGRESS, and from
    // three days on it is RESOLVED. Exactly 5 hours no longer counts as NEW.
    const status = age < 5 * HOUR ? 'NEW' : age < DAY ? 'UNDER_REVIEW' : age < 3 * DAY ? 'IN_PROGRESS' : 'RESOLVED';
    // The answer comes a day after the loss but never in the future. For an order lost 10 hours
    // ago it is now, for one lost 30 hours ago it is 6 hours ago.
    const answeredAt = timeText(Math.min(now, Date.parse(at) + DAY));
    return newTicket(
      {
        id: `ticket-${1001 + index}`,
        tenantId: order.tenantId,
        sourceType: 'CUSTOMER',
        sourceRefId: order.customerId,
        category: 'order',
        subject: `الطلب ${order.id}`,
        description: 'لم يصلني الطلب. ماذا حدث؟',
        relatedOrderId: order.id,
        status,
        updatedAt: status === 'NEW' ? at : answeredAt,
        ...(status === 'RESOLVED' && {
          resolutionNotes: 'اعتذر المتجر عن الطلب، ولم يُحصَّل منك أي مبلغ.',
          resolutions: [{ at: answeredAt, byRole: 'SUPPORT' }],
        }),
      },
      at,
    );
  });
  // Each sample has its age beside it, which is subtracted from now further down, so the tickets
  // look recent whenever the world is created.
  const others: [age: number, ticket: NewTicket][] = [
    [
      2 * HOUR,
      {
        id: 'ticket-2001',
        sourceType: 'CUSTOMER',
        sourceRefId: 'customer-layla',
        priority: 'high',
        tenantId: TENANT.id,
        category: 'delivery',
        relatedOrderId: onTheWayTo('customer-layla', orders),
        subject: 'السائق لا يجد العنوان',
        description: 'المدخل من الشارع الخلفي، بجانب الصيدلية.',
      },
    ],
    [
      7 * HOUR,
      {
        id: 'ticket-2002',
        sourceType: 'DRIVER',
        sourceRefId: 'driver-yousef',
        tenantId: TENANT.id,
        subject: 'أجرة توصيلة أمس',
        description: 'لا أرى أجرة آخر توصيلة في كشف الحساب.',
      },
    ],
    [
      9 * HOUR,
      {
        id: 'ticket-2003',
        sourceType: 'MERCHANT',
        sourceRefId: 'store-yasmin',
        tenantId: TENANT.id,
        category: 'BILLING',
        subject: 'فرق في كشف الأسبوع الماضي',
        description: 'المجموع أقل من مبيعات المتجر.',
      },
    ],
  ];
  const tickets = [...aboutOrders, ...others.map(([age, ticket]) => newTicket(ticket, timeText(now - age)))];
  return { tickets, uploads: new Map() };
}

function onTheWayTo(customerId: string, orders: Order[]): string | null {
  return orders.find((order) => order.customerId === customerId && isWithDriver(order))?.id ?? null;
}

/** Most recently changed first. */
export function latestFirst(tickets: Ticket[]): Ticket[] {
  // Sorts a copy, so the world's list keeps its order. Comparing as text gives the order in time
  // as long as all values of updatedAt have the same format.
  return tickets.toSorted((one, other) => other.updatedAt.localeCompare(one.updatedAt));
}
