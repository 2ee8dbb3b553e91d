import { Hono } from 'hono';
import { z } from 'zod';
import { readBody, type SandboxEnv } from '../server/requests.ts';

const resetBody = z.strictObject({ email: z.email(), locale: z.enum(['ar', 'en']) });

/** Sends no email. The answer is the same whether or not the address has an account. */
export const passwordReset = new Hono<SandboxEnv>().post('/api/auth/forgot-password', async (c) => {
  await readBody(c, resetBody);
  return c.json({ success: true });
});
