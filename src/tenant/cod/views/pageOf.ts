const PAGE = 20;

/** The rows of one page, counted as `CodPager` does. When a new answer has fewer pages, this is the last one. */
export function pageOf<Row>(all: Row[], wanted: number) {
  const page = Math.min(wanted, Math.max(1, Math.ceil(all.length / PAGE)));
  return { page, rows: all.slice((page - 1) * PAGE, page * PAGE) };
}
