/*
 * Supplies two building blocks for the dashboard: a titled section around arbitrary content, and a
 * pressable row with an optional count. Neither holds state; data and handlers come from the
 * caller, colours from the theme. Both compose a spoken label that carries the title, so that a
 * control makes sense when it is heard without its surroundings.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { tenantPresentation } from '../kit/tenantPresentation';
import { pickBadgeVariant } from './dashboard';

/**
 * Without a link the head shows only the titles. A link needs both its label and its handler.
 */
type DashboardSectionProps = {
  title: string;
  note?: string;
  /** Link to the full list of what the section shows in part. */
  link?: { label: string; onPress: () => unknown };
  children: ReactNode;
};

/**
 * The link is announced with the title after its label, since several sections may use the same
 * short label and would otherwise sound alike.
 */
export function DashboardSection({ title, note, link, children }: DashboardSectionProps) {
  const { theme } = useTheme();
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
            {title}
          </Text>
          {note && <Text style={[styles.note, { color: theme.textSecondary }]}>{note}</Text>}
        </View>
        {link && (
          <ActionPressable role="link" label={`${link.label}: ${title}`} onPress={link.onPress} style={styles.link}>
            <Text style={[styles.linkText, { color: theme.tint }]}>{link.label}</Text>
          </ActionPressable>
        )}
      </View>
      {children}
    </View>
  );
}

/**
 * The count has three states: left out means that the row has none, null means that it could not
 * be read, and a number is shown as it is.
 */
type CountRowProps = { title: string; note: string; count?: number | null; onPress: () => unknown };

/** Row with a link, and the count of what it leads to. Null when the count could not be read. */
export function CountRow({ title, note, count, onPress }: CountRowProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Undefined gives no badge, null gives '?', and 0 gives '0'. As text '0' is truthy, so a count
  // of zero still gets its badge below, which a test on the number itself would drop. For null the
  // badge takes the variant of 0.
  const label = count === undefined ? undefined : String(count ?? '?');
  return (
    <ActionPressable
      label={label ? `${title}: ${label}` : title}
      onPress={onPress}
      style={[styles.row, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={styles.titles}>
        <Text style={[styles.rowTitle, { color: theme.text }]}>{title}</Text>
        <Text style={[styles.note, { color: theme.textSecondary }]}>{note}</Text>
      </View>
      {label && <Badge size="md" label={label} variant={pickBadgeVariant(count ?? 0)} style={styles.count} />}
      <Ionicons name={localeChevron(language)} size={18} color={theme.textTertiary} />
    </ActionPressable>
  );
}

/**
 * A row starts at a width of 280 and grows, so in a parent that wraps, rows stand side by side
 * where there is room and fill the line where there is not.
 */
const styles = StyleSheet.create({
  section: { gap: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  titles: { flex: 1 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  link: { justifyContent: 'center', alignItems: 'flex-end' },
  linkText: { ...font.semibold, fontSize: 13, lineHeight: 22 },
  row: {
    flexGrow: 1,
    flexBasis: 280,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 18,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: 19,
  },
  rowTitle: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  count: { alignSelf: 'center' },
});
