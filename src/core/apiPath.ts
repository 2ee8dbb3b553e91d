type ValueNames<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | ValueNames<Rest>
  : never;

/** Only a written-out pattern: a text that was put together somewhere else does not compile. */
type Pattern<Path extends string> = Record<never, never> extends Record<Path, true> ? never : Path;

type QueryValues = Record<string, string | number | boolean | null | undefined>;

export type ApiPath<Path extends string> = {
  /** For example "/api/orders/{orderId}/transition". */
  path: Pattern<Path>;
  /** Absent values are left out; the others follow in the order given. */
  query?: QueryValues;
} & ([ValueNames<Path>] extends [never]
  ? { values?: undefined }
  : { values: Readonly<Record<ValueNames<Path>, string>> });

export type AnyApiPath = { path: string; values?: Readonly<Record<string, string>>; query?: QueryValues };

/**
 * The only place that puts ids into a path. They come from links that anybody can write, so each becomes exactly one
 * segment: "../tenant" must not lead to another call.
 */
export function buildApiPath({ path, values = {}, query = {} }: AnyApiPath): string {
  const filled = path.replace(/\{(\w+)\}/g, (_, name: string) => encodeSegment(values[name] ?? ''));
  const search = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null && value !== '')
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&');
  const rooted = filled.startsWith('/') ? filled : `/${filled}`;
  return search ? `${rooted}?${search}` : rooted;
}

export class PathValueError extends Error {
  override name = 'PathValueError';
}

function encodeSegment(value: string): string {
  // URLs drop "." and "..", encoded or not, and an empty segment names the whole list.
  if (value === '' || value === '.' || value === '..') throw new PathValueError('A path value must name something.');
  return encodeURIComponent(value);
}
