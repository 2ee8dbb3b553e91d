import { joined } from '@/platform/bytes';

/** A schema of zod, or what does as much for the start of the app, which goes without zod. */
export type AnswerSchema<Answer> = { safeParse: (answer: unknown) => { success: boolean; data?: Answer } };

/** All of an answer's body. `onData` hears of every part of it: a slow line that still brings something is no dead one. */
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

/** As many as the open screens poll, and some more. */
const MOST_KNOWN = 30;
const known = new Map<string, Known>();

/** Whether the server last answered the same request in the same way. Its name also says who has asked. */
export function isKnown(request: string, version: string | null, schema: AnswerSchema<unknown> | undefined): boolean {
  const last = known.get(request);
  return last !== undefined && last.version === version && last.schema === schema;
}

/**
 * Most polls bring what is known, and of a long list a slow phone makes records for seconds. So an answer is read once;
 * when it comes again, its records are the very same objects.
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

/** For what is made of answers and kept longer than they are: it goes with them when somebody else signs in. */
export function keptWithAnswers<Value>(): Map<string, Value> {
  const values = new Map<string, Value>();
  kept.push(values);
  return values;
}

export function forgetAnswers(): void {
  for (const values of kept) values.clear();
}
