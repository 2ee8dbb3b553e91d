/*
 * Ends a list that is read page by page: it offers the next page as long as there is one and
 * reports a page that could not be read. The query itself stays with the parent.
 */
import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { pagesCopy } from './ownDriverReports.copy';

type MorePagesProps = {
  pages: Pick<UseInfiniteQueryResult, 'hasNextPage' | 'isFetchingNextPage' | 'isFetchNextPageError' | 'fetchNextPage'>;
};

/** The button that loads the next page, with a retry after a failure. */
export function MorePages({ pages }: MorePagesProps) {
  const { language } = useI18n();
  const { loadMore, unread, retry } = pagesCopy[language];
  // Wrapped in a function, so that the event of the press is not passed to `fetchNextPage` as its
  // options.
  const readNext = () => pages.fetchNextPage();
  // After a failure the notice and the button may both be there, and both repeat the same read.
  return (
    <>
      {pages.isFetchNextPageError && <FailureNotice title={unread} retry={retry} onRetry={readNext} />}
      {pages.hasNextPage && (
        <Button kind="secondary" label={loadMore} busy={pages.isFetchingNextPage} onPress={readNext} />
      )}
    </>
  );
}
