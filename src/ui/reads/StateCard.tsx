/*
 * Draws a centred card with a tilted icon badge, a title and, if the caller passes them, a body
 * and one button. The card keeps no state: what it says and what a press does come from its props.
 * Colours that depend on the scheme are added inline from the theme, while sizes and the button's
 * colours sit in the static styles. The language serves only to pick the arrow on the button.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { localeArrow } from '../locale/locale';
import { borderRadius, commerceBrand, spacing } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';

type StateCardProps = {
  icon: IconName;
  title: string;
  body?: string;
  /** Its icon is the arrow that leads on, unless it is another. */
  action?: { label: string; onPress: () => unknown; icon?: IconName };
};

/** Stands where a list has nothing to show: it is empty, or it could not be read. */
export function StateCard({ icon, title, body, action }: StateCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The badge appends two hex digits to the tint as its opacity: "#1677F2" becomes "#1677F218",
  // about 9% (24 of 255), and "40" gives the border about 25%. A tint written as `rgba(...)` would
  // yield an invalid colour here.
  return (
    <View
      accessibilityLiveRegion="polite"
      style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={[styles.ticket, { backgroundColor: `${theme.tint}18`, borderColor: `${theme.tint}40` }]}>
        <Ionicons name={icon} size={30} color={theme.tint} />
      </View>
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      {body && <Text style={[styles.body, { color: theme.textSecondary }]}>{body}</Text>}
      {action && (
        <ActionPressable label={action.label} onPress={action.onPress} style={styles.action} blockedStyle={styles.busy}>
          <Text numberOfLines={1} style={styles.caption}>
            {action.label}
          </Text>
          <Ionicons name={action.icon ?? localeArrow(language)} size={17} color={commerceBrand.onPrimary} />
        </ActionPressable>
      )}
    </View>
  );
}

/**
 * No scheme colours belong here, as these styles are created once, when the module loads. The
 * button fills the card up to 240 points. `flexShrink` on the caption lets a long label be cut to
 * its one line instead of pushing the icon out.
 */
const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.xxl,
    paddingVertical: spacing.xxxl,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
  ticket: {
    width: 68,
    height: 68,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
    transform: [{ rotate: '-8deg' }],
  },
  title: { ...font.bold, fontSize: 17, lineHeight: 27, textAlign: 'center' },
  body: { ...font.regular, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  action: {
    width: '100%',
    maxWidth: 240,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    marginTop: spacing.md,
    paddingHorizontal: spacing.lg,
    borderRadius: borderRadius.full,
    backgroundColor: commerceBrand.primary,
  },
  busy: { opacity: 0.6 },
  caption: { ...font.semibold, flexShrink: 1, color: commerceBrand.onPrimary, fontSize: 15, lineHeight: 24 },
});
