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
    const file = c.var.world.files.get(c.req.path) ?? refuse(404, 'There is no such file.');
    return c.body(file.bytes, 200, { 'content-type': file.type });
  });

/** Takes a picture in and keeps it. Its name is random, as everybody who knows it may see the picture. */
export async function readUpload(c: Context<SandboxEnv>) {
  const form = await c.req.formData().catch(() => refuse(422, 'The body is no form.'));
  const file = form.get('file');
  if (!(file instanceof Blob) || file.size === 0) return refuse(422, 'The form holds no file.');
  if (file.size > MAX_BYTES) refuse(413, 'The picture is larger than 5 MB.');
  if (!pictureTypes.includes(file.type)) refuse(415, 'Send a JPEG, PNG or WebP picture.');

  const url = `/media/upload/${crypto.randomUUID()}`;
  c.var.world.files.set(url, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
  const fields: Record<string, unknown> = Object.fromEntries(form);
  return { url, fields };
}
