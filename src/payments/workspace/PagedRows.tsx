import { type ReactNode, useState } from 'react';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { CodPager } from '@/ui/kits/cod/CodParts';

const ROWS_A_PAGE = 10;

type PagedRowsProps<Row> = { rows: readonly Row[]; children: (row: Row) => ReactNode };

/** Shows a list that may hold thousands of records, ten at a time. */
export function PagedRows<Row>({ rows: all, children }: PagedRowsProps<Row>) {
  const [wantedPage, setPage] = useState(1);
  const { page, rows } = pageOf(all, wantedPage, ROWS_A_PAGE);
  return (
    <PagedList>
      {rows.map((row) => children(row))}
      {all.length > ROWS_A_PAGE && <CodPager page={page} total={all.length} pageSize={ROWS_A_PAGE} onPage={setPage} />}
    </PagedList>
  );
}
