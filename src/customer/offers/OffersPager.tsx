/*
 * Adapts the general `Pager` to a list whose pages are already counted, and words the position.
 */
import { Pager } from '@/ui/controls/Pager';
import { useI18n } from '@/ui/language/I18nProvider';
import { offersScreenCopy } from './offersScreen.copy';

type OffersPagerProps = { page: number; pageCount: number; onTurn: (page: number) => void };

export function OffersPager({ page, pageCount, onTurn }: OffersPagerProps) {
  const { language } = useI18n();
  const position = offersScreenCopy(language).page(page, pageCount);
  // With a page size of 1, `total` counts pages: 4 stays 4 pages.
  return <Pager page={page} total={pageCount} pageSize={1} position={position} onPage={onTurn} />;
}
