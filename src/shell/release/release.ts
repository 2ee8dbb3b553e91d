import { asRecord, parseStored } from '@/core/coercion';
import { DEVID } from '@/core/market';
import type { ReleasePolicy } from './releasePolicy';

/** Whether the installed version has to be updated: not at all, when the user likes, or before the app can be used. */
export type ReleaseDecision = 'NONE' | 'OPTIONAL' | 'REQUIRED';

export const RELEASE_CACHE_KEY = '@nolto_sy_android_release_policy_v1';
export const RELEASE_DISMISS_KEY = '@nolto_sy_android_release_dismiss_v1';

const DISMISS_INTERVAL = 7 * 24 * 60 * 60 * 1000;

const ANDROID_PACKAGE = DEVID.applicationId;
const PLAY_NATIVE_URL = `market://details?id=${ANDROID_PACKAGE}`;
export const PLAY_URL = `https://play.google.com/store/apps/details?id=${ANDROID_PACKAGE}`;

export function releaseDecision(installedVersionCode: number, policy: ReleasePolicy | null): ReleaseDecision {
  if (!policy?.isEnabled || !Number.isSafeInteger(installedVersionCode) || installedVersionCode < 1) return 'NONE';
  if (installedVersionCode < policy.minimumSupportedVersionCode) return 'REQUIRED';
  return installedVersionCode < policy.latestVersionCode ? 'OPTIONAL' : 'NONE';
}

/** Whether the user has put off the update to this version within the last seven days. */
export function optionalDismissed(stored: string | null, policy: ReleasePolicy, now = Date.now()): boolean {
  const { version, at } = asRecord(parseStored(stored));
  const isRecent = typeof at === 'number' && at <= now && now - at < DISMISS_INTERVAL;
  return isRecent && version === policy.latestVersionCode;
}

/** Opens the app's page in the Play Store, or in the browser on a phone without the store. */
export async function openOfficialPlay(open: (url: string) => Promise<unknown>): Promise<void> {
  await open(PLAY_NATIVE_URL).catch(() => open(PLAY_URL));
}
