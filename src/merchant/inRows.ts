/** Side by side in as many columns as there are. The last row may have room left. */
export function inRows<Item>(items: Item[], columns: number): Item[][] {
  return items.flatMap((_, index) => (index % columns === 0 ? [items.slice(index, index + columns)] : []));
}
