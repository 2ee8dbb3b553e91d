/*
 * Wraps the shared chip with the look of a filter and an optional counter. `selected` decides the
 * fill, the text colour, the tint of the counter and the strength of the shadow together.
 */
import { StyleSheet, View } from 'react-native';
import { Chip, type ChipProps } from '../controls/Chip';
import { filledWith } from '../controls/look';
import { Text } from '../controls/Text';
import { commerceBrand, commerceShadows } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';

/**
 * The omitted props are worked out here from the label, the count and the theme, so callers cannot
 * set them.
 */
type CommerceFilterChipProps = Omit<ChipProps, 'spokenLabel' | 'trailing' | 'look'> & { count?: number };

/** A chip for filters. When selected, it has the brand's colour in every workspace. */
export function CommerceFilterChip({ label, selected, count, style, ...chip }: CommerceFilterChipProps) {
  const { theme, isDark } = useTheme();
  const chosen = filledWith(commerceBrand.primary);
  const other = { text: theme.textSecondary, background: theme.card, border: theme.cardBorder };
  // The number takes the same text colour as the label, so both stay readable on the fill.
  const { text: color } = selected ? chosen : other;
  // Compared with undefined, so that a count of 0 is still shown. A label "Open" with a count of 3
  // is spoken as "Open, 3".
  const counter = count !== undefined && (
    <View style={[styles.count, { backgroundColor: selected ? 'rgba(255,255,255,0.18)' : theme.surfaceSecondary }]}>
      <Text style={[styles.number, { color }]}>{count}</Text>
    </View>
  );
  return (
    <Chip
      {...chip}
      label={label}
      spokenLabel={count === undefined ? label : `${label}, ${count}`}
      selected={selected}
      trailing={counter}
      look={{ frame: styles.chip, label: styles.label, chosen, other }}
      style={[!isDark && (selected ? commerceShadows.card : commerceShadows.subtle), style]}
      pressedStyle={styles.pressed}
    />
  );
}

/**
 * Tabular digits are equally wide, so a changing count of the same length does not shift the chip.
 */
const styles = StyleSheet.create({
  chip: { minHeight: 48, paddingHorizontal: 14, paddingVertical: 11, borderRadius: 18 },
  pressed: { opacity: 0.82, transform: [{ scale: 0.98 }] },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  count: {
    minWidth: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: 9,
  },
  number: { ...font.bold, fontSize: 12, lineHeight: 18, fontVariant: ['tabular-nums'] },
});
