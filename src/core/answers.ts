import { joined } from '@/platform/bytes';

/**
 * Checks an answer: a zod schema, or a function with the same result for code that runs at the start of the app, where
 * zod is not loaded yet.
 */
export type AnswerSchema<Answer> = {
  safeParse: (answer: unknown) => { success: boolean; data?: Answer; error?: Error };
};

/** Names the fields in which an answer is not what the app expects. Only a development build says so. */
export function tellDeveloper(where: string, fault: Error | undefined): void {
  if (process.env.NODE_ENV === 'development') console.warn(where, fault?.message);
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
