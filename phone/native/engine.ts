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
 * Built-ins that Node has and Hermes, the JavaScript engine of a phone, lacks. `scripts/phoneEngine.grit` refuses the
 * most tempting ones in the app's own code; taking them away here also finds packages that use them.
 */
const missing = [
  'Array.prototype.toSorted',
  'Array.fromAsync',
  'RegExp.escape',
  ...intl.map((name) => `Intl.${name}`),
  'Intl.supportedValuesOf',
  ...['toReversed', 'toSorted', 'with'].map((name) => `Object.getPrototypeOf(Uint8Array.prototype).${name}`),
  ...['resize', 'transfer', 'transferToFixedLength'].map((name) => `ArrayBuffer.prototype.${name}`),
  'JSON.rawJSON',
  'JSON.isRawJSON',
  'Math.f16round',
  'Float16Array',
  'Atomics',
  'SharedArrayBuffer',
  'WebAssembly',
  'DisposableStack',
  'AsyncDisposableStack',
  'SuppressedError',
];

/** The built JavaScript of the app and its source map. */
export type Bundle = { file: string; map: string };

// biome-ignore lint/suspicious/noExplicitAny: each package puts something of its own there.
export type AppGlobal = Record<string, any>;

const compiled = new Map<string, Script>();

/** A JavaScript engine with what Hermes offers: the language, timers and a few helpers, but nothing else of Node. */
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
      // React Native installs its own console, which passes everything to `nativeLoggingHook`.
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

  /** Runs the app's code. Whatever it needs has to be in `global` by then. */
  run(): void {
    const { file } = this.bundle;
    const script = compiled.get(file) ?? new Script(readFileSync(file, 'utf8'), { filename: file });
    compiled.set(file, script);
    script.runInContext(this.context);
  }
}

let sourceMap: SourceMap | undefined;

/** The stack of an error, with the file names and lines of the sources. */
export function explain(error: unknown, { file, map }: Bundle): string {
  // The engine has an `Error` class of its own, so `instanceof Error` would be false.
  const text = String(Object(error).stack ?? error);
  if (!text.includes(file)) return text;
  sourceMap ??= new SourceMap(JSON.parse(readFileSync(map, 'utf8')));
  const sources = sourceMap;
  return text.replaceAll(new RegExp(`${RegExp.escape(file)}:(\\d+):(\\d+)`, 'g'), (place, line, column) => {
    const entry = sources.findEntry(Number(line) - 1, Number(column) - 1);
    return 'originalSource' in entry ? `${entry.originalSource}:${entry.originalLine + 1}` : place;
  });
}
