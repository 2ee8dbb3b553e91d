/*
 * Lays out a whole screen: a header with a back button, a title and an optional subtitle, and
 * below it a scrolling area for the children. The header stays in place because it lies outside
 * the scroll view. The top inset pads the header and the value of useScreenEnd pads the end of the
 * content, while the background covers the full screen.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { useI18n } from '../../language/I18nProvider';
import { localeText } from '../../locale/locale';
import { useScreenEnd } from '../../screenEnd';
import { useTheme } from '../../theme/useTheme';
import { BackButton } from '../../widgets/BackButton';
import { ui } from './featureStyles';

/**
 * The back button is drawn even when back is left out; its press then calls nothing.
 */
type FeatureFrameProps = { title: string; subtitle?: string; back?: () => unknown; children: ReactNode };

export function FeatureFrame({ title, subtitle, back, children }: FeatureFrameProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();
  const end = useScreenEnd();

  // The inset is added to the header's own space: an inset of 24 gives a top padding of 40. With
  // "handled", a button in the content gets a tap while the keyboard is open; by default the first
  // tap would only close the keyboard.
  return (
    <View style={[styles.screen, { backgroundColor: theme.background }]}>
      <View style={[styles.header, { paddingTop: insets.top + 16 }]}>
        <BackButton onPress={() => back?.()} style={ui.icon} />
        <View style={styles.titles}>
          <Text role="heading" style={[localeText(language), ui.title, { color: theme.text }]}>
            {title}
          </Text>
          {subtitle ? (
            <Text style={[localeText(language), ui.body, { color: theme.textSecondary }]}>{subtitle}</Text>
          ) : null}
        </View>
      </View>
      <KeyboardAwareScrollView
        bottomOffset={48}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: end }]}
      >
        {children}
      </KeyboardAwareScrollView>
    </View>
  );
}

/**
 * Header and content share the same maximum width and side padding, so their edges line up on wide
 * screens. The paddingBottom given at render replaces the 20 from padding and is not added to it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: {
    width: '100%',
    maxWidth: 720,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 20,
    paddingBottom: 16,
  },
  titles: { flex: 1 },
  content: {
    width: '100%',
    maxWidth: 720,
    alignSelf: 'center',
    gap: 18,
    padding: 20,
    paddingTop: 4,
  },
});
