/** The newest `count` items. A yearly report has thousands, so each time is parsed only once. */
export function latestItems<Item>(items: Item[], count: number, timeOf: (item: Item) => string): Item[] {
  return items
    .map((item) => ({ item, at: Date.parse(timeOf(item)) }))
    .sort((one, other) => other.at - one.at)
    .slice(0, count)
    .map(({ item }) => item);
}
