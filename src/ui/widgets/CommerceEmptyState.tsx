import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { borderRadius, fontSize, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { useCommercePresentation } from './commercePresentation';
import { type EmptyStateProps, EmptyStateTexts } from './EmptyStateTexts';

/** That of merchant and tenant screens: takes all the room it is given. */
export function EmptyState({ icon, ...texts }: EmptyStateProps) {
  const { theme, isDark, commerce, brand } = useCommercePresentation();
  const { navyLight, gray100, primary } = baseColors;
  const basePlate = isDark ? navyLight : gray100;
  const frame = theme.tenantPresentation && [
    styles.tenantCard,
    { backgroundColor: theme.card, borderColor: theme.cardBorder },
  ];

  return (
    <View style={[styles.room, frame]}>
      <View style={[styles.plate, { backgroundColor: commerce ? theme.surfaceSecondary : basePlate }]}>
        <Ionicons name={icon} size={36} color={theme.textTertiary} />
      </View>
      <EmptyStateTexts
        {...texts}
        look={{
          title: [styles.title, { color: theme.text }],
          description: [styles.description, { color: theme.textSecondary }],
          action: [styles.action, { backgroundColor: commerce ? brand.primary : primary }],
          caption: styles.caption,
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.md, padding: spacing.xxxl },
  tenantCard: { marginVertical: spacing.md, padding: 28, borderRadius: 28, borderWidth: 1 },
  plate: {
    width: 80,
    height: 80,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.sm,
    borderRadius: borderRadius.full,
  },
  title: { ...font.semibold, fontSize: fontSize.lg, lineHeight: 27 },
  description: { ...font.regular, fontSize: fontSize.md, lineHeight: 23 },
  action: {
    marginTop: spacing.lg,
    paddingHorizontal: spacing.xxl,
    paddingVertical: spacing.md,
    borderRadius: borderRadius.full,
  },
  caption: { ...font.semibold, color: baseColors.white, fontSize: fontSize.md, lineHeight: 23 },
});
