import { z } from 'zod';
import { textOrEmpty as text, texts } from '@/core/fields';

const LEGAL_DOCUMENT_SLUGS = ['privacy-policy', 'terms-and-conditions', 'about'] as const;
export type LegalDocumentSlug = (typeof LEGAL_DOCUMENT_SLUGS)[number];

/** Any other address under /legal shows the privacy policy. */
export function normalizeSlug(value: unknown): LegalDocumentSlug {
  return LEGAL_DOCUMENT_SLUGS.find((slug) => slug === value) ?? 'privacy-policy';
}

// A legal text must stay readable when the server leaves out a detail of it.
export const legalDocumentSchema = z.object({
  title: text,
  eyebrow: text,
  summary: text,
  effectiveDate: text,
  version: text,
  sections: z.array(z.object({ id: z.string(), title: text, paragraphs: texts, bullets: texts })),
});

export type LegalDocument = z.infer<typeof legalDocumentSchema>;
