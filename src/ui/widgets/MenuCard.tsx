/*
 * Renders a card with one pressable row for each entry, in the order given. Pressing a row passes
 * its route to openScreen, and the chevron follows the direction of the current language. An empty
 * list still draws the card's frame.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '../controls/Text';
import type { IconName } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { localeChevron } from '../locale/locale';
import { openScreen } from '../openScreen';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

/**
 * The route is narrowed to a string because it also serves as the React key of its row, which an
 * object form of Href could not. Routes therefore have to be unique within a card.
 */
export type MenuEntry = { icon: IconName; label: string; route: Href & string };

/** A card with links to other screens. */
export function MenuCard({ entries, rowStyle }: { entries: MenuEntry[]; rowStyle?: ViewStyle }) {
  const { language } = useI18n();
  // The border colour goes to every row, but only rows after the first get a border width, so the
  // lines appear between rows and not along the card's top edge. The caller's rowStyle comes after
  // the base row style and can override its spacing.
  const { theme } = useTheme();
  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      {entries.map(({ icon, label, route }, index) => (
        <ActionPressable
          key={route}
          label={label}
          onPress={() => openScreen(route)}
          style={[styles.row, rowStyle, index > 0 && styles.parted, { borderColor: theme.border }]}
          pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
        >
          <Ionicons name={icon} size={22} color={theme.tint} />
          <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
          <Ionicons name={localeChevron(language)} size={18} color={theme.textTertiary} />
        </ActionPressable>
      ))}
    </View>
  );
}

/**
 * The hidden overflow clips the background of a pressed row to the card's rounded corners. At
 * normal text size a single line needs 25 + 2 * 14 = 53 points, so the minimum of 56 decides the
 * height until a label wraps.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden', borderWidth: 1, borderRadius: 26 },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 20,
    paddingVertical: 14,
  },
  parted: { borderTopWidth: StyleSheet.hairlineWidth },
  label: { ...font.medium, flex: 1, fontSize: 15, lineHeight: 25 },
});
