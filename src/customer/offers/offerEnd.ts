import type { Language } from '@/core/market';
import { localeDateTag } from '@/ui/locale/locale';

const dayAndMonth = { day: 'numeric', month: 'short' } as const;

const days: Record<Language, Intl.DateTimeFormat> = {
  ar: new Intl.DateTimeFormat(localeDateTag('ar'), dayAndMonth),
  // "Until Mar 5" reads on; a day before its month would not.
  en: new Intl.DateTimeFormat('en', dayAndMonth),
};

/** The last day of an offer that can be used now, whose date is therefore known to be one. */
export function formatOfferEnd(endsAt: string, language: Language): string {
  return days[language].format(new Date(endsAt));
}
