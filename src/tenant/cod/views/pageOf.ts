const PAGE = 20;

/** The rows of one page, as `CodPager` counts them. */
export function pageOf<Row>(rows: Row[], page: number): Row[] {
  return rows.slice((page - 1) * PAGE, page * PAGE);
}
