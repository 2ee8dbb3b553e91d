/*
 * Plays commands through `runCommand` against a server that consists of one variable, `shelf`,
 * while `fates` decides what becomes of each request. Reads and commands take their fates from the
 * same queue in the order in which they are made, and an empty queue lets everything arrive. `add`
 * stands for commands that are proved by the changed record, and `report` for those that add
 * entries under a key. `shown` is what the app knows, and the record that the next press starts
 * from. Fake time brings late requests and delayed reads about.
 */
import { createRandom } from '../../sandbox/server/random';
import { ApiError, apiErrorForStatus, hasApiErrorCode } from './apiError';
import { forgetUnansweredCommands, runCommand } from './runCommand';
import { advanceMobileSessionRevision } from './session/revision';

type Shelf = { things: string[]; version: number };

/** What happens to a request. "late": the server carries it out only after the app has stopped waiting. */
type Fate =
  | 'arrives'
  | 'is lost'
  | 'loses its answer'
  | 'is given up by a gateway'
  | 'is late'
  | 'is refused'
  | 'is still worked on'
  | 'is on its way when the app is closed';

/**
 * What the server holds. Carrying a command out replaces the object and does not change it, so
 * `shown` keeps the old state until an answer arrives.
 */
let shelf: Shelf;
let shown: Shelf;
let sent: string[];
let keys: string[];
/**
 * Used up from the front, one for each request. For a first press, the first fate is that of the
 * command and the second that of the read after it.
 */
let fates: Fate[];

beforeEach(() => {
  jest.useFakeTimers();
  forgetUnansweredCommands();
  shelf = { things: [], version: 0 };
  shown = shelf;
  sent = [];
  keys = [];
  fates = [];
});

afterEach(() => jest.useRealTimers());

async function request(carryOut: () => Shelf): Promise<Shelf> {
  switch (fates.shift() ?? 'arrives') {
    case 'arrives':
      return carryOut();
    case 'is lost':
      throw new ApiError('', 'NETWORK');
    // The app gets the same error as for a lost request, but the shelf has changed.
    case 'loses its answer':
      carryOut();
      throw new ApiError('', 'NETWORK');
    case 'is given up by a gateway':
      carryOut();
      throw apiErrorForStatus(504, 'en');
    // Two seconds are less than the five after which `runCommand` has the record read again, so
    // that read finds the result.
    case 'is late':
      setTimeout(() => {
        try {
          carryOut();
        } catch {
          // A refusal that nobody waits for any more.
        }
      }, 2_000);
      throw new ApiError('', 'TIMEOUT');
    case 'is refused':
      throw apiErrorForStatus(422, 'en');
    case 'is still worked on':
      throw apiErrorForStatus(409, 'en');
    case 'is on its way when the app is closed':
      return new Promise(() => undefined);
  }
}

/**
 * A failed read leaves `shown` as it was, so the next press still starts from the old record.
 */
async function read(): Promise<Shelf> {
  shown = await request(() => shelf);
  return shown;
}

/** A press of "Add" beside the shelf as the screen shows it. */
function add(thing: string, stillHolds = false, form?: string): Promise<Shelf | ApiError> {
  const count = ({ things }: Shelf) => things.filter((other) => other === thing).length;
  return runCommand<Shelf>({
    record: 'shelf',
    form,
    intent: ['add', thing],
    before: shown,
    stillHolds: () => stillHolds,
    send: async ({ version }, keyFor) => {
      sent.push(thing);
      // The version is part of the body, so the same thing gets another key once the shelf has
      // changed.
      keys.push(keyFor({ thing, version }));
      shown = await request(() => {
        // Checked when the request is carried out, not when it is sent. A late request whose
        // version has been overtaken therefore adds nothing.
        if (version !== shelf.version) throw apiErrorForStatus(409, 'en');
        shelf = { things: [...shelf.things, thing], version: version + 1 };
        return shelf;
      });
      return shown;
    },
    read,
    // Compares counts, as the same thing may be on the shelf several times. From one tea to two is
    // done, from one to one is not.
    isDone: (now, before) => count(now) === count(before) + 1,
  }).catch((error: ApiError) => error);
}

test('the third press does not add a second one when the first was carried out, but nobody could tell', async () => {
  fates = ['loses its answer', 'is lost'];
  expect(await add('tea')).toMatchObject({ code: 'NETWORK' });
  // With a command open, the press reads first. That read is lost, so nothing is sent.
  fates = ['is lost'];
  expect(await add('tea')).toMatchObject({ code: 'NETWORK' });
  expect(await add('tea')).toMatchObject({ things: ['tea'] });
  expect(sent).toEqual(['tea']);

  expect(await add('tea')).toMatchObject({ things: ['tea', 'tea'] });
});

test('what a gateway no longer waited for was carried out all the same', async () => {
  fates = ['is given up by a gateway'];
  expect(await add('tea')).toMatchObject({ things: ['tea'] });
});

test('what never arrived is sent again', async () => {
  fates = ['is lost'];
  expect(await add('tea')).toMatchObject({ code: 'NETWORK' });
  expect(await add('tea')).toMatchObject({ things: ['tea'] });
});

test('a slow server has not refused: whoever has seen what it did a little later can ask for one more', async () => {
  fates = ['is late'];
  expect(await add('tea')).toMatchObject({ code: 'TIMEOUT' });
  expect(shown.things).toEqual([]);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(shown.things).toEqual(['tea']);
  // The delayed read has put the tea on view, which closes the open command. This press is
  // therefore a new one.
  expect(await add('tea')).toMatchObject({ things: ['tea', 'tea'] });
});

test('a form that covers what it has done is carried out once, and the next one anew', async () => {
  fates = ['loses its answer', 'is lost'];
  await add('tea', false, 'first');
  await jest.advanceTimersByTimeAsync(10_000);
  // The tea is on view by now, which would make a press without a form a new command. The same
  // form is answered by the read before sending.
  expect(await add('tea', false, 'first')).toMatchObject({ things: ['tea'] });
  expect(await add('tea', false, 'second')).toMatchObject({ things: ['tea', 'tea'] });
});

/** A press that adds an entry, as those do that report or request money. Without a form, two of the same count as one. */
const report = (thing: string, fate: Fate, form?: string) =>
  runCommand<Shelf>({
    record: 'reports',
    form,
    intent: thing,
    before: shown,
    isUnique: !form,
    read,
    send: async (before, keyFor) => {
      const key = keyFor({ thing });
      keys.push(key);
      // Set right before the request, so that the fate meets the command itself and the reads
      // around it arrive.
      fates = [fate];
      await request(() => {
        // The server knows an entry by its key: the same key adds nothing, and a new key adds a
        // second entry.
        const isKnown = shelf.things.includes(`${thing} ${key}`);
        if (!isKnown) shelf = { ...shelf, things: [...shelf.things, `${thing} ${key}`] };
        return shelf;
      });
      return before;
    },
    adds: ({ things }) => things.filter((one) => one.startsWith(thing)),
  });

test.each<[Fate, number]>([
  ['is still worked on', 2],
  ['is refused', 2],
  ['is lost', 1],
  ['is on its way when the app is closed', 1],
])('money is asked for anew a day after the last press without an answer, also if one %s', async (fate, keyCount) => {
  // The third press comes a day after the first and twelve hours after the second. A second press
  // that was answered keeps the time of the first, so the key has expired. One without an answer
  // starts the day anew, so the key is used again.
  const pressAndReturnLater = async (next: Fate) => {
    report(fate, next).catch(() => undefined);
    await jest.advanceTimersByTimeAsync(12 * 60 * 60_000);
    forgetUnansweredCommands();
  };
  // The server has died during this press, and never frees its key.
  await pressAndReturnLater('is lost');
  await pressAndReturnLater(fate);
  await report(fate, 'arrives');
  expect(keys).toHaveLength(3);
  expect(new Set(keys).size).toBe(keyCount);
});

test('an app that was closed before the answer came adds the same thing once, whether it is there already or not', async () => {
  /** Nothing of the app's memory is left, and the screen is read anew. */
  async function openAgain() {
    forgetUnansweredCommands();
    await read();
  }

  void report('tea', 'is late').catch(() => undefined);
  await openAgain();
  // The conflict says nothing about the first press, so the user hears again that no answer came.
  await expect(report('tea', 'is still worked on')).rejects.toMatchObject({ code: 'TIMEOUT' });
  await report('tea', 'arrives');
  await jest.advanceTimersByTimeAsync(10_000);
  expect(shelf.things).toHaveLength(1);

  void report('rice', 'is late').catch(() => undefined);
  await jest.advanceTimersByTimeAsync(10_000);
  await openAgain();
  // The rice is on view already, but nobody was told that it arrived. The read before sending
  // finds its new entry, so nothing is sent and the command is closed. The same press after that
  // adds another one.
  await report('rice', 'arrives');
  expect(shelf.things).toHaveLength(2);

  await openAgain();
  await report('rice', 'arrives');
  expect(shelf.things).toHaveLength(3);
});

test('a conflict with the command itself is none, and any other one is', async () => {
  shelf = { things: ['tea'], version: 1 };
  // The app still shows an empty shelf at version 0, so the server refuses. The read then shows
  // one tea more than before, which counts as done.
  expect(await add('tea')).toMatchObject({ things: ['tea'] });

  shelf = { things: ['tea', 'rice'], version: 2 };
  // Sent with version 1 against version 2. The number of teas is the same before and after, so the
  // conflict is told.
  expect(await add('tea')).toMatchObject({ status: 409 });
  expect(shown).toEqual(shelf);
  expect(await add('tea')).toMatchObject({ things: ['tea', 'rice', 'tea'] });
});

test('what holds for a record that has changed meanwhile goes out once more, with the new version', async () => {
  shelf = { things: ['rice'], version: 1 };
  expect(await add('tea', true)).toMatchObject({ things: ['rice', 'tea'] });
  expect(sent).toEqual(['tea', 'tea']);
});

test('an unchanged body goes out again under the same key, and a changed one under a new one', async () => {
  fates = ['is lost'];
  await add('tea');
  await add('tea');
  await add('tea');
  expect(keys[1]).toBe(keys[0]);
  expect(keys[2]).not.toBe(keys[0]);
});

test('a press while the server still works on the one before keeps its key for a minute', async () => {
  const press = async () => {
    // The first fate is for the read before sending, the second for the command.
    fates = ['arrives', 'is still worked on'];
    expect(await add('tea')).toMatchObject({ status: 409 });
  };
  fates = ['is lost'];
  await add('tea');
  await press();
  await press();
  // The minute counts from the lost press, as the conflicts since then have not renewed it. The
  // next conflict comes after exactly 60 seconds, which is no longer within it, and closes the
  // command.
  await jest.advanceTimersByTimeAsync(60_000);
  await press();
  expect(new Set(keys).size).toBe(1);
  expect(await add('tea')).toMatchObject({ things: ['tea'] });
  expect(new Set(keys).size).toBe(2);
});

test('money that the server still works on keeps its key, and is told as unconfirmed for a minute', async () => {
  const timeout = { code: 'TIMEOUT' };
  const conflict = { status: 409 };
  await expect(report('100', 'is late', 'first')).rejects.toMatchObject(timeout);
  await expect(report('100', 'is still worked on', 'second')).rejects.toMatchObject(timeout);
  // Another amount is another command, so it hears of the conflict itself, while the one for 100
  // stays open.
  await expect(report('200', 'is still worked on', 'second')).rejects.toMatchObject(conflict);
  await jest.advanceTimersByTimeAsync(10_000);
  // The second form shows by now what the first one has done, and is pressed once more.
  await report('100', 'arrives', 'second');
  expect(shelf.things).toHaveLength(1);

  keys = [];
  await expect(report('300', 'is lost', 'third')).rejects.toMatchObject({ code: 'NETWORK' });
  await jest.advanceTimersByTimeAsync(60_000);
  // After a minute the conflict is told as such, but the key is kept, even across the restart
  // below.
  await expect(report('300', 'is still worked on', 'third')).rejects.toMatchObject(conflict);
  forgetUnansweredCommands();
  await report('300', 'arrives', 'third');
  expect(new Set(keys).size).toBe(1);
  expect(shelf.things).toHaveLength(2);
});

test('a conflict is an answer: the next press has a new key, also if nothing could be read meanwhile', async () => {
  fates = ['is still worked on', 'is lost'];
  await add('tea');
  await add('tea');
  // Both bodies are the same, tea at version 0, so it is the conflict that has discarded the first
  // key.
  expect(new Set(keys).size).toBe(2);
});

test('another intent looks first, too, and is carried out all the same', async () => {
  fates = ['loses its answer', 'is lost'];
  await add('tea');
  // The read before sending brings version 1. With the version on view, which is 0, the rice would
  // meet a conflict.
  expect(await add('rice')).toMatchObject({ things: ['tea', 'rice'] });
  expect(await add('tea')).toMatchObject({ things: ['tea', 'rice', 'tea'] });
});

test('a refusal is final', async () => {
  fates = ['is refused'];
  expect(await add('tea')).toMatchObject({ code: 'VALIDATION' });
  await jest.advanceTimersByTimeAsync(10_000);
  expect(await add('tea')).toMatchObject({ things: ['tea'] });
});

test('nothing is read for a person who has signed out', async () => {
  fates = ['is late'];
  await add('tea');
  advanceMobileSessionRevision();
  await jest.advanceTimersByTimeAsync(10_000);
  // The server has added the tea after two seconds, but the delayed read is skipped because the
  // session has changed.
  expect(shown.things).toEqual([]);
});

test.each(['one', 'two', 'three'])(
  '300 presses with bad luck, throw %s: none is lost, doubled or called refused although it was done',
  async (seed) => {
    const random = createRandom(seed);
    const luck: Fate[] = ['is lost', 'loses its answer', 'is given up by a gateway', 'is late', 'is refused'];
    const has = (thing: string) => shown.things.includes(thing);
    for (let press = 0; press < 300; press += 1) {
      const thing = String(press);
      // Impatient or not, whoever sees neither a success nor the thing itself presses again.
      for (let told = false; !told && !has(thing); ) {
        // Four fates cover the read before sending, the command, the read after it and a second
        // try. Whatever follows arrives.
        fates = Array.from({ length: 4 }, () => (random.chance(0.6) ? 'arrives' : random.pick(luck)));
        const outcome = await add(thing, random.chance(0.5));
        told = !(outcome instanceof ApiError);
        // Whoever hears of a refusal must be able to rely on it, even if an earlier press for the
        // same thing had no answer.
        if (hasApiErrorCode(outcome, 'VALIDATION')) expect(shelf.things).not.toContain(thing);
        if (random.chance(0.3)) await jest.advanceTimersByTimeAsync(10_000);
      }
    }
    // Fates that are left over would otherwise meet the delayed reads that are still to come.
    fates = [];
    await jest.advanceTimersByTimeAsync(10_000);
    // Each number stands for one press, so a lost, doubled or misplaced one shows in the
    // comparison.
    expect(shelf.things).toEqual(Array.from({ length: 300 }, (_, press) => String(press)));
  },
);
