/*
 * Draws a short label on a tinted pill. The variant selects both the fill and the text colour,
 * while the theme or `onDark` decides between the pale and the darker status colours. The font
 * depends on the script of the label itself, not on the language of the app.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '../controls/Text';
import { borderRadius, fontSize, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { useStatusColors } from '../theme/useStatusColors';

/**
 * The keys of this object are also the permitted variants. A new key needs a text colour in
 * `Badge` too.
 */
const fills = {
  success: 'rgba(0, 212, 170, 0.12)',
  warning: 'rgba(255, 179, 35, 0.12)',
  error: 'rgba(255, 71, 87, 0.12)',
  info: 'rgba(59, 130, 246, 0.12)',
  neutral: baseColors.gray100,
  primary: 'rgba(0, 212, 170, 0.12)',
};

export type BadgeProps = {
  label: string;
  variant?: keyof typeof fills;
  size?: 'sm' | 'md';
  /** For a background that is dark in the light scheme too. */
  onDark?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function Badge({ label, variant = 'neutral', size = 'sm', onDark = false, style }: BadgeProps) {
  const themed = useStatusColors();
  const signals = onDark ? baseColors : themed;
  // `neutral` and `primary` come after the spread, so that they win over colours of the same name
  // in `baseColors`. In the light scheme, "primary" thus gives the darker success colour, #007A61.
  const color = { ...signals, neutral: baseColors.gray600, primary: signals.success }[variant];
  const isMedium = size === 'md';
  return (
    <View style={[styles.badge, isMedium && styles.mediumBadge, { backgroundColor: fills[variant] }, style]}>
      <Text
        style={[
          styles.label,
          isMedium && styles.mediumLabel,
          isArabic(label) ? styles.arabic : font.semibold,
          { color },
        ]}
      >
        {label}
      </Text>
    </View>
  );
}

/** Badges often show a name from a record, which may be in the other language. */
function isArabic(text: string): boolean {
  // One Arabic character is enough, so a label that mixes both scripts gets the Arabic style
  // instead of the semibold font.
  return /[\u0600-\u06FF]/.test(text);
}

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: borderRadius.full,
  },
  mediumBadge: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs },
  label: { fontSize: fontSize.xs, lineHeight: 17 },
  mediumLabel: { fontSize: fontSize.sm, lineHeight: 20 },
  arabic: { textAlign: 'center', writingDirection: 'rtl' },
});
