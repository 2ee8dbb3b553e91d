/*
 * Keeps one release policy in the world: the GET route reads it and the POST route replaces it
 * whole. `publishRelease` can also be called from code, and checks its input with the same schema.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { readBody, type SandboxEnv } from './requests.ts';
import type { World } from './world.ts';

const versions = z.object({ latest: z.int().positive(), minimum: z.int().positive().default(1) });

/** Publishes a release of the app. Versions below `minimum` have to be updated, those below `latest` can be. */
export function publishRelease(world: World, release: z.input<typeof versions>): void {
  // Parsing here fills in the default for direct callers, and throws on invalid numbers before the
  // policy is touched.
  const { latest, minimum } = versions.parse(release);
  // With only `latest: 7`, the name is 1.7.0, the minimum 1 and the update optional; with
  // `minimum: 7` as well, it is required.
  world.releasePolicy = {
    platform: 'ANDROID',
    latestVersionName: `1.${latest}.0`,
    latestVersionCode: latest,
    minimumSupportedVersionCode: minimum,
    updateMode: minimum === latest ? 'REQUIRED' : 'OPTIONAL',
    isEnabled: true,
    storeUrl: 'https://play.google.com/store/apps/details?id=com.nolto.devid.app',
    releaseDate: world.clock.text(),
    titleAr: 'إصدار جديد من نولتو',
    titleEn: 'A new NOLTO is here',
    messageAr: 'أصبح تتبّع الطلبات أسرع، ويصلك كل تحديث في وقته.',
    messageEn: 'Following an order is faster now, and every update reaches you in time.',
    releaseNotesAr: '• خريطة أوضح للطلبات\n• إصلاحات متفرقة',
    releaseNotesEn: '• A clearer map of your order\n• Various fixes',
  };
}

export const releasePolicy = new Hono<SandboxEnv>()
  .get('/api/mobile/release-policy', (c) => c.json({ policy: c.var.world.releasePolicy }))
  .post('/__sandbox/release', async (c) => {
    publishRelease(c.var.world, await readBody(c, versions));
    return c.body(null, 204);
  });
