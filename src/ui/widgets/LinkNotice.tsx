/*
 * Draws a bordered notice that is one large button: an icon, a title with an optional body, and a
 * chevron for the reading direction of the language. It holds no state and leaves the navigation
 * to the caller's onPress.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import type { IconName } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { localeChevron } from '../locale/locale';
import { borderRadius, spacing } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import type { ColorScheme } from '../theme/palettes';
import { ActionPressable } from './ActionPressable';

type LinkNoticeProps = {
  icon: IconName;
  title: string;
  body?: string;
  /**
   * Passed in and not read from useTheme, so the notice uses the same palette as the page around
   * it, whichever the caller has picked.
   */
  theme: ColorScheme;
  /** Colour of the border and the icons. */
  color: string;
  onPress: () => void;
};

/** Notice at the top of a page. A press opens the screen where the user can change what it says. */
export function LinkNotice({ icon, title, body, theme, color, onPress }: LinkNoticeProps) {
  const { language } = useI18n();
  // The label joins both texts for screen readers: the title "Closed" with the body "Open now" is
  // read as "Closed. Open now". Without a body it is the title alone.
  return (
    <ActionPressable
      label={body ? `${title}. ${body}` : title}
      onPress={onPress}
      style={[styles.notice, { backgroundColor: theme.card, borderColor: color }]}
    >
      <Ionicons name={icon} size={24} color={color} />
      <View style={styles.texts}>
        <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
        {body && <Text style={[styles.body, { color: theme.textSecondary }]}>{body}</Text>}
      </View>
      <Ionicons name={localeChevron(language)} size={18} color={color} />
    </ActionPressable>
  );
}

/**
 * The texts take the width between the two icons, so long ones wrap and the chevron stays at the
 * end.
 */
const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  texts: { flex: 1 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  body: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
