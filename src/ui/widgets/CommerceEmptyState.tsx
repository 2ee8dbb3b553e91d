/*
 * Adapts the shared empty state to the workspace: the props are converted by `toSharedProps`, and
 * the colours, the icon plate and the button's look are worked out here. The choice between brand
 * and base colours follows `commerce`, while the card around the content follows the theme's
 * `tenantPresentation`, so the two can vary independently.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { EmptyState as SharedEmptyState } from '../controls/EmptyState';
import { filledWith } from '../controls/look';
import { borderRadius, fontSize, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { useCommercePresentation } from './commercePresentation';
import { type EmptyStateProps, toSharedProps } from './emptyStateProps';

/** Empty state for the screens of stores and operators. It fills the space that is left. */
export function EmptyState(state: EmptyStateProps) {
  const { theme, isDark, commerce, brand } = useCommercePresentation();
  const { navyLight, gray100, primary } = baseColors;
  // Used only without the commerce look, which takes its plate colour from the theme.
  const basePlate = isDark ? navyLight : gray100;
  // Without a tenant presentation this is falsy, and spreading it into the frame adds nothing.
  // Otherwise it is spread after `room`, so its padding of 28 replaces the wider default there.
  const card = theme.tenantPresentation && {
    ...styles.tenantCard,
    backgroundColor: theme.card,
    borderColor: theme.cardBorder,
  };
  // One paint serves all three kinds of button, so the action looks the same whichever kind the
  // shared component draws.
  const paint = filledWith(commerce ? brand.primary : primary);
  return (
    <SharedEmptyState
      {...toSharedProps(state)}
      look={{
        frame: { ...styles.room, ...card },
        picture: (
          <View style={[styles.plate, { backgroundColor: commerce ? theme.surfaceSecondary : basePlate }]}>
            <Ionicons name={state.icon} size={36} color={theme.textTertiary} />
          </View>
        ),
        title: { ...styles.title, color: theme.text },
        body: { ...styles.description, color: theme.textSecondary },
        button: {
          frame: styles.action,
          label: styles.caption,
          primary: paint,
          secondary: paint,
          danger: paint,
          pressed: styles.pressed,
          busy: styles.pressed,
        },
      }}
    />
  );
}

/**
 * `flex: 1` in `room` makes the state take the remaining height, and the content is centred in it.
 * This needs a parent with a height of its own. The plate is a circle because its radius is the
 * full one.
 */
const styles = StyleSheet.create({
  room: { flex: 1, justifyContent: 'center', gap: spacing.md, padding: spacing.xxxl },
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
  pressed: { opacity: 0.8 },
  caption: { ...font.semibold, fontSize: fontSize.md, lineHeight: 23 },
});
