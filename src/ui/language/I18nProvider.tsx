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
  /** Stores the language and restarts the app, as Android changes the layout direction only at a start. */
  setLanguage: (language: Language) => void;
  /** Returns the text for a key of `appDictionary`, or the key itself if there is none. */
  t: (key: string) => string;
  isRTL: boolean;
  /** Whether the stored language has been applied, or has failed to apply. */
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
      {/* Covers the app until it restarts, as text typed now would be lost. */}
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
