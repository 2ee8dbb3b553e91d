import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import type { Language } from '@/core/market';
import { DirectionRoot } from '@/platform/DirectionRoot';
import { GlobalLaunchScreen } from '../launch/LaunchCovers';
import { appDictionary } from './appDictionary';
import { LanguageErrorScreen, languageErrorCopy } from './LanguageErrorScreen';
import { createLanguageControl, initialLanguageState } from './languageControl';
import { repairText } from './repairText';

type I18n = {
  language: Language;
  /** Stores the language and, since the two are laid out in opposite directions, restarts the app. */
  setLanguage: (language: Language) => void;
  /** The text of a key in the current language, else in English, else the key itself. */
  t: (key: string) => string;
  isRTL: boolean;
  /** The stored language has been applied, or applying it has failed. */
  isHydrated: boolean;
  isChangingLanguage: boolean;
  languageError: string | undefined;
  retryLanguage: () => void;
};

const I18nContext = createContext<I18n | undefined>(undefined);

export function I18nProvider({ children }: { children: ReactNode }) {
  const [state, setState] = useState(initialLanguageState);
  const [control] = useState(() => createLanguageControl(setState));

  useEffect(() => {
    control.start();
    return control.stop;
  }, [control]);

  const { language, isHydrated, isChangingLanguage, failedLanguage } = state;
  const isRTL = language === 'ar';
  const i18n: I18n = {
    language,
    setLanguage: control.setLanguage,
    t: (key) => translate(key, language),
    isRTL,
    isHydrated,
    isChangingLanguage,
    languageError: failedLanguage && languageErrorCopy[failedLanguage].message,
    retryLanguage: control.retry,
  };

  return (
    <I18nContext value={i18n}>
      <DirectionRoot rightToLeft={isRTL}>{children}</DirectionRoot>
      {/* The restart may have to wait for the session, and would lose whatever somebody types until then. */}
      {isHydrated && isChangingLanguage && !failedLanguage && <GlobalLaunchScreen />}
      {failedLanguage && (
        <LanguageErrorScreen language={failedLanguage} isRetrying={isChangingLanguage} onRetry={control.retry} />
      )}
    </I18nContext>
  );
}

export function useI18n(): I18n {
  const i18n = useContext(I18nContext);
  if (!i18n) throw new Error('useI18n must be used within I18nProvider');
  return i18n;
}

function translate(key: string, language: Language): string {
  const texts: Partial<Record<string, Record<Language, string>>> = appDictionary;
  return repairText(texts[key]?.[language] || texts[key]?.en || key);
}
