/*
 * Draws the error screen without any provider of the app. It starts with default preferences,
 * replaces them once storage has answered, and derives colours, wording and text direction from
 * them. The button restarts the app and, if that fails, hands control back to the owner through
 * `resetError`.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, useColorScheme, View } from 'react-native';
import type { Language } from '@/core/market';
import { restartApp } from '@/platform/restartApp';
import { storage } from '@/platform/storage';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import {
  errorFallbackIsDark,
  normalizeErrorFallbackPreferences,
  readErrorFallbackPreferences,
} from './errorFallbackPreferences';

/**
 * `ErrorBoundary` passes a `resetError` that renders its children again. `RootLayout` passes one
 * that does nothing, so there the button can only try the restart again.
 */
export type ErrorFallbackProps = { error: Error | null; resetError: () => void };

const copy = copyByLanguage({
  title: { ar: 'حدث خطأ ما', en: 'Something went wrong' },
  message: { ar: 'يرجى إعادة تحميل التطبيق للمتابعة.', en: 'Please reload the app to continue.' },
  retry: { ar: 'حاول مرة أخرى', en: 'Try Again' },
});

function errorFallbackCopy(language: Language) {
  return copy[language];
}

/**
 * Fixed colours, because the theme provider sits inside the boundary that this screen replaces.
 */
const darkPalette = { background: '#000000', title: '#FFFFFF', message: 'rgba(255, 255, 255, 0.7)' };
const lightPalette = { background: '#FFFFFF', title: '#000000', message: 'rgba(0, 0, 0, 0.7)' };

/** The error screen. It reads the language and the theme from storage itself, because the providers may have failed. */
export function ErrorFallback({ resetError }: ErrorFallbackProps) {
  const deviceScheme = useColorScheme();
  // The first frame cannot wait for storage, so it uses what two missing settings give.
  const [{ language, theme }, setPreferences] = useState(() => normalizeErrorFallbackPreferences(null, null));

  useEffect(() => {
    // Storage may answer after the screen has gone, and the answer is then dropped.
    let shown = true;
    readErrorFallbackPreferences(storage.read).then((preferences) => {
      if (shown) setPreferences(preferences);
    });
    return () => {
      shown = false;
    };
  }, []);

  const reload = async () => {
    try {
      await restartApp();
    } catch (failure) {
      console.error('Failed to restart app:', failure);
      // The last resort when no restart is possible. If the children fail again, the boundary
      // brings this screen back.
      resetError();
    }
  };

  const palette = errorFallbackIsDark(theme, deviceScheme) ? darkPalette : lightPalette;
  const text = errorFallbackCopy(language);
  // Set on each text, so that it follows the language read here.
  const writingDirection = language === 'ar' ? 'rtl' : 'ltr';

  return (
    <View style={[styles.screen, { backgroundColor: palette.background }]}>
      <Text accessibilityRole="header" style={[styles.title, { color: palette.title, writingDirection }]}>
        {text.title}
      </Text>
      <Text style={[styles.message, { color: palette.message, writingDirection }]}>{text.message}</Text>
      <ActionPressable label={text.retry} onPress={reload} style={styles.button} pressedStyle={styles.pressed}>
        <Text style={[styles.buttonText, { writingDirection }]}>{text.retry}</Text>
      </ActionPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 16 },
  title: { fontSize: 26, lineHeight: 40, fontWeight: '700', textAlign: 'center' },
  message: { fontSize: 16, lineHeight: 25, textAlign: 'center' },
  button: {
    minWidth: 200,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 24,
    paddingVertical: 12,
    borderRadius: 10,
    backgroundColor: '#007AFF',
  },
  pressed: { opacity: 0.9, transform: [{ scale: 0.98 }] },
  buttonText: { color: '#FFFFFF', fontSize: 16, lineHeight: 25, fontWeight: '600', textAlign: 'center' },
});
