/** Those that changed last. The report of a year has thousands, so each time is read once. */
export function latestOf<Item>(items: Item[], count: number, timeOf: (item: Item) => string): Item[] {
  return items
    .map((item) => ({ item, at: Date.parse(timeOf(item)) }))
    .sort((one, other) => other.at - one.at)
    .slice(0, count)
    .map(({ item }) => item);
}
