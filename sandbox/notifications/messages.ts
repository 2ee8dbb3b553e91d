import type { Account } from '../accounts/accounts.ts';
import type { Application } from '../accounts/applications.ts';
import type { Offer } from '../catalogue/offers.ts';
import { missionsOf } from '../driver/missions.ts';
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
  id: string;
  tenantId?: string;
  type: string;
  title: Words;
  body: Words;
  at: string;
  data: Record<string, string>;
};

const nameInOrder = {
  customer: 'customerId',
  merchant: 'storeId',
  driver: 'driverId',
  tenant: 'tenantId',
} as const satisfies Record<Reader, keyof Order>;

export function personOf({ role, customerId, merchantId, driverId, tenantId }: Account): Person | undefined {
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
  const { orders, offers, payments, applications, clock } = world;
  const messages = world.support.tickets.flatMap((ticket) => messagesAboutTicket(ticket, { reader, id }));
  if (reader !== 'support') {
    const own = orders.filter((order) => order[nameInOrder[reader]] === id);
    messages.push(...own.flatMap((order) => messagesAbout(order, reader)));
  }
  if (reader === 'driver') messages.push(...offersTo(id, orders));
  if (reader === 'tenant') messages.push(...applicationsTo(id, applications), ...remindersTo(id, world));
  if (reader === 'customer') {
    messages.push(...payments.collections.filter(({ customerId }) => customerId === id).flatMap(messagesAboutPayment));
  }
  if (reader === 'customer') messages.push(...offers.filter(({ isFeatured }) => isFeatured).map(messageAboutOffer));
  return messages
    .filter(({ at }) => Date.parse(at) <= clock.now() && clock.now() - Date.parse(at) < 21 * DAY)
    .sort((one, other) => other.at.localeCompare(one.at));
}

function messagesAbout(order: Order, reader: Reader): Message[] {
  return order.steps.flatMap(({ status, at }, index) => {
    const title = stepTaken(order, index)?.tells[reader];
    if (!title) return [];
    return {
      id: `${reader}-${order.id}-${index}`,
      tenantId: order.tenantId,
      type: `ORDER_${status}`,
      title,
      body: words(`الطلب رقم ${order.id}`, `Order ${order.id}`),
      at,
      data: { orderId: order.id, status: statusOf(order) },
    };
  });
}

function offersTo(driverId: string, orders: Order[]): Message[] {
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

function messageAboutOffer({ id, storeId, title, body, startsAt, createdAt }: Offer): Message {
  const data = { promotionId: id, merchantId: storeId };
  return { id: `customer-${id}`, type: 'PROMOTION_STARTED', title, body, at: startsAt ?? createdAt, data };
}

function messagesAboutPayment({ id, verifiedAt, reconciledAt }: Collection): Message[] {
  const about = (event: string, title: Words, at: string | null): Message[] => {
    if (!at) return [];
    const body = words('افتح التفاصيل لمراجعة أحدث حالة.', 'Open the details to check the latest status.');
    const data = { collectionId: id, gatewayMode: 'live' };
    return [{ id: `customer-${id}-${event}`, type: `sham_cash.${event}`, title, body, at, data }];
  };
  return [
    ...about('payment_verified', words('تم تأكيد الدفع', 'Payment confirmed'), verifiedAt),
    ...about('refund_confirmed', words('تم تأكيد الاسترداد', 'Refund confirmed'), reconciledAt),
  ];
}
