/*
 * Takes pictures for products and avatars from form uploads, keeps them in the world's files map
 * and serves them from there. readFile checks the form, readUpload stores the bytes under a
 * relative path, and the routes turn this path into an absolute address with the origin of the
 * request. readDocument runs the same checks with PDF allowed as well.
 */
import { type Context, Hono } from 'hono';
import { caller, refuse, type SandboxEnv } from './requests.ts';
import { merchantStoreOf, urlOf, viewerOf } from './viewer.ts';

const MAX_BYTES = 5 * 1024 * 1024;
const pictureTypes = ['image/jpeg', 'image/png', 'image/webp'];

export type StoredFile = { type: string; bytes: Uint8Array<ArrayBuffer> };

export const uploads = new Hono<SandboxEnv>()
  .post('/api/merchant/uploads/product-image', async (c) => {
    merchantStoreOf(c);
    const { url } = await readUpload(c);
    return c.json({ url: urlOf(url, viewerOf(c)) });
  })
  .post('/api/profile/avatar', async (c) => {
    const { account } = caller(c);
    const { url } = await readUpload(c);
    account.avatarUrl = urlOf(url, viewerOf(c));
    return c.json({ avatarUrl: account.avatarUrl });
  })
  .delete('/api/profile/avatar', (c) => {
    caller(c).account.avatarUrl = undefined;
    return c.json({ success: true });
  })
  .get('/media/upload/:name', (c) => {
    // The map's key is the whole path, not the name alone, so the prefix that readUpload writes
    // must stay the same as the path of this route.
    const file = c.var.world.files.get(c.req.path) ?? refuse(404, 'There is no such file.');
    return c.body(file.bytes, 200, { 'content-type': file.type });
  });

/**
 * Stores an uploaded picture. Its address contains a random name, because the picture can be read without signing in.
 */
export async function readUpload(c: Context<SandboxEnv>) {
  const { file, fields } = await readFile(c, pictureTypes);
  const url = `/media/upload/${crypto.randomUUID()}`;
  c.var.world.files.set(url, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
  return { url, fields };
}

/** Reads an uploaded document. The caller stores it, because only some users may see it. */
export const readDocument = (c: Context<SandboxEnv>) => readFile(c, [...pictureTypes, 'application/pdf']);

async function readFile(c: Context<SandboxEnv>, types: readonly string[]) {
  const form = await c.req.formData().catch(() => refuse(422, 'The body is no form.'));
  const file = form.get('file');
  if (!(file instanceof File) || file.size === 0) return refuse(422, 'The form holds no file.');
  if (file.size > MAX_BYTES) refuse(413, 'The file is larger than 5 MB.');
  if (!types.includes(file.type)) refuse(415, `Send one of ${types.join(', ')}.`);
  // The file must be the last field of the form. The keys resourceType, resourceId, file pass,
  // while file, resourceId is refused, even though both hold the same data.
  if ([...form.keys()].at(-1) !== 'file') refuse(422, 'What the file is has to be said before it.');
  const fields: Record<string, unknown> = Object.fromEntries(form);
  return { file, fields };
}
