/*
 * Serves and changes the settings of an operator's organisation, which the world keeps as one
 * record per tenant id. Reading and changing both answer with `profileOf`, which joins that record
 * with the operator's name and the fixed billing terms. A change sends all settings together with
 * the `updatedAt` on which it is based. If that is still current, the record is changed in place
 * and gets a new `updatedAt`; otherwise the answer is 409.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { DECISION_TIME } from '../orders/orders.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import { tenants } from './tenant.ts';

const settings = z.object({
  merchantAcceptanceTimeoutSeconds: z.int().positive().nullable(),
  // The platform's own console also offers French, which the app does not.
  defaultLanguage: z.enum(['ar', 'en', 'fr']),
  defaultCurrency: z.enum(['SYP', 'USD']),
  invoiceSettings: z.object({
    invoiceEmailFromName: z.string(),
    invoiceFooterNote: z.string(),
    invoiceEmailReplyTo: z.string(),
  }),
});
/**
 * `expectedUpdatedAt` is optional only for the schema. A change without it passes validation but
 * then fails the comparison with the stored value and is refused.
 */
const change = settings.extend({ operation: z.literal('SYSTEM'), expectedUpdatedAt: z.string().optional() });

export type OperatorSettings = z.infer<typeof settings> & { updatedAt: string };

export function createOperatorSettings(updatedAt: string): Map<string, OperatorSettings> {
  const usual: z.infer<typeof settings> = {
    merchantAcceptanceTimeoutSeconds: DECISION_TIME / 1000,
    defaultLanguage: 'ar',
    defaultCurrency: 'SYP',
    invoiceSettings: { invoiceEmailFromName: '', invoiceFooterNote: '', invoiceEmailReplyTo: '' },
  };
  // Every operator gets an outer object of his own, as a change writes into it. The nested
  // `invoiceSettings` is shared between them, so it has to be replaced as a whole, as the PATCH
  // does, and not edited in place.
  return new Map(tenants.map(({ id }) => [id, { ...usual, updatedAt }]));
}

/** Profile and settings of an operator's organisation. */
export const operator = new Hono<SandboxEnv>()
  .get('/api/tenant/me', (c) => c.json(profileOf(c, tenantIdOf(c))))
  .patch('/api/tenant/me', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:tenant');
    const current = settingsOf(c, tenantId);
    // `operation` and `expectedUpdatedAt` are taken out here, since `Object.assign` below would
    // otherwise store them with the settings.
    const { expectedUpdatedAt, operation: _, ...changed } = await readBody(c, change);
    if (expectedUpdatedAt !== current.updatedAt) refuse(409, 'The settings have changed.');
    Object.assign(current, changed, { updatedAt: c.var.world.clock.version(current.updatedAt) });
    return c.json(profileOf(c, tenantId));
  });

function settingsOf(c: Context<SandboxEnv>, tenantId: string): OperatorSettings {
  return c.var.world.operatorSettings.get(tenantId) ?? refuse(404, 'There is no such operator.');
}

function profileOf(c: Context<SandboxEnv>, tenantId: string) {
  const name = c.var.world.tenants.find(({ id }) => id === tenantId)?.name[viewerOf(c).language];
  return {
    tenant: {
      id: tenantId,
      name,
      tenantDisplayName: name,
      supportEmail: `help@${tenantId}.example`,
      status: 'ACTIVE',
      billing: platformTerms,
      ...settingsOf(c, tenantId),
    },
  };
}

/** Operators pay the platform a monthly fee and no commission on orders. */
export const platformTerms = {
  commissionRule: { type: 'PERCENTAGE', value: 0 },
  currency: 'SYP',
  baseAmount: 750_000,
};
