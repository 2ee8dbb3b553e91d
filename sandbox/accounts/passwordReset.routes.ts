import { Hono } from 'hono';
import { z } from 'zod';
import { readBody, type SandboxEnv } from '../server/requests.ts';

const resetBody = z.strictObject({ email: z.email(), locale: z.enum(['ar', 'en']) });

/** Sends no mail, and answers the same way whether the address has an account or not. */
export const passwordReset = new Hono<SandboxEnv>().post('/api/auth/forgot-password', async (c) => {
  await readBody(c, resetBody);
  return c.json({ success: true });
});
