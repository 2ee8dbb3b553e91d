import { keepPreviousData } from '@tanstack/react-query';
import type { Language } from '@/core/market';
import { useRead } from '@/ui/reads/useRead';
import type { LegalDocumentSlug } from './legalDocuments';
import { fetchLegalDocument } from './legalDocuments.api';

/** Reads the document whenever it is opened; until the answer is there, the one on view stays. */
export function useLegalDocument(slug: LegalDocumentSlug, language: Language) {
  return useRead({
    queryKey: ['legal-document', slug, language],
    queryFn: () => fetchLegalDocument(slug, language),
    placeholderData: keepPreviousData,
  });
}
