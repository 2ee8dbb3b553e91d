import { z } from 'zod';
import { parseStored } from '@/core/coercion';
import { http } from '@/core/http';
import type { Language } from '@/core/market';
import { storage } from '@/platform/storage';
import { type LegalDocument, type LegalDocumentSlug, legalDocumentSchema } from './legalDocuments';

type LegalDocumentAnswer = {
  document: LegalDocument;
  /** Where it came from: the server just now, or the copy that the device kept of the last answer. */
  source: 'network' | 'cache';
};

const answerSchema = z.object({ document: legalDocumentSchema });

export async function fetchLegalDocument(slug: LegalDocumentSlug, language: Language): Promise<LegalDocumentAnswer> {
  const key = `@nolto_sy_legal_document:${slug}:${language}`;
  try {
    const { document } = await http({
      path: '/api/legal/documents/{slug}',
      values: { slug },
      query: { locale: language },
      headers: { 'accept-language': language },
      answer: answerSchema,
    });
    // A full device keeps no copy, but that is no reason to hide the text that has just arrived.
    await storage.write(key, JSON.stringify(document)).catch(() => undefined);
    return { document, source: 'network' };
  } catch (failure) {
    const document = await readCopy(key);
    if (!document) throw failure;
    return { document, source: 'cache' };
  }
}

async function readCopy(key: string): Promise<LegalDocument | undefined> {
  const copy = await storage.read(key);
  const { data } = legalDocumentSchema.safeParse(parseStored(copy));
  if (copy !== null && !data) await storage.remove(key);
  return data;
}
