import type { MissionNavigation, MissionOffer } from '../../src/business/drivers/mission.ts';
import type { Language } from '../../src/core/market.ts';
import type { Driver } from '../accounts/people.ts';
import { quarters } from '../accounts/places.ts';
import { pointOf } from '../checkout/addresses.ts';
import { isOver, type Order, shares, statusOf } from '../orders/orders.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import type { Market } from '../server/market.ts';

/** What one driver carries to one customer in one go: an order, or those of several stores that belong together. */
export type Mission = { id: string; orders: [Order, ...Order[]] };

export function missionsOf(orders: Order[]): Mission[] {
  const missions = new Map<string, Mission>();
  for (const order of orders) {
    const id = `mission-${order.groupId ?? order.id}`;
    const mission = missions.get(id);
    if (mission) mission.orders.push(order);
    else missions.set(id, { id, orders: [order] });
  }
  return [...missions.values()];
}

/** What can be offered to a driver: all that is still to be collected stands ready, and nobody has taken any of it. */
export function openMissions({ orders }: Market, driver: Driver): Mission[] {
  return missionsOf(orders.filter((order) => !isOver(order))).filter(({ orders: parts }) =>
    parts.every((order) => statusOf(order) === 'READY' && !order.rejectedDriverIds.includes(driver.id)),
  );
}

/** Offers are made anew every five minutes. Their version changes only when one of the orders does. */
export function offerOf({ id, orders: [first, ...others] }: Mission, now = Date.now()) {
  return {
    missionId: id,
    orderIds: [first.id, ...others.map((order) => order.id)],
    expectedOfferVersion: [first, ...others]
      .map(({ updatedAt }) => updatedAt)
      .sort()
      .join(' '),
    expiresAt: timeText(Math.ceil((now + MINUTE) / (5 * MINUTE)) * 5 * MINUTE),
  } satisfies MissionOffer;
}

export function navigationOf({ id, orders }: Mission, { stores }: Market, language: Language): MissionNavigation {
  const [first] = orders;
  const destination = pointOf(first.address) ?? quarters.mazraa;
  return {
    missionId: id,
    orderReference: first.number,
    stops: orders.map((order) => {
      const store = stores.find(({ id: storeId }) => storeId === order.storeId);
      const quarter = quarters[store?.quarter ?? 'mazraa'];
      return {
        id: order.id,
        name: store?.name[language] ?? '',
        address: `${quarter.streets[0][language]}${language === 'ar' ? '، ' : ', '}${quarter.name[language]}`,
        coordinate: { latitude: quarter.lat, longitude: quarter.lng },
        status: statusOf(order),
        accepted: order.driverAcceptedAt !== null,
        codAmountMinor: order.paymentMethod === 'COD' ? String(shares(order).total) : null,
        currency: 'SYP',
        items: order.lines.map(({ quantity, name }) => ({ quantity, name: name[language] })),
      };
    }),
    destination: { coordinate: { latitude: destination.lat, longitude: destination.lng } },
  };
}
