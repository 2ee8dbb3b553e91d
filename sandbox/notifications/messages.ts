/*
 * Works out one person's inbox from the records of the world at each call; the messages themselves
 * are not stored. An account becomes a Person in personOf, and messagesTo passes that person to
 * the helpers for the various records, joins what they return, cuts it to a time window and sorts
 * it. Since nothing is stored, ids are built from the ids of the records, so the same event has
 * the same id at the next call. Read marks and the `told` sets of phones depend on that.
 */
import type { Account } from '../accounts/accounts.ts';
import type { Application } from '../accounts/applications.ts';
import { promisedOffers } from '../catalogue/marketplace.routes.ts';
import type { Offer } from '../catalogue/offers.ts';
import { openStores } from '../catalogue/stores.routes.ts';
import { addressOf } from '../checkout/addresses.routes.ts';
import { INVITATION_TIME } from '../driver/memberships.ts';
import { missionsOf } from '../driver/missions.ts';
import { isPayout, statementsOf } from '../finance/statements.ts';
import { invoicesOf } from '../finance/tenantBilling.routes.ts';
import { type Order, statusOf } from '../orders/orders.ts';
import { type Reader, stepTaken } from '../orders/steps.ts';
import type { Collection } from '../payments/payments.ts';
import { DAY, timeText } from '../server/clock.ts';
import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { messagesAboutTicket } from '../support/ticketMessages.ts';

/** Recipient of messages. The id is the one by which orders name a customer, store, driver or operator. */
export type Person = { reader: Reader | 'support'; id: string };

export type Message = {
  /**
   * Has to come out the same at each call. A changed pattern would make known messages unread and
   * send them to phones again.
   */
  id: string;
  tenantId?: string;
  type: string;
  title: Words;
  body: Words;
  /**
   * Time of the event, as text. messagesTo sorts it as plain text, so all helpers have to give the
   * same time format.
   */
  at: string;
  data: Record<string, string>;
};

/**
 * The field of an order that holds each reader's id. `satisfies` makes the compiler ask for an
 * entry for every Reader, while `as const` keeps the exact field names.
 */
const nameInOrder = {
  customer: 'customerId',
  merchant: 'storeId',
  driver: 'driverId',
  tenant: 'tenantId',
} as const satisfies Record<Reader, keyof Order>;

/**
 * The first id found decides, so the order of the checks matters: a driver's account that also has
 * a tenantId gets the driver's inbox, not the operator's. Undefined means that the account has no
 * inbox.
 */
export function personOf({ role, customerId, merchantId, driverId, tenantId }: Account): Person | undefined {
  // Support has no record id, so the role serves as one, and all support accounts share the same
  // messages.
  if (role === 'SUPPORT') return { reader: 'support', id: role };
  if (customerId) return { reader: 'customer', id: customerId };
  if (merchantId) return { reader: 'merchant', id: merchantId };
  if (driverId) return { reader: 'driver', id: driverId };
  return role.startsWith('TENANT_') && tenantId ? { reader: 'tenant', id: tenantId } : undefined;
}

/**
 * All messages to a person in the last three weeks, the newest first. They are derived from the orders and other
 * records, so an inbox is always up to date.
 */
export function messagesTo({ reader, id }: Person, world: World): Message[] {
  const { orders, payments, applications, clock } = world;
  // Asked for before the branches because tickets concern support too. For support they are the
  // one source that yields something; the helpers for links and direct requests also run, but
  // match other readers.
  const messages = world.support.tickets.flatMap((ticket) => messagesAboutTicket(ticket, { reader, id }));
  // Support has no entry in nameInOrder, so this check must come before the lookup.
  if (reader !== 'support') {
    const own = orders.filter((order) => order[nameInOrder[reader]] === id);
    messages.push(...own.flatMap((order) => messagesAbout(order, reader, world)));
  }
  if (reader === 'driver') {
    messages.push(...offersTo(id, orders), ...reassignmentsFrom(id, orders), ...invitationsTo(id, world));
  }
  if (reader === 'tenant') {
    messages.push(...applicationsTo(id, applications), ...remindersTo(id, world));
    messages.push(...answersToTransfersOf(id, world), ...payoutsTo(id, world));
  }
  if (reader === 'merchant' || reader === 'driver') messages.push(...transfersTo({ reader, id }, world));
  messages.push(...messagesAboutLinks({ reader, id }, world), ...messagesAboutDirectRequests({ reader, id }, world));
  if (reader === 'customer') {
    messages.push(...payments.collections.filter(({ customerId }) => customerId === id).flatMap(messagesAboutPayment));
    messages.push(...featuredOffersTo(id, world).map(messageAboutOffer));
  }
  // Drops what lies in the future, such as an offer that has yet to start, and what is too old: 20
  // days and 23 hours stays, exactly 21 days goes. The sort swaps its arguments to put the newest
  // first.
  return messages
    .filter(({ at }) => Date.parse(at) <= clock.now() && clock.now() - Date.parse(at) < 21 * DAY)
    .sort((one, other) => other.at.localeCompare(one.at));
}

/**
 * One message for each step about which stepTaken has a text for this reader; other steps give
 * none. The id ends in the index of the step, so steps may be added at the end, but removing an
 * earlier one would shift the ids after it.
 */
function messagesAbout(order: Order, reader: Reader, { stores }: World): Message[] {
  const store = stores.find(({ id }) => id === order.storeId);
  // An operator has many stores.
  const from = reader === 'tenant' && store ? words(` · ${store.name.ar}`, ` · ${store.name.en}`) : words('', '');
  return order.steps.flatMap(({ status, at }, index) => {
    const title = stepTaken(order, index)?.tells[reader];
    if (!title) return [];
    // The type names the status of this step, while `data.status` is that of the order as a whole,
    // the same in all its messages.
    return {
      id: `${reader}-${order.id}-${index}`,
      tenantId: order.tenantId,
      type: `ORDER_${status}`,
      title,
      body: words(`الطلب رقم ${order.id}${from.ar}`, `Order ${order.id}${from.en}`),
      at,
      data: { orderId: order.id, status: statusOf(order) },
    };
  });
}

function offersTo(driverId: string, orders: Order[]): Message[] {
  // Orders are filtered first and grouped afterwards, so one without a mission drops out before
  // missionsOf sees it. A first order and two others give a count of 2 + 1 = 3.
  return missionsOf(orders.filter(({ mission }) => mission?.offeredTo.includes(driverId))).map(
    ({ id, offeredAt, orders: [first, ...others] }) => ({
      id: `driver-${id}`,
      tenantId: first.tenantId,
      type: 'MISSION_OFFERED',
      title: words('مهمة توصيل متاحة لك', 'A delivery is offered to you'),
      body: words(`عدد المتاجر: ${others.length + 1}`, `Stores to collect from: ${others.length + 1}`),
      at: offeredAt,
      data: { missionId: id },
    }),
  );
}

/** Orders that the operator has given to another driver, who alone can open them now. */
function reassignmentsFrom(driverId: string, orders: Order[]): Message[] {
  // `until` is part of the id, so a driver who loses the same order twice gets two messages.
  // `data` stays empty because there is no order for him to open.
  return orders.flatMap(({ id, tenantId, formerDrivers = [] }) =>
    formerDrivers
      .filter((former) => former.driverId === driverId)
      .map(({ until }) => ({
        id: `driver-${id}-until-${until}`,
        tenantId,
        type: 'ORDER_REASSIGNED',
        title: words('أُسند الطلب إلى سائق آخر', 'The order has gone to another driver'),
        body: words(`الطلب رقم ${id}`, `Order ${id}`),
        at: until,
        data: {},
      })),
  );
}

/** The invitations of stores that want the driver as their own. */
function invitationsTo(driverId: string, { accounts, memberships, stores }: World): Message[] {
  const account = accounts.find((one) => one.driverId === driverId);
  return memberships.flatMap(({ id, revision, email, status, storeId, expiresAt }) => {
    const store = stores.find((one) => one.id === storeId);
    if (email !== account?.email || status !== 'INVITED' || !store || !expiresAt) return [];
    // The revision is part of the id, so an invitation with a new revision is a new, unread
    // message. The time of sending is worked out backwards from the expiry, which holds as long as
    // expiries are set with INVITATION_TIME.
    return {
      id: `driver-${id}-${revision}`,
      tenantId: store.tenantId,
      type: 'STORE_INVITATION',
      title: words('يدعوك متجر إلى التوصيل له', 'A store invites you to deliver for it'),
      body: store.name,
      at: timeText(Date.parse(expiresAt) - INVITATION_TIME),
      data: { invitationId: id },
    };
  });
}

/** The transfers for a store or a driver, who has to say whether they have come. */
function transfersTo({ reader, id: party }: Person, world: World): Message[] {
  // isPayout tells money that the platform has sent from money that the operator has reported; the
  // title depends on it, while the request to confirm is the same.
  return statementsOf(world, party).flatMap(({ id, tenantId, transfers }) =>
    transfers.map((transfer) => ({
      id: `${reader}-${transfer.id}`,
      tenantId,
      type: `${reader === 'driver' ? 'driver_statement' : 'settlement'}.transfer_reported`,
      title: isPayout(transfer)
        ? words('حوّلت المنصة مستحقاتك', 'The platform has sent your money')
        : words('أبلغ المشغّل عن تحويل مستحقاتك', 'Your operator has reported a transfer to you'),
      body: words('أكّد الاستلام بعد وصول المبلغ.', 'Confirm the receipt once the money is there.'),
      at: transfer.createdAt,
      data: { statementId: id },
    })),
  );
}

const transferAnswers = {
  RECIPIENT_CONFIRMED: words('تأكّد استلام تحويلك', 'The receipt of your transfer is confirmed'),
  RECIPIENT_REJECTED: words('لم يصل تحويلك', 'Your transfer has not arrived'),
  DISPUTED: words('اعتُرض على تحويلك', 'Your transfer is disputed'),
};

/** What stores and drivers have answered to the operator's transfers. */
function answersToTransfersOf(tenantId: string, { settlements, stores, drivers }: World): Message[] {
  // The party is a store or a driver, and the settlement does not say which. If a store has that
  // id, its name and the settlement type are used; otherwise the driver's single name serves both
  // languages.
  return [...settlements].flatMap(([statementId, { party, tenantId: payer, transfers }]) => {
    const store = stores.find(({ id }) => id === party);
    const name = drivers.find(({ id }) => id === party)?.name ?? '';
    return transfers.flatMap((transfer) => {
      // Leaves out the settlements of other operators, transfers without an answer, and the
      // platform's payouts, which the operator did not send.
      if (payer !== tenantId || !transfer.answer || isPayout(transfer)) return [];
      const { eventType, createdAt } = transfer.answer;
      return {
        id: `tenant-${transfer.id}-answer`,
        tenantId,
        type: `${store ? 'settlement' : 'driver_statement'}.transfer_answered`,
        title: transferAnswers[eventType],
        body: store?.name ?? words(name, name),
        at: createdAt,
        data: { statementId },
      };
    });
  });
}

/** The platform's transfers to the operator, who has to confirm them. */
function payoutsTo(tenantId: string, { manualTenantPayouts }: World): Message[] {
  // The id comes from the event and not from the payout, so a payout whose transfer is reported
  // twice gives two messages, both leading to the same payout.
  return manualTenantPayouts
    .filter((payout) => payout.tenantId === tenantId)
    .flatMap(({ id: payoutId, events }) =>
      events
        .filter(({ action }) => action === 'TRANSFER_REPORTED')
        .map(({ id, occurredAt }) => ({
          id: `tenant-${id}`,
          tenantId,
          type: 'PLATFORM_PAYOUT_SENT',
          title: words('حوّلت المنصة مستحقاتك', 'The platform has sent your money'),
          body: words('أكّد الاستلام بعد وصول المبلغ.', 'Confirm the receipt once the money is there.'),
          at: occurredAt,
          data: { payoutId },
        })),
    );
}

/** Requests of stores to work for another operator, for him, and his answers, for the store. */
function messagesAboutLinks({ reader, id }: Person, { relationshipRequests, stores, tenants }: World): Message[] {
  return relationshipRequests.flatMap((request): Message[] => {
    const { storeId, tenantId, status, createdAt, reviewedAt } = request;
    const about = { tenantId, type: 'MERCHANT_RELATIONSHIP', data: { relationshipRequestId: request.id } };
    const store = stores.find((one) => one.id === storeId);
    const tenant = tenants.find((one) => one.id === tenantId);
    if (reader === 'tenant' && id === tenantId && store) {
      const title = words('يطلب متجر التعاون معك', 'A store asks to work with you');
      return [{ ...about, id: `tenant-${request.id}`, title, body: store.name, at: createdAt }];
    }
    // The store hears nothing until `reviewedAt` is set. From then on APPROVED reads as accepted
    // and each other status as declined.
    if (reader !== 'merchant' || id !== storeId || !tenant || !reviewedAt) return [];
    const title =
      status === 'APPROVED'
        ? words('قُبل طلب التعاون', 'Your request for cooperation is accepted')
        : words('رُفض طلب التعاون', 'Your request for cooperation is declined');
    return [{ ...about, id: `merchant-${request.id}`, title, body: tenant.name, at: reviewedAt }];
  });
}

/** The events of a direct request after which somebody has to act, with the one who is told. */
const directRequestNews: Record<string, { reader: Reader; title: Words }> = {
  REQUEST_SUBMITTED: { reader: 'tenant', title: words('طلب مباشر جديد', 'New direct request') },
  QUOTE_PREPARED: { reader: 'customer', title: words('وصلك سعر طلبك المباشر', 'Your direct request has a price') },
  CUSTOMER_APPROVED_QUOTE: {
    reader: 'tenant',
    title: words('وافق العميل على السعر', 'The customer accepts the price'),
  },
};

function messagesAboutDirectRequests({ reader, id }: Person, { directRequests }: World): Message[] {
  return directRequests
    .filter(({ customerId, tenantId }) => id === (reader === 'customer' ? customerId : tenantId))
    .flatMap(({ id: directRequestId, tenantId, title: wanted, timeline }) =>
      timeline.flatMap((event) => {
        // An event type without an entry gives undefined here, which no reader equals, so the
        // event is passed over.
        const told = directRequestNews[event.type];
        if (told?.reader !== reader) return [];
        return {
          id: `${reader}-${event.id}`,
          tenantId,
          type: `DIRECT_REQUEST_${event.type}`,
          title: told.title,
          body: words(wanted, wanted),
          at: event.createdAt,
          data: { directRequestId },
        };
      }),
    );
}

/**
 * One message for each application, and one for each document that the operator asked for and the applicant has
 * uploaded.
 */
function applicationsTo(tenantId: string, applications: Application[]): Message[] {
  const own = applications.filter((application) => application.tenantId === tenantId);
  return own.flatMap(({ id, type, details, history, documents }): Message[] => {
    const isDriver = type === 'DRIVER_APPLICATION';
    const name = details.businessName ?? details.applicantName;
    const about = { tenantId, body: words(name, name) };
    const data = { applicationId: id, applicationKind: isDriver ? 'DRIVER' : 'MERCHANT' };
    const applied = isDriver
      ? words('طلب انضمام سائق', 'A driver has applied')
      : words('طلب انضمام متجر', 'A store has applied');
    // The first entry of the history is taken as the submission. Without it there is no message at
    // all, for the documents below need its time too: one uploaded at or before that time belongs
    // to the application and is not told separately.
    const [submitted] = history;
    return [
      ...(submitted
        ? [{ ...about, id: `tenant-${id}`, type: 'APPLICATION_SUBMITTED', title: applied, at: submitted.at, data }]
        : []),
      ...documents
        .filter(({ uploadedAt }) => submitted && uploadedAt > submitted.at)
        .map((document) => ({
          ...about,
          id: `tenant-${document.id}`,
          type: 'APPLICATION_DOCUMENT_UPLOADED',
          at: document.uploadedAt,
          data,
          title: words('وصل مستند طلبته', 'A document that you asked for has come'),
        })),
    ];
  });
}

/** The latest weekly reminder of each overdue invoice. */
function remindersTo(tenantId: string, world: World): Message[] {
  const overdue = invoicesOf(world, tenantId).filter(({ status }) => status === 'OVERDUE');
  return overdue.map(({ id, invoiceNumber, dueDate }) => {
    const due = Date.parse(dueDate);
    // Whole weeks since the due date. An invoice due 17 days ago gives floor(17 / 7) = 2, so the
    // message is dated 14 days after the due date and its id ends in -2. On day 21 the number
    // becomes 3, and with the new id the reminder is unread again. The date is less than a week
    // old, so messagesTo does not cut it off.
    const weeks = Math.floor((world.clock.now() - due) / (7 * DAY));
    return {
      id: `tenant-${id}-${weeks}`,
      tenantId,
      type: 'INVOICE_OVERDUE',
      at: timeText(due + weeks * 7 * DAY),
      title: words('فاتورة من المنصة تأخر دفعها', 'An invoice of the platform is overdue'),
      body: words(`الفاتورة ${invoiceNumber}`, `Invoice ${invoiceNumber}`),
      data: { invoiceId: id },
    };
  });
}

/** The featured offers that the customer can use. The inbox does not name one that has ended. */
function featuredOffersTo(customerId: string, world: World): Offer[] {
  const address = addressOf(world, customerId);
  // Tested at each call, so the message leaves the inbox as soon as its offer is no longer active
  // or featured, even if it has been read.
  return openStores(world)
    .flatMap((store) => promisedOffers(world, store, address))
    .filter(({ isFeatured, isActive }) => isFeatured && isActive);
}

/**
 * `promotionId` is what sends the context route to promotionOf. An offer without a start counts
 * from its creation; one that starts tomorrow is dated tomorrow and held back by messagesTo until
 * then.
 */
function messageAboutOffer({ id, storeId, title, body, startsAt, createdAt }: Offer): Message {
  const data = { promotionId: id, merchantId: storeId };
  return { id: `customer-${id}`, type: 'PROMOTION_STARTED', title, body, at: startsAt ?? createdAt, data };
}

/** One message about the payment, and one whenever money comes back. What several stores return at once is one sum. */
function messagesAboutPayment({ id, verifiedAt, orders }: Collection): Message[] {
  const about = {
    body: words('افتح التفاصيل لمراجعة أحدث حالة.', 'Open the details to check the latest status.'),
    data: { collectionId: id, gatewayMode: 'live' },
  };
  // Keyed by whole seconds. Refunds at 10:00:05.120 and 10:00:05.480 have the same key, so the Map
  // keeps one entry, with the time that is listed last. The second also goes into the id.
  const refundTimes = new Map(
    orders.flatMap(({ refunds }) => refunds.map(({ at }) => [Math.floor(Date.parse(at) / 1000), at])),
  );
  const paid = { type: 'sham_cash.payment_verified', title: words('تم تأكيد الدفع', 'Payment confirmed') };
  const refunded = { type: 'sham_cash.refund_confirmed', title: words('تم تأكيد الاسترداد', 'Refund confirmed') };
  // Without `verifiedAt` the payment itself is not told, but its refunds still are.
  return [
    ...(verifiedAt ? [{ ...about, ...paid, id: `customer-${id}`, at: verifiedAt }] : []),
    ...[...refundTimes].map(([second, at]) => ({ ...about, ...refunded, id: `customer-${id}-refund-${second}`, at })),
  ];
}
