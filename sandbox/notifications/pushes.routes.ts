import { Hono } from 'hono';
import type { Language } from '../../src/core/market.ts';
import type { Account } from '../accounts/accounts.ts';
import { catchUp } from '../orders/catchUp.ts';
import type { SandboxEnv } from '../server/requests.ts';
import type { World } from '../server/world.ts';
import { type Message, messagesTo, personOf } from './messages.ts';

/** A registered phone. `told` holds the ids of the messages that it has received. */
export type Device = { accountId: string; language: Language; told: Set<string> };

/** Registers a phone. It receives only messages that are written from now on. */
export function registerDevice(world: World, token: string, owner: { account: Account; language: Language }): void {
  const { account, language } = owner;
  const told = world.devices.get(token)?.told ?? new Set(messagesOf(account, world).map(({ id }) => id));
  world.devices.set(token, { accountId: account.id, language, told });
}

function messagesOf(account: Account | undefined, world: World): Message[] {
  const person = account && personOf(account);
  return person ? messagesTo(person, world) : [];
}

/** Messages that a phone has not received yet. A browser polls this instead of using a push service. */
export const pushes = new Hono<SandboxEnv>().get('/__sandbox/pushes/:token', (c) => {
  const { world } = c.var;
  const device = world.devices.get(c.req.param('token'));
  if (!device) return c.json([]);
  catchUp(world);
  const { accountId, language, told } = device;
  const account = world.accounts.find(({ id }) => id === accountId);
  const news = messagesOf(account, world).filter(({ id }) => !told.has(id));
  for (const { id } of news) told.add(id);
  return c.json(
    news
      .reverse()
      .map(({ id, title, body }) => ({ title: title[language], body: body[language], data: { notificationId: id } })),
  );
});
