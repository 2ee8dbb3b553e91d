import { DEFAULT_LANGUAGE, type Language } from '@/core/market';
import { sessionRenewalsOver } from '@/core/session/sessionCalls';
import { layoutDirection } from '@/platform/layoutDirection';
import { restartApp } from '@/platform/restartApp';
import { storage } from '@/platform/storage';

const LANGUAGE_KEY = '@nolto_sy_language';
/**
 * Storage key for the language that the app was last restarted for. A restart without effect is not repeated in a loop.
 */
const RESTART_KEY = '@nolto_sy_direction_restart';
const RESTART_LIMIT_MS = 5000;

export type LanguageState = {
  /** The language that is in force. */
  language: Language;
  /** Whether the first attempt has ended, successfully or not. */
  isHydrated: boolean;
  isChangingLanguage: boolean;
  failedLanguage: Language | undefined;
};

export const initialLanguageState: LanguageState = {
  language: DEFAULT_LANGUAGE,
  isHydrated: false,
  isChangingLanguage: true,
  failedLanguage: undefined,
};

export type LanguageControl = {
  start: () => void;
  stop: () => void;
  setLanguage: (language: Language) => void;
  retry: () => void;
};

const toLanguage = (text: string | null | undefined): Language => (text === 'en' ? 'en' : 'ar');

/**
 * Applies a language together with its layout direction. Android changes the direction only when the app starts. If it
 * does not match the language, the language is stored and the app restarts.
 */
export function createLanguageControl(publish: (state: LanguageState) => void): LanguageControl {
  let state = initialLanguageState;
  let started = false;
  let busy = false;
  let latestAttempt = 0;
  let lastRequested: Language | undefined;
  let restartTimer: ReturnType<typeof setTimeout> | undefined;

  function update(change: Partial<LanguageState>) {
    state = { ...state, ...change };
    publish(state);
  }

  /** Applies the requested language, or the stored one if none is requested. */
  async function attempt(requested: Language | undefined, isRetry: boolean): Promise<void> {
    if (busy || !started) return;
    busy = true;
    latestAttempt += 1;
    const number = latestAttempt;
    const isCurrent = () => number === latestAttempt;
    lastRequested = requested;
    update({ isChangingLanguage: true });

    let target = toLanguage(requested);
    try {
      if (requested) await storage.write(LANGUAGE_KEY, target);
      else target = toLanguage(await storage.read(LANGUAGE_KEY));
      if (isCurrent()) await apply(target, { isStart: !requested, isRetry, isCurrent });
    } catch {
      if (isCurrent()) update({ failedLanguage: target, isHydrated: true });
    }

    if (!isCurrent()) return;
    clearTimeout(restartTimer);
    busy = false;
    update({ isChangingLanguage: false });
  }

  async function apply(
    target: Language,
    { isStart, isRetry, isCurrent }: { isStart: boolean; isRetry: boolean; isCurrent: () => boolean },
  ): Promise<void> {
    const rightToLeft = target === 'ar';
    layoutDirection.request(rightToLeft);
    if (layoutDirection.isRightToLeft() === rightToLeft) {
      // The direction matches already. A phone with full storage may fail to remove the key, which must not lock the
      // user out.
      await storage.remove(RESTART_KEY).catch(() => undefined);
      if (isCurrent()) update({ language: target, failedLanguage: undefined, isHydrated: true });
      return;
    }

    const restartedFor = await storage.read(RESTART_KEY);
    if (!isCurrent()) return;
    if (restartedFor === target && !isRetry) throw new Error('Language direction did not align after restart');

    if (isStart) await storage.write(LANGUAGE_KEY, target);
    if (isCurrent()) await storage.write(RESTART_KEY, target);
    await sessionRenewalsOver();
    if (isCurrent()) await restart();
  }

  /** The promise can only reject: a successful restart ends the running app. */
  function restart(): Promise<never> {
    return new Promise((_, reject) => {
      restartTimer = setTimeout(() => reject(new Error('Language restart did not complete')), RESTART_LIMIT_MS);
      restartApp().catch(reject);
    });
  }

  return {
    start() {
      started = true;
      void attempt(undefined, false);
    },
    stop() {
      started = false;
      latestAttempt += 1;
      busy = false;
      clearTimeout(restartTimer);
    },
    setLanguage(language) {
      const isOffered = language === 'ar' || language === 'en';
      if (isOffered && language !== state.language) void attempt(language, false);
    },
    retry() {
      void attempt(lastRequested, true);
    },
  };
}
