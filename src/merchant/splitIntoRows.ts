/** Splits a list into rows of `columns` items. The last row may be shorter. */
export function splitIntoRows<Item>(items: Item[], columns: number): Item[][] {
  return items.flatMap((_, index) => (index % columns === 0 ? [items.slice(index, index + columns)] : []));
}
