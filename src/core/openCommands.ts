import { oneAtATime } from '@/platform/oneAtATime';
import { storage } from '@/platform/storage';
import { signedInSession } from './session/revision';

const PLACE = 'nolto:open-commands:v1';

/** A command older than this is settled either way: the server no longer works on it. */
const KEPT_MS = 24 * 60 * 60 * 1000;

type Note = {
  /** Ids of the records that matched this command before it was sent: a new id shows that it arrived. */
  known: string[];
  /** Idempotency key of each request body, so that the same body is sent again under the same key. */
  keys: [body: string, key: string][];
  /** The time of the last press without an answer, which may still be on its way. */
  sentAt: number;
};
type Notes = Record<string, Note>;

const inTurn = oneAtATime();

async function read(): Promise<Notes> {
  const notes: Notes = JSON.parse((await storage.read(PLACE)) ?? '{}');
  return Object.fromEntries(Object.entries(notes).filter(([, { sentAt }]) => Date.now() - sentAt < KEPT_MS));
}

const change = (step: (notes: Notes) => Notes) =>
  void inTurn(async () => {
    const notes = step(await read().catch(() => ({})));
    await (Object.keys(notes).length > 0 ? storage.write(PLACE, JSON.stringify(notes)) : storage.remove(PLACE));
  }).catch(() => undefined);

/**
 * Stores a command of the signed-in user while it is on its way, so that it is still known if the app is closed before
 * the answer comes. Failures to store are ignored: a full phone must not prevent a command.
 */
export function openCommand(record: string, intent: string) {
  const { id, tenantId } = signedInSession() ?? {};
  const name = JSON.stringify([id, tenantId, record, intent]);
  return {
    find: (): Promise<Note | undefined> => inTurn(async () => (await read())[name]).catch(() => undefined),
    keep: (note: Note) => change((notes) => ({ ...notes, [name]: note })),
    forget: () => change(({ [name]: _, ...others }) => others),
  };
}
