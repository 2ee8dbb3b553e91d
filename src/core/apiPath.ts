type ValueNames<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | ValueNames<Rest>
  : never;

/** Accepts only a path that is written out in the code. For any other, the compiler's error shows how to write it. */
type Pattern<Path extends string> =
  Record<never, never> extends Record<Path, true> ? "path: '/api/orders/{id}', values: { id }" : Path;

type QueryValues = Record<string, string | number | boolean | null | undefined>;

export type ApiPath<Path extends string> = {
  /** For example "/api/orders/{orderId}/transition". */
  path: Pattern<Path>;
  /** Missing and empty values are left out. */
  query?: QueryValues;
} & ([ValueNames<Path>] extends [never]
  ? { values?: undefined }
  : { values: Readonly<Record<ValueNames<Path>, string>> });

export type AnyApiPath = { path: string; values?: Readonly<Record<string, string>>; query?: QueryValues };

/**
 * Puts ids into a path. Ids can come from links, which anybody can write, so each one becomes exactly one segment and
 * "../tenant" cannot lead to another call.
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
  // URLs drop the segments "." and "..", even encoded, and an empty segment would address the whole list.
  if (value === '' || value === '.' || value === '..') throw new PathValueError('A path value must name something.');
  return encodeURIComponent(value);
}
