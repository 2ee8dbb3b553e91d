/*
 * Keeps track of which operators a store works for and on what terms. A store asks an operator
 * with a request, and his approval adds a link that holds the agreed markup. `storesOfTenant`
 * turns links into views of the stores with that operator's terms, and `saveTerms` writes a
 * changed view back to its link. For a store's first operator there is no view: he gets the stored
 * object itself. Requests and links live in the world's arrays and are changed in place.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { Store } from '../catalogue/stores.ts';
import { markupOf, markupSelection } from '../checkout/pricing.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, tenantIdOf, viewerOf, workspaceTenantId } from '../server/viewer.ts';
import type { World } from '../server/world.ts';

/**
 * The fields that can differ between the operators of one store. `saveTerms` copies the same six
 * by name, so a field added only here would be lost on saving.
 */
type Agreed = Partial<Pick<Store, 'markup' | 'terms' | 'hasOwnFee' | 'delivery' | 'codEnabled' | 'isListed'>>;

/** A link between a store and an operator. A store can have several, each with orders of its own. */
export type Relationship = {
  id: string;
  storeId: string;
  tenantId: string;
  status: 'ACTIVE' | 'SUSPENDED';
  /** What an operator other than the store's first has agreed with it. The terms of the first are in the store itself. */
  agreed?: Agreed;
};

export type RelationshipRequest = {
  id: string;
  storeId: string;
  tenantId: string;
  status: 'PENDING' | 'APPROVED' | 'REJECTED';
  createdAt: string;
  reviewedAt: string | null;
  rejectionReason: string | null;
  /**
   * The store's latest earlier request to the same operator, or null if this is the first.
   */
  previousRequestId: string | null;
};

export function createRelationships(stores: Store[]): Relationship[] {
  // The first operator gets a link too, although `storesOfTenant` recognises him by the store's
  // `tenantId`. Through it he appears among the relationships and can be chosen as workspace.
  return stores.map(({ id, tenantId }) => ({ id: `link-${id}`, storeId: id, tenantId, status: 'ACTIVE' }));
}

/** The stores that work for an operator, with his own terms also where they belong to another one. */
export function storesOfTenant({ stores, relationships: links }: World, tenantId: string): Store[] {
  return stores.flatMap((store) => {
    // Returns the world's own object, so a change to it takes effect at once. `saveTerms` relies
    // on this.
    if (store.tenantId === tenantId) return store;
    // The status is not looked at, so a store with a suspended link stays in the operator's list.
    const link = links.find((one) => one.storeId === store.id && one.tenantId === tenantId);
    // Removes what the first operator has agreed, which would otherwise show through wherever the
    // link has no value. `delivery`, `codEnabled` and `isListed` remain as starting values. Just
    // after an approval `agreed` holds only the markup: `terms` is then undefined, while
    // `isListed` comes from the store.
    const { terms: _, hasOwnFee: __, markup: ___, ...shared } = store;
    return link ? { ...shared, tenantId, ...link.agreed } : [];
  });
}

/** A store that works for the operator. Refuses all others. */
export function requireStore(world: World, tenantId: string, id: string): Store {
  // Asked separately so that an unknown id gets 404 and an existing store of somebody else gets
  // 403.
  if (!world.stores.some((store) => store.id === id)) refuse(404, 'There is no such store.');
  const store = storesOfTenant(world, tenantId).find((one) => one.id === id);
  return store ?? refuse(403, 'This is the store of another operator.');
}

/** Saves the terms of a store as `storesOfTenant` gives it, after they have been changed. */
export function saveTerms({ stores, relationships: links }: World, store: Store): void {
  // Compares by identity: the first operator's store is in the array and has been changed already,
  // whereas a view is a new object and has to be written back. A copy of the first operator's
  // store would be taken for a view.
  if (stores.includes(store)) return;
  const { id, tenantId, markup, terms, hasOwnFee, delivery, codEnabled, isListed } = store;
  const link = links.find((one) => one.storeId === id && one.tenantId === tenantId);
  // From now on all six values come from the link. Undefined ones count as well, since spreading
  // `agreed` copies them over the store's values, so later changes by the first operator no longer
  // reach this view.
  if (link) link.agreed = { markup, terms, hasOwnFee, delivery, codEnabled, isListed };
}

const tenantChoice = z.object({ tenantIds: z.array(z.string()).min(1) });
const workspace = z.object({ tenantId: z.string() });
const linkStatus = z.enum(['ACTIVE', 'SUSPENDED']);
const statusChange = z.object({ expectedStatus: linkStatus, status: linkStatus });
/**
 * An approval has to bring a markup and a rejection a reason. Trimming comes before the length
 * check, so a reason of spaces alone is rejected.
 */
const review = z.discriminatedUnion('decision', [
  z.object({ decision: z.literal('APPROVED'), markup: markupSelection }),
  z.object({ decision: z.literal('REJECTED'), reason: z.string().trim().min(1) }),
]);

export const relationships = new Hono<SandboxEnv>()
  .get('/api/merchant/tenant-relationships', (c) => {
    const { id: storeId } = merchantStoreOf(c);
    const own = ofStore(c, storeId);
    return c.json({
      requests: own.requests.map(({ storeId: _, ...request }) => request),
      relationships: own.links.map((link) => linkRecord(c, link)),
      // Includes operators that are linked or asked already: the app leaves them out itself.
      eligibleTenants: c.var.world.tenants.map(({ id }) => ({ id, name: tenantName(c, id) })),
    });
  })
  .post('/api/merchant/tenant-relationships', async (c) => {
    const { id: storeId } = merchantStoreOf(c);
    const { tenantIds } = await readBody(c, tenantChoice);
    const own = ofStore(c, storeId);
    // `own` was filtered before the loop and does not show requests added during it. The set keeps
    // an id that is sent twice from creating two requests.
    for (const tenantId of new Set(tenantIds)) {
      if (!c.var.world.tenants.some(({ id }) => id === tenantId)) refuse(404, 'There is no such operator.');
      // New requests are put at the front of the list, so `find` gives the latest. A rejected one
      // does not stop the store from asking again; a pending one or an existing link does.
      const earlier = own.requests.find((request) => request.tenantId === tenantId);
      if (own.links.some((link) => link.tenantId === tenantId) || earlier?.status === 'PENDING') {
        refuse(409, 'The operator has been asked.');
      }
      c.var.world.relationshipRequests.unshift({
        id: `link-request-${crypto.randomUUID()}`,
        storeId,
        tenantId,
        status: 'PENDING',
        createdAt: c.var.world.clock.text(),
        reviewedAt: null,
        rejectionReason: null,
        previousRequestId: earlier?.id ?? null,
      });
    }
    return c.json({ success: true });
  })

  .get('/api/merchant/tenant-relationships/workspace', (c) => c.json({ tenant: workspaceOf(c) }))
  .get('/api/merchant/tenant-relationships/:id', (c) => {
    const own = ofStore(c, merchantStoreOf(c).id).requests.find(({ id }) => id === c.req.param('id'));
    return c.json({ request: requestRecord(c, own ?? refuse(404, 'There is no such request.')) });
  })
  .post('/api/merchant/tenant-relationships/workspace', async (c) => {
    const { id: storeId } = merchantStoreOf(c);
    const { tenantId } = await readBody(c, workspace);
    const link = ofStore(c, storeId).links.find((own) => own.tenantId === tenantId);
    // Covers two cases: without a link the status is undefined, and a suspended link has another
    // status. Both get 403.
    if (link?.status !== 'ACTIVE') refuse(403, 'The store does not work for this operator.');
    caller(c).session.tenantId = tenantId;
    return c.json({ success: true, tenant: workspaceOf(c) });
  })

  .get('/api/tenant/merchant-relationships', (c) => {
    const tenantId = tenantIdOf(c);
    const { relationshipRequests, relationships: links } = c.var.world;
    return c.json({
      requests: relationshipRequests.filter((one) => one.tenantId === tenantId).map((one) => requestRecord(c, one)),
      relationships: links.filter((one) => one.tenantId === tenantId).map((one) => linkRecord(c, one)),
    });
  })
  .get('/api/tenant/merchant-relationships/:id', (c) => {
    const tenantId = tenantIdOf(c);
    const own = c.var.world.relationshipRequests.find(
      (one) => one.id === c.req.param('id') && one.tenantId === tenantId,
    );
    return c.json({ request: requestRecord(c, own ?? refuse(404, 'There is no such request.')) });
  })
  .post('/api/tenant/merchant-relationships/:id/status', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:merchants');
    const { expectedStatus, status } = await readBody(c, statusChange);
    const link = c.var.world.relationships.find((one) => one.id === c.req.param('id') && one.tenantId === tenantId);
    if (!link) return refuse(404, 'There is no such relationship.');
    // The client sends the status it last saw. If the link has changed since then, the new status
    // would rest on an outdated view, so nothing is stored.
    if (link.status !== expectedStatus) refuse(409, 'The relationship has changed.');
    link.status = status;
    return c.json({ success: true });
  })
  .post('/api/tenant/merchant-relationships/:id/review', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:merchants');
    const { world } = c.var;
    const answer = await readBody(c, review);
    const request = world.relationshipRequests.find((one) => one.id === c.req.param('id') && one.tenantId === tenantId);
    if (!request) return refuse(404, 'There is no such request.');
    // An answer is final. Without this check a second approval would add another link between the
    // same store and operator.
    if (request.status !== 'PENDING') refuse(409, 'The request has been answered.');
    request.status = answer.decision;
    request.reviewedAt = world.clock.text();
    if (answer.decision === 'REJECTED') request.rejectionReason = answer.reason;
    else {
      const { storeId } = request;
      const markup = markupOf(answer.markup);
      // Only the markup is agreed at this point. The operator's other terms start from the store's
      // shared values or are undefined until `saveTerms` fills them in.
      world.relationships.push({
        id: `link-${crypto.randomUUID()}`,
        storeId,
        tenantId,
        status: 'ACTIVE',
        agreed: { markup },
      });
    }
    return c.json({ success: true });
  });

/**
 * The arrays are new, but their elements are the world's own objects, so writing to an element
 * changes the world.
 */
function ofStore(c: Context<SandboxEnv>, storeId: string) {
  const { relationships: links, relationshipRequests } = c.var.world;
  return {
    links: links.filter((link) => link.storeId === storeId),
    requests: relationshipRequests.filter((request) => request.storeId === storeId),
  };
}

function workspaceOf(c: Context<SandboxEnv>) {
  merchantStoreOf(c);
  const tenantId = workspaceTenantId(c);
  return { id: tenantId, name: tenantName(c, tenantId) };
}

function tenantName(c: Context<SandboxEnv>, tenantId: string): string {
  return c.var.world.tenants.find(({ id }) => id === tenantId)?.name[viewerOf(c).language] ?? '';
}

function storeName(c: Context<SandboxEnv>, storeId: string): string {
  return c.var.world.stores.find(({ id }) => id === storeId)?.name[viewerOf(c).language] ?? '';
}

/**
 * `storeId` is taken out and comes back as the id of `merchant`, next to the name in the viewer's
 * language.
 */
function requestRecord(c: Context<SandboxEnv>, { storeId, ...request }: RelationshipRequest) {
  return { ...request, merchant: { id: storeId, name: storeName(c, storeId), address: null } };
}

function linkRecord(c: Context<SandboxEnv>, { id, tenantId, storeId, status }: Relationship) {
  return { id, tenantId, status, tenant: { name: tenantName(c, tenantId) }, merchant: { name: storeName(c, storeId) } };
}
