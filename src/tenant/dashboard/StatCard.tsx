/*
 * Draws one dashboard figure with a tinted icon, a label and small print. The figure and the small
 * print each accept one text or several, which are brought to a list and drawn line by line.
 * Formatting is left to the caller.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

export type StatCardProps = {
  icon: IconName;
  /**
   * Must have the form #RRGGBB: the tile appends "15" as alpha, which is 21 of 255 or about 8
   * percent.
   */
  iconColor: string;
  label: string;
  /**
   * The lines double as React keys, so they must differ from each other. An empty array draws no
   * figure at all.
   */
  value: string | string[];
  subtitle: string | string[];
};

/** A single figure, or an amount in each currency. */
export function StatCard({ icon, iconColor, label, value, subtitle }: StatCardProps) {
  const { theme } = useTheme();
  // "accessible" makes the card one element for screen readers, so figure and label are read
  // together. Wrapping and flattening treats both forms alike: "a" becomes ["a"], and ["a", "b"]
  // stays as it is.
  return (
    <View accessible style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View style={[styles.tile, { backgroundColor: `${iconColor}15` }]}>
        <Ionicons name={icon} size={20} color={iconColor} />
      </View>
      {[value].flat().map((line) => (
        <Text fits key={line} style={[styles.value, { color: theme.text }]}>
          {line}
        </Text>
      ))}
      <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
      <View>
        {[subtitle].flat().map((line) => (
          <Text key={line} style={[styles.subtitle, { color: theme.textSecondary }]}>
            {line}
          </Text>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, flexShrink: 1, flexBasis: 130, gap: 8, padding: 20, borderWidth: 1, borderRadius: 26 },
  tile: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
  value: { ...font.bold, fontSize: 22, lineHeight: 34 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  subtitle: { ...font.regular, fontSize: 12, lineHeight: 19 },
});
