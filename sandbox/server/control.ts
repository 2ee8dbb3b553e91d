/*
 * Lets someone outside the process reset the world, plan faults, resize the marketplace, move time
 * and read the request log. Each handler works on the world that the request carries.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { faultSchema, planFault } from './faults.ts';
import { readBody, type SandboxEnv } from './requests.ts';
import { resizeMarketplace } from './resizeMarketplace.ts';
import { createWorld } from './world.ts';

/**
 * Without `seconds` the clock stays put, so a body can change the pace alone. Time cannot go
 * backwards.
 */
const timeBody = z.object({ seconds: z.number().nonnegative().default(0), pace: z.number().positive().optional() });

/**
 * Requests that control the sandbox from outside, for trying the app by hand. Tests in the same process change `world`
 * directly.
 */
export const control = new Hono<SandboxEnv>()
  .post('/__sandbox/reset', (c) => {
    // Overwrites the fields of the same object, because the app holds on to that object for every
    // later request.
    Object.assign(c.var.world, createWorld());
    return c.body(null, 204);
  })
  .post('/__sandbox/faults', async (c) => {
    planFault(c.var.world, await readBody(c, faultSchema));
    return c.body(null, 204);
  })
  .delete('/__sandbox/faults', (c) => {
    c.var.world.faults = [];
    return c.body(null, 204);
  })
  .post('/__sandbox/stores', async (c) => {
    resizeMarketplace(c.var.world, (await readBody(c, z.object({ count: z.int().min(0).max(1000) }))).count);
    return c.body(null, 204);
  })
  .post('/__sandbox/clock', async (c) => {
    const { seconds, pace } = await readBody(c, timeBody);
    c.var.world.clock.moveBy(seconds * 1000);
    if (pace) c.var.world.pace = pace;
    return c.body(null, 204);
  })
  .get('/__sandbox/log', (c) => c.json(c.var.world.received));
