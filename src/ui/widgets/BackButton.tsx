/*
 * Draws a framed square with an arrow or chevron that suits the language, in the colours of the
 * current theme. A press goes through `ActionPressable`, so a double tap leaves only one screen.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useI18n } from '../language/I18nProvider';
import { localeBackArrow, localeBackChevron } from '../locale/locale';
import { leaveScreen } from '../openScreen';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

/**
 * `home` is used only by the default `onPress`, so it has no effect when a caller passes a handler
 * of its own.
 */
type BackButtonProps = {
  /** Target when the screen was opened from outside the app, and has no screen below it. */
  home?: Href;
  /** Replaces leaving the screen. */
  onPress?: () => unknown;
  /**
   * Read by screen readers and not drawn. Without it, the translated "common.back" is used.
   */
  label?: string;
  glyph?: 'arrow' | 'chevron';
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Back button for the top of a page. */
export function BackButton({
  home,
  onPress = () => leaveScreen(home),
  label,
  glyph = 'arrow',
  disabled,
  style,
}: BackButtonProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={label ?? t('common.back')}
      onPress={onPress}
      disabled={disabled}
      style={[styles.button, { backgroundColor: theme.card, borderColor: theme.cardBorder }, style]}
      blockedStyle={styles.blocked}
    >
      <Ionicons
        name={glyph === 'arrow' ? localeBackArrow(language) : localeBackChevron(language)}
        size={22}
        color={theme.text}
      />
    </ActionPressable>
  );
}

/**
 * The square of 46 stays above the minimum of 44 that `ActionPressable` sets for a target.
 */
const styles = StyleSheet.create({
  button: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 15 },
  blocked: { opacity: 0.45 },
});
