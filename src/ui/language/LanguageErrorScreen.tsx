/*
 * Shows a modal with a message and a retry button when a language failed to apply. `I18nProvider`
 * mounts it while `failedLanguage` is set and removes it once an attempt succeeds, so the screen
 * keeps no state of its own. The language comes as a prop, because the failed one may differ from
 * the one that `useI18n` reports.
 */
import { Modal, StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { DirectionRoot } from '@/platform/DirectionRoot';
import { Text } from '../controls/Text';
import { localeText } from '../locale/locale';
import { font } from '../theme/fonts';
import { ActionPressable } from '../widgets/ActionPressable';
import { copyByLanguage } from './copyTable';

/**
 * Exported because `I18nProvider` also hands out `message` as its `languageError`.
 */
export const languageErrorCopy = copyByLanguage({
  title: { ar: 'تعذر تطبيق اللغة', en: 'Unable to apply language' },
  message: {
    ar: 'أعد المحاولة لتطبيق اللغة المحفوظة. إذا استمرت المشكلة، أغلق التطبيق بالكامل ثم افتحه مجددًا. لن تُحذف بياناتك.',
    en: 'Retry to apply your saved language. If the problem continues, close the app completely and open it again. Your data will be kept.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
});

/**
 * `language` is the one that failed, not necessarily the one in force. `isRetrying` makes the
 * button busy during an attempt; the screen stays up meanwhile, as a failure is cleared only when
 * a language is applied.
 */
type LanguageErrorScreenProps = { language: Language; isRetrying: boolean; onRetry: () => void };

/**
 * Covers the app while a language cannot be applied, in the words of that language. Only a successful retry closes it.
 */
export function LanguageErrorScreen({ language, isRetrying, onRetry }: LanguageErrorScreenProps) {
  // The words and the direction both follow the failed language. The modal needs its own
  // `DirectionRoot`, as the provider renders it beside the one around the app.
  const copy = languageErrorCopy[language];
  // Comes first in the style lists, so the title and message styles win where both set the same
  // property.
  const textStyle = localeText(language);
  return (
    <Modal visible animationType="fade" onRequestClose={() => undefined}>
      <DirectionRoot rightToLeft={language === 'ar'}>
        <View style={styles.screen}>
          <View style={styles.content}>
            <Text role="heading" style={[textStyle, styles.title]}>
              {copy.title}
            </Text>
            <Text style={[textStyle, styles.message]}>{copy.message}</Text>
            <ActionPressable
              label={copy.retry}
              busy={isRetrying}
              onPress={onRetry}
              style={styles.button}
              blockedStyle={styles.dimmed}
            >
              <Text style={styles.buttonText}>{copy.retry}</Text>
            </ActionPressable>
          </View>
        </View>
      </DirectionRoot>
    </Modal>
  );
}

// Fixed colours, as the theme may not be loaded yet when this is shown.
const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'center', alignItems: 'center', padding: 24, backgroundColor: '#F7FAFF' },
  content: { width: '100%', maxWidth: 480, gap: 16 },
  title: { ...font.bold, fontSize: 24, lineHeight: 36, color: '#0B1E3A' },
  message: { ...font.regular, fontSize: 15, lineHeight: 25, color: '#52617A' },
  button: {
    minHeight: 48,
    marginTop: 8,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#1677F2',
  },
  dimmed: { opacity: 0.5 },
  buttonText: { ...font.semibold, fontSize: 15, lineHeight: 24, color: '#FFFFFF' },
});
