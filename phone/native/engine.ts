import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import { type Context, createContext, runInContext, Script } from 'node:vm';
import type { Timers } from './timers.ts';

const intl = [
  'DisplayNames',
  'DurationFormat',
  'ListFormat',
  'Locale',
  'PluralRules',
  'RelativeTimeFormat',
  'Segmenter',
];

/**
 * What Node has and Hermes, the engine of a phone, has not. The lint refuses the first of them in the app itself, in
 * scripts/phoneEngine.grit; here they are missed by packages, too.
 */
const missing = [
  'Array.prototype.toSorted',
  'Array.fromAsync',
  'RegExp.escape',
  ...intl.map((name) => `Intl.${name}`),
  'Intl.supportedValuesOf',
  ...['toReversed', 'toSorted', 'with'].map((name) => `Object.getPrototypeOf(Uint8Array.prototype).${name}`),
  ...['resize', 'transfer', 'transferToFixedLength'].map((name) => `ArrayBuffer.prototype.${name}`),
  ...['Atomics', 'SharedArrayBuffer', 'WebAssembly', 'Float16Array', 'DisposableStack', 'AsyncDisposableStack'],
];

/** The app's code as a phone gets it, before it becomes bytecode. */
export type Bundle = { file: string; map: string };

// biome-ignore lint/suspicious/noExplicitAny: the app finds here whatever the native side of its packages puts here.
export type AppGlobal = Record<string, any>;

const compiled = new Map<string, Script>();
let sources: SourceMap | undefined;

/** A JavaScript engine like that of a phone: the language, timers, and nothing else that Node has. */
export class Engine {
  readonly global: AppGlobal;
  private readonly context: Context = createContext({});
  private readonly bundle: Bundle;

  constructor(bundle: Bundle, timers: Timers, onError: (error: unknown) => void) {
    this.bundle = bundle;
    const { context } = this;
    this.global = runInContext('globalThis', context);
    runInContext(missing.map((name) => `delete ${name};`).join('\n'), context);

    const guarded = (act: (...values: unknown[]) => void, values: unknown[]) => (): void => {
      try {
        act(...values);
      } catch (error) {
        onError(error);
      }
    };
    Object.assign(this.global, {
      global: this.global,
      // React Native brings a console of its own, which hands everything to the native side.
      console: undefined,
      HermesInternal: { hasPromise: () => true, getRuntimeProperties: () => ({}) },
      atob,
      btoa,
      TextEncoder,
      TextDecoder,
      setTimeout: (act: () => void, delay?: number, ...values: unknown[]) => timers.add(guarded(act, values), delay),
      setInterval: (act: () => void, delay?: number, ...values: unknown[]) =>
        timers.add(guarded(act, values), delay, true),
      clearTimeout: (id: number) => timers.remove(id),
      clearInterval: (id: number) => timers.remove(id),
      requestAnimationFrame: (draw: (time: number) => void) =>
        timers.add(
          guarded(() => draw(timers.sinceStart()), []),
          16,
        ),
      cancelAnimationFrame: (id: number) => timers.remove(id),
      nativePerformanceNow: () => timers.sinceStart(),
      phoneTime: () => timers.now(),
    });
    runInContext(
      `globalThis.Date = class extends Date {
        constructor(...parts) { if (parts.length > 0) super(...parts); else super(phoneTime()); }
        static now() { return phoneTime(); }
      };`,
      context,
    );
  }

  /** Runs the app's code. What is put into `global` before is there from its first line on. */
  run(): void {
    const { file } = this.bundle;
    const script = compiled.get(file) ?? new Script(readFileSync(file, 'utf8'), { filename: file });
    compiled.set(file, script);
    script.runInContext(this.context);
  }

  /** An error as text, with the files and lines of the sources. */
  explain(error: unknown): string {
    // An error of the app is none of Node's, so `instanceof` does not know it.
    const text = String(Object(error).stack ?? error);
    if (!text.includes(this.bundle.file)) return text;
    sources ??= new SourceMap(JSON.parse(readFileSync(this.bundle.map, 'utf8')));
    const map = sources;
    return text.replaceAll(
      new RegExp(`${RegExp.escape(this.bundle.file)}:(\\d+):(\\d+)`, 'g'),
      (place, line, column) => {
        const entry = map.findEntry(Number(line) - 1, Number(column) - 1);
        return 'originalSource' in entry ? `${entry.originalSource}:${entry.originalLine + 1}` : place;
      },
    );
  }
}
