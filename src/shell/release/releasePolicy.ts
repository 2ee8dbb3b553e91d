import { z } from 'zod';
import { asRecord, parseStored } from '@/core/coercion';
import { PLAY_URL } from './release';

const CACHE_MAX_AGE = 24 * 60 * 60 * 1000;

const versionCode = z.int().min(1).max(2_100_000_000);
const title = z.string().min(1).max(160);
const message = z.string().min(1).max(3000);
const notes = z
  .string()
  .max(12_000)
  .nullable()
  .transform((text) => text ?? '');

export const releasePolicySchema = z
  .object({
    platform: z.literal('ANDROID'),
    latestVersionName: z.string().min(1).max(50),
    latestVersionCode: versionCode,
    minimumSupportedVersionCode: versionCode,
    updateMode: z.enum(['OPTIONAL', 'REQUIRED']),
    isEnabled: z.boolean(),
    /** Has to be this app's own page in the Play Store: a policy with another address is refused. */
    storeUrl: z.literal(PLAY_URL),
    releaseDate: z.iso.datetime(),
    titleAr: title,
    titleEn: title,
    messageAr: message,
    messageEn: message,
    releaseNotesAr: notes,
    releaseNotesEn: notes,
  })
  .refine(({ latestVersionCode, minimumSupportedVersionCode: minimum, updateMode }) =>
    updateMode === 'REQUIRED' ? minimum === latestVersionCode : minimum <= latestVersionCode,
  );

export type ReleasePolicy = z.infer<typeof releasePolicySchema>;

/** The policy that the server has confirmed last, or null if that is more than a day ago. */
export function cachedRelease(stored: string | null, now = Date.now()): ReleasePolicy | null {
  const { policy, confirmedAt } = asRecord(parseStored(stored));
  const isFresh = typeof confirmedAt === 'number' && confirmedAt <= now && now <= confirmedAt + CACHE_MAX_AGE;
  return (isFresh && releasePolicySchema.safeParse(policy).data) || null;
}
