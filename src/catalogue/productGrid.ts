const TILE_WIDTH = 104;
const GAP = 8;
const MARGINS = 28;
const MAX_GRID_WIDTH = 1000;
const ROWS = 3;

/** Number of columns in the product grid. Larger type needs wider tiles. */
export function customerProductGridColumns(width: number, fontScale = 1): number {
  const tile = TILE_WIDTH * Math.max(1, fontScale);
  return columnsWithin((Math.min(width, MAX_GRID_WIDTH) - MARGINS + GAP) / (tile + GAP));
}

export function customerProductPageSize(columns: number): number {
  return columnsWithin(columns) * ROWS;
}

function columnsWithin(columns: number): number {
  return Math.min(4, Math.max(1, Math.trunc(columns)));
}

/**
 * Page numbers to show in the pager: first, last and the neighbours of the current page, with a gap marker where some
 * are left out.
 */
export function customerProductPageNumbers(page: number, totalPages: number): (number | `gap-${number}`)[] {
  if (totalPages <= 5) return Array.from({ length: Math.max(1, totalPages) }, (_, index) => index + 1);
  const shown = [...new Set([1, page - 1, page, page + 1, totalPages])]
    .filter((number) => number >= 1 && number <= totalPages)
    .sort((one, other) => one - other);
  return shown.flatMap((number, index) => {
    const isNext = index === 0 || shown[index - 1] === number - 1;
    return isNext ? [number] : [`gap-${number}` as const, number];
  });
}
