import type { Members } from './android.ts';
import { SharedObject } from './emitter.ts';
import type { AppGlobal } from './engine.ts';

/** Members of native modules that do more than nothing, by the name of the module. */
export type Answers = Record<string, Record<string, unknown>>;

/** An error of the native side, which always has a code. */
export class NativeError extends Error {
  readonly code: string;

  constructor(code: string, message = code) {
    super(message);
    this.code = code;
  }
}

/** Members that packages look for without relying on them. */
const OPTIONAL = ['removeListeners', 'startObserving', 'name', 'appOwnership', 'isAvailableAsync'];

type Options = {
  name: string;
  members: Members;
  answers?: Record<string, unknown>;
  app: AppGlobal;
  report: (fault: string) => void;
};

/**
 * Adds to `module` every member that it has on Android. Functions that are not among the `answers` do nothing. Reading
 * a member that Android lacks is reported as a fault.
 */
export function moduleOf(module: object, { name, members, answers = {}, app, report }: Options): object {
  for (const member of Object.keys(answers)) {
    if (typeof answers[member] === 'function' && !members[member]) throw new Error(`Android has no ${name}.${member}.`);
  }
  const asked: Record<string, unknown> = Object.assign(module, answers);
  for (const [member, kind] of Object.entries(members)) {
    const answer = answers[member];
    if (kind === 'promise') asked[member] = promising(app, answer as Answer | undefined);
    else if (kind === 'class') asked[member] ??= class extends SharedObject {};
    else if (kind === 'function') asked[member] ??= member === 'getConstants' ? () => ({}) : () => undefined;
  }
  return new Proxy(asked, {
    get(_, member: string) {
      const isFunction = typeof member === 'string' && /^[a-z_]/.test(member) && !(member in members);
      if (isFunction && !(member in asked) && !OPTIONAL.includes(member)) report(`Android has no ${name}.${member}.`);
      return asked[member];
    },
  });
}

type Answer = (...values: unknown[]) => unknown;

/** Uses the `Promise` and `Error` of the app's engine, because the app checks with `instanceof`. */
function promising(app: AppGlobal, answer: Answer = () => undefined): Answer {
  return (...values) =>
    new app.Promise((resolve: (value: unknown) => void, reject: (error: Error) => void) => {
      const result = Promise.resolve().then(() => answer(...values));
      result.then(
        (value) => resolve(value ?? null),
        ({ message, code }: NativeError) => reject(Object.assign(new app.Error(message), { code })),
      );
    });
}
