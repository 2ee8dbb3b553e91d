import { joined } from '@/platform/bytes';
import { type JsonRecord, optionalBoolean } from './coercion';

/**
 * Checks an answer: a zod schema, or a function with the same result for code that runs at the start of the app, where
 * zod is not loaded yet.
 */
export type AnswerSchema<Answer> = {
  safeParse: (answer: unknown) => { success: boolean; data?: Answer; error?: Error };
};

type Result<Answer> = ReturnType<AnswerSchema<Answer>['safeParse']>;
type Issue = { expected?: string; path: PropertyKey[] };

/**
 * Reads an answer with its schema. Servers write one thing in several ways: an id as a number, a number as text, 1 for
 * true, null for an empty list, an empty list for an empty map, nothing for null. Where the schema stumbles over that, the
 * answer itself is put right and read again; the schema still decides whether a value may be null. Whatever else is wrong
 * stays wrong.
 */
export function readAs<Answer>(schema: AnswerSchema<Answer>, answer: unknown): Result<Answer> {
  const whole = { answer };
  let result = schema.safeParse(answer);
  // A schema that reads in several steps names the faults of the next step only once the first one succeeds.
  for (let step = 0; step < MOST_STEPS && !result.success && putRight(whole, result.error); step += 1) {
    result = schema.safeParse(whole.answer);
  }
  return result;
}

const MOST_STEPS = 5;

/** Writes what stands at the named places as the schema expects it. False if there is nothing to write otherwise. */
function putRight(whole: { answer: unknown }, error: Error | undefined): boolean {
  const { issues = [] } = (error ?? {}) as { issues?: Issue[] };
  return issues.map((issue) => rewrite(whole, issue)).includes(true);
}

function rewrite(whole: object, { expected, path }: Issue): boolean {
  const place = ['answer', ...path];
  const name = place.pop() as string;
  const parent = place.reduce<unknown>((record, key) => (record as JsonRecord | undefined)?.[key as string], whole);
  if (typeof parent !== 'object' || parent === null) return false;
  const record = parent as JsonRecord;
  const value = inExpectedHand(record[name], expected, path.length > 0);
  if (value === record[name]) return false;
  record[name] = value;
  return true;
}

function inExpectedHand(value: unknown, expected: string | undefined, isField: boolean): unknown {
  if (expected === 'array') return value === null ? [] : value;
  if (expected === 'record') return isField && Array.isArray(value) && value.length === 0 ? {} : value;
  if (expected === 'boolean') return optionalBoolean(value) ?? value;
  if (value === undefined) return isField ? null : value;
  if (expected === 'string' && typeof value === 'number') return String(value);
  return expected === 'number' && typeof value === 'string' && NUMBER.test(value) ? Number(value) : value;
}

const NUMBER = /^-?\d+(\.\d+)?$/;

/** Reads a part of an answer that the rest can do without. Undefined for one that is missing or damaged. */
export function readPart<Part>(name: string, schema: AnswerSchema<Part>, part: unknown): Part | undefined {
  const { success, data, error } = readAs(schema, part);
  if (!success && part != null) tellDeveloper(`Left out of an answer: ${name}.`, error);
  return data;
}

/**
 * Reads an answer with a function that throws, such as one that refuses a whole list of prices for a single fault. What
 * the server only writes in another way is put right before, as `readAs` does for a schema.
 */
export function readWith<Answer>(read: (answer: unknown) => Answer, answer: unknown): Answer {
  const safeParse = (written: unknown) => {
    try {
      return { success: true, data: read(written) };
    } catch (error) {
      return { success: false, error: error as Error };
    }
  };
  const { success, data, error } = readAs<Answer>({ safeParse }, answer);
  if (success) return data as Answer;
  tellDeveloper('An answer cannot be read:', error);
  throw error;
}

/** Names the fields in which an answer is not what the app expects. Only a development build says so. */
export function tellDeveloper(where: string, fault: Error | undefined): void {
  if (process.env.NODE_ENV !== 'development') return;
  const { issues = [] } = (fault ?? {}) as { issues?: Issue[] };
  console.warn(where, issues.map(({ path }) => path.join('.')).join(', '), fault?.message);
}

/**
 * Reads the whole body. `onData` is called for each part, so that a slow line that still delivers does not time out.
 */
export async function readBody(response: Response, onData: () => void): Promise<Uint8Array> {
  const reader = response.body?.getReader();
  if (!reader) return new Uint8Array(await response.arrayBuffer());
  const parts: Uint8Array[] = [];
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value);
    onData();
  }
  const [first] = parts;
  return parts.length === 1 && first ? first : joined(parts);
}

type Known = { version: string; schema: AnswerSchema<unknown> | undefined; answer: unknown };

/** The number of answers that are remembered: somewhat more than the open screens poll. */
const MOST_KNOWN = 30;
const known = new Map<string, Known>();

/** Whether the last answer to this request had the same version. `request` also names the user who asked. */
export function isKnown(request: string, version: string | null, schema: AnswerSchema<unknown> | undefined): boolean {
  const last = known.get(request);
  return last !== undefined && last.version === version && last.schema === schema;
}

/**
 * Parses and checks an answer only when it has changed. Most polls bring the same answer again, and checking a long
 * list takes a slow phone seconds. An unchanged answer gives the very same objects.
 */
export function readOnce(
  request: string,
  version: string,
  schema: AnswerSchema<unknown> | undefined,
  read: () => unknown,
): unknown {
  const answer = isKnown(request, version, schema) ? known.get(request)?.answer : read();
  known.delete(request);
  known.set(request, { version, schema, answer });
  const [oldest = ''] = known.keys();
  if (known.size > MOST_KNOWN) known.delete(oldest);
  return answer;
}

const kept: Map<string, unknown>[] = [known];

/** A map for values that are derived from answers. It is emptied together with them when another user signs in. */
export function keptWithAnswers<Value>(): Map<string, Value> {
  const values = new Map<string, Value>();
  kept.push(values);
  return values;
}

export function forgetAnswers(): void {
  for (const values of kept) values.clear();
}
