/*
 * Turns two stored texts into a language and a theme that can be used even when storage fails or
 * holds something unexpected, and decides from the theme whether to draw dark.
 */
import type { Language } from '@/core/market';

type ErrorFallbackPreferences = { language: Language; theme: 'light' | 'dark' | 'system' };

export const ERROR_FALLBACK_LANGUAGE_KEY = '@nolto_sy_language';
export const ERROR_FALLBACK_THEME_KEY = '@nolto_sy_customer_theme_preference';

export function normalizeErrorFallbackPreferences(
  language: string | null,
  theme: string | null,
): ErrorFallbackPreferences {
  // Only exact matches count: 'fr' becomes 'ar' and 'sepia' becomes 'system'.
  return {
    language: language === 'en' ? 'en' : 'ar',
    theme: theme === 'light' || theme === 'dark' ? theme : 'system',
  };
}

/** Reads the stored language and theme. A value that cannot be read counts as not stored. */
export async function readErrorFallbackPreferences(
  read: (key: string) => Promise<string | null>,
): Promise<ErrorFallbackPreferences> {
  // Each read catches its own failure. Otherwise Promise.all would reject at the first one and the
  // other value would be lost too.
  const readOrNone = async (key: string) => {
    try {
      return await read(key);
    } catch {
      return null;
    }
  };
  const [language, theme] = await Promise.all([
    readOrNone(ERROR_FALLBACK_LANGUAGE_KEY),
    readOrNone(ERROR_FALLBACK_THEME_KEY),
  ]);
  return normalizeErrorFallbackPreferences(language, theme);
}

export function errorFallbackIsDark(
  theme: ErrorFallbackPreferences['theme'],
  deviceScheme: string | null | undefined,
): boolean {
  // Under 'system', a device that reports no scheme counts as light.
  return theme === 'system' ? deviceScheme === 'dark' : theme === 'dark';
}
