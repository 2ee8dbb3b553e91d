/*
 * Lets a merchant read and change the store's profile and upload a logo or cover. Reading and
 * changing answer with the same record, whose version is a hash of the store's state, and a
 * profile change must send that version back or it is refused. An upload only returns an address:
 * the picture becomes the store's when a later profile change carries it.
 */
import { createHash } from 'node:crypto';
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { editorRecord } from '../accounts/network.routes.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readUpload } from '../server/uploads.ts';
import { merchantStoreOf, urlOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { rewrite, words } from '../server/words.ts';
import { categoryOf } from './categories.ts';
import { coverOf, logoOf, streetOf } from './storefront.ts';
import type { Store } from './stores.ts';

const minutes = z.int().min(1).max(240);
/** The merchant's catalogue screen sends the preparation times alone, without a version. */
const preparation = z.strictObject({ defaultPrepMinMinutes: minutes, defaultPrepMaxMinutes: minutes });
const profile = z.strictObject({
  expectedVersion: z.string(),
  name: z.string().trim().min(1),
  address: z.string(),
  storeCategoryId: z.string().optional(),
  isOpen: z.boolean(),
  codEnabled: z.boolean().optional(),
  logoUrl: z.string().nullish(),
  imageUrl: z.string().nullish(),
  merchantAcceptanceTimeoutSeconds: z.number().optional(),
});

/** A store's own profile, as its customers see it. */
export const storeProfile = new Hono<SandboxEnv>()
  .get('/api/merchant/store', (c) => answer(c, merchantStoreOf(c)))
  .patch('/api/merchant/store', async (c) => {
    const store = merchantStoreOf(c);
    const changes = await readBody(c, z.union([preparation, profile]));
    // Both schemas refuse unknown keys, so a body can match only one of them and this key tells
    // which.
    if ('defaultPrepMinMinutes' in changes) {
      const { defaultPrepMinMinutes: min, defaultPrepMaxMinutes: max } = changes;
      if (min > max) refuse(422, 'The longest preparation time lies below the shortest.');
      store.prepMinutes = [min, max];
    } else {
      // Preparation times are part of the version too, so changing them makes a profile form that
      // was loaded earlier out of date.
      if (changes.expectedVersion !== versionOf(store)) refuse(409, 'The store has changed.');
      apply(store, changes, viewerOf(c));
    }
    return answer(c, store);
  })
  .post('/api/merchant/uploads/store-image', async (c) => {
    merchantStoreOf(c);
    const { url, fields } = await readUpload(c);
    if (fields.type !== 'logo' && fields.type !== 'cover') refuse(422, 'A store has a logo and a cover.');
    return c.json({ url: urlOf(url, viewerOf(c)) });
  });

function apply(store: Store, changes: z.infer<typeof profile>, viewer: Viewer): void {
  const { name, address, isOpen, codEnabled, logoUrl, imageUrl } = changes;
  const { language } = viewer;
  // Stores the path without the viewer's origin, since urlOf builds the full address anew for each
  // answer. Addresses from elsewhere stay whole.
  const pathOf = (url: string) => (url.startsWith(viewer.origin) ? url.slice(viewer.origin.length) : url);
  store.name = rewrite(store.name, language, name);
  store.isOpen = isOpen;
  store.codEnabled = codEnabled ?? store.codEnabled;
  // The form sends back what it was shown, so only values that differ from that become the store's
  // own. Otherwise a street shown in one language would be saved as the text for both. A missing,
  // null or empty picture address keeps the present picture.
  store.own = {
    ...store.own,
    ...(address !== streetOf(store, viewer) && { address: words(address, address) }),
    ...(logoUrl && logoUrl !== logoOf(store, viewer) && { logo: pathOf(logoUrl) }),
    ...(imageUrl && imageUrl !== coverOf(store, viewer) && { cover: pathOf(imageUrl) }),
  };
}

/**
 * Only these fields count, so a change to anything else in the store does not refuse a pending
 * edit. A missing codEnabled hashes differently from true, although the answer shows both as true.
 */
function versionOf({ name, isOpen, codEnabled, own, prepMinutes }: Store): string {
  const content = JSON.stringify([name, isOpen, codEnabled, own, prepMinutes]);
  return createHash('sha256').update(content).digest('hex');
}

function answer(c: Context<SandboxEnv>, store: Store): Response {
  const viewer = viewerOf(c);
  const { key, name } = categoryOf(store);
  const [defaultPrepMinMinutes, defaultPrepMaxMinutes] = store.prepMinutes;
  return c.json({
    merchant: {
      id: store.id,
      version: versionOf(store),
      name: store.name[viewer.language],
      isOpen: store.isOpen,
      codEnabled: store.codEnabled ?? true,
      address: streetOf(store, viewer),
      defaultPrepMinMinutes,
      defaultPrepMaxMinutes,
      storeCategoryId: key,
      storeCategoryLabel: name[viewer.language],
      logoUrl: logoOf(store, viewer),
      imageUrl: coverOf(store, viewer),
      coveredZipCodes: editorRecord(store, c.var.world).coveredZipCodes,
      merchantAcceptanceTimeoutSeconds: 180,
    },
  });
}
