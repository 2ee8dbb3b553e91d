import { beforeSending, hasApiErrorCode } from './apiError';
import { type Command, runCommand } from './runCommand';

type Question<Entry> = Pick<Command<unknown>, 'record' | 'intent' | 'form'> & {
  create: (key: string) => Promise<Entry>;
  list: () => Promise<Entry[]>;
  /** What was listed before the question was first sent, if that has been read. */
  known: Entry[] | undefined;
  /** Finds the question by its texts, as the client does not know its id when the answer was lost. */
  find: (listed: Entry[], known: Entry[]) => Entry | undefined;
};

/**
 * Sends a new question once, and resolves to its entry. The list only serves to find it when the answer was lost. Nobody
 * has to wait for that: if the server can be reached, but not list anything, the question goes out all the same. If the
 * list was not read before, no later one proves that it has arrived, as it may show an older one with the same texts.
 */
export async function ask<Entry>({
  create,
  list,
  find,
  known,
  ...question
}: Question<Entry>): Promise<Entry | undefined> {
  const look = () => beforeSending(list()).catch(unlessUnreachable);
  const before = known ?? (await look());
  let created: Entry | undefined;
  const listed = await runCommand({
    ...question,
    before: before ?? [],
    read: async () => (await look()) ?? [],
    send: async (earlier, keyFor) => {
      created = await create(keyFor(question.intent));
      return earlier;
    },
    isDone: (now) => before !== undefined && find(now, before) !== undefined,
  });
  // Between two presses, the question may have joined what is known.
  return created ?? find(listed, before ?? []) ?? find(listed, []);
}

function unlessUnreachable(error: unknown): undefined {
  if (hasApiErrorCode(error, 'NETWORK', 'TIMEOUT', 'SESSION_CHANGED')) throw error;
}
