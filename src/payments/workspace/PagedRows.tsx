import { type ReactNode, useState } from 'react';
import { CodPager } from '@/ui/kits/cod/CodParts';
import { pageOf, ROWS_A_PAGE } from './rows';

type PagedRowsProps<Row> = { rows: readonly Row[]; children: (row: Row) => ReactNode };

/** Shows a list that may hold thousands of records, ten at a time. */
export function PagedRows<Row>({ rows, children }: PagedRowsProps<Row>) {
  const [wantedPage, setPage] = useState(1);
  const { page, shown } = pageOf(rows, wantedPage);
  return (
    <>
      {shown.map(children)}
      {rows.length > ROWS_A_PAGE && (
        <CodPager page={page} total={rows.length} pageSize={ROWS_A_PAGE} onPage={setPage} />
      )}
    </>
  );
}
