/*
 * Lets an operator read its checkout prices and replace them as a whole, provided the client still
 * knows the `updatedAt` of the last change.
 */
import { Hono } from 'hono';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf } from '../server/viewer.ts';
import { markupGovernance, pricingChange, pricingOf } from './pricing.ts';

/** An operator's settings for markup, tax and delivery fee. */
export const pricing = new Hono<SandboxEnv>()
  .get('/api/tenant/pricing-settings', (c) =>
    c.json({ settings: { ...pricingOf(c.var.world, tenantIdOf(c)), markupGovernance } }),
  )
  .patch('/api/tenant/pricing-settings', async (c) => {
    const { world } = c.var;
    const current = pricingOf(world, tenantIdOf(c, 'manage:tenant'));
    const { expectedUpdatedAt, ...changed } = await readBody(c, pricingChange);
    // No await may come between this check and the assignment, or another request could change
    // `current` in the gap.
    if (expectedUpdatedAt !== current.updatedAt) refuse(409, 'The settings have changed.');
    Object.assign(current, changed, { updatedAt: world.clock.version(current.updatedAt) });
    return c.json({ success: true });
  });
