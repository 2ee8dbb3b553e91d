const PAGE = 20;

/** The rows of one page, as `CodPager` counts them: the last one there is, where a new answer holds fewer. */
export function pageOf<Row>(all: Row[], wanted: number) {
  const page = Math.min(wanted, Math.max(1, Math.ceil(all.length / PAGE)));
  return { page, rows: all.slice((page - 1) * PAGE, page * PAGE) };
}
