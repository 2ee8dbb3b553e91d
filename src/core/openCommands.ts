import { oneAtATime } from '@/platform/oneAtATime';
import { storage } from '@/platform/storage';
import { signedInSession } from './session/revision';

const PLACE = 'nolto:open-commands:v1';

/** What a server has not carried out by then, it will not carry out any more. */
const KEPT_MS = 24 * 60 * 60 * 1000;

type Note = {
  /** What was asked for. The field keeps the name that phones have stored it under. */
  wish: string;
  /** What there was of it before. */
  known: string[];
  /** By the body of the request. */
  keys: [body: string, key: string][];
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
 * The place on the phone for a command of the signed-in person that is on its way: an app that is closed before the
 * answer comes still knows it when it is opened again. A phone that is full keeps nobody from giving a command.
 */
export function openCommand(record: string) {
  const { id, tenantId } = signedInSession() ?? {};
  const name = JSON.stringify([id, tenantId, record]);
  return {
    find: (): Promise<Note | undefined> => inTurn(async () => (await read())[name]).catch(() => undefined),
    keep: (note: Omit<Note, 'sentAt'>) => change((notes) => ({ ...notes, [name]: { ...note, sentAt: Date.now() } })),
    forget: () => change(({ [name]: _, ...others }) => others),
  };
}
