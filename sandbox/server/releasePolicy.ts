import { Hono } from 'hono';
import type { SandboxEnv } from './requests.ts';

export const releasePolicy = new Hono<SandboxEnv>().get('/api/mobile/release-policy', (c) =>
  c.json({ policy: c.var.world.releasePolicy }),
);
