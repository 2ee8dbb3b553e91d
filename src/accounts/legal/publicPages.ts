import { DEVID } from '@/core/market';
import { build } from '@/platform/build';
import type { LegalDocumentSlug } from './legalDocuments';

const APPROVED_HOSTS = [DEVID.publicOrigin, DEVID.appOrigin].map((origin) => new URL(origin).hostname);

/** Checks the address of a public page that the build names; a wrong one stops the app while it loads. */
export function approvedPublicUrl(setting: string): string {
  if (setting.trim() === '') return '';
  const url = new URL(setting.trim());
  const approved = url.protocol === 'https:' && APPROVED_HOSTS.includes(url.hostname) && !url.username && !url.password;
  if (!approved) throw new Error('Legal links must use approved Devid HTTPS domains.');
  return url.href;
}

/** The web pages with the same texts. An empty address means that the market has no such page. */
const LEGAL_PUBLIC_URLS = {
  center: approvedPublicUrl(build.legalPages.center),
  privacy: approvedPublicUrl(build.legalPages.privacy),
  terms: approvedPublicUrl(build.legalPages.terms),
  about: approvedPublicUrl(build.legalPages.about),
  deletion: approvedPublicUrl(build.legalPages.deletion),
  support: approvedPublicUrl(build.legalPages.support),
} as const;

const publicPages = {
  'privacy-policy': LEGAL_PUBLIC_URLS.privacy,
  'terms-and-conditions': LEGAL_PUBLIC_URLS.terms,
  about: LEGAL_PUBLIC_URLS.about,
} satisfies Record<LegalDocumentSlug, string>;

/** Where an account can be deleted without the app. */
export const deletionPage = LEGAL_PUBLIC_URLS.deletion;

export function publicUrl(slug: LegalDocumentSlug): string {
  return publicPages[slug];
}
