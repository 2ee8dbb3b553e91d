import type { Members } from './android.ts';
import type { AppGlobal } from './engine.ts';
import { SharedObject } from './expo.ts';

/** What the modules of a phone answer, by module and member. Whatever stands here has to exist on Android. */
export type Answers = Record<string, Record<string, unknown>>;

/** An error as the native side reports it, with a code. */
export class NativeError extends Error {
  readonly code: string;

  constructor(code: string, message = code) {
    super(message);
    this.code = code;
  }
}

/**
 * Makes a native module of the members that Android has. One without an answer of its own does nothing, and whatever
 * Android does not have is missing.
 */
export function moduleOf(
  members: Members,
  answers: Record<string, unknown> = {},
  app: AppGlobal,
): Record<string, unknown> {
  const module: Record<string, unknown> = {};
  for (const [name, kind] of Object.entries(members)) {
    if (kind === 'value') continue;
    if (kind === 'class') {
      module[name] = answers[name] ?? class extends SharedObject {};
      continue;
    }
    const answer = answers[name] ?? (name === 'getConstants' ? () => ({}) : () => undefined);
    if (typeof answer !== 'function') throw new Error(`${name} is a function on Android.`);
    module[name] =
      kind === 'promise'
        ? (...values: unknown[]) =>
            new app.Promise((resolve: (value: unknown) => void, reject: (error: Error) => void) => {
              Promise.resolve()
                .then(() => answer(...values))
                .then(
                  (value) => resolve(value ?? null),
                  (error) => reject(errorIn(app, error)),
                );
            })
        : answer;
  }
  for (const [name, answer] of Object.entries(answers)) {
    if (name in members || typeof answer !== 'function') module[name] ??= answer;
    else throw new Error(`Android has no ${name}.`);
  }
  return module;
}

/** The app tells its own errors from other values. */
function errorIn(app: AppGlobal, error: unknown): Error {
  const { message, code } = error as NativeError;
  return Object.assign(new app.Error(message), { code });
}
