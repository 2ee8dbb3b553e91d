/*
 * Provides the shared frame of the home's cards: a pressable card, a strip that only looks like a
 * button, and a skeleton for the time before the data is there. The card and the skeleton use the
 * same card style, so the frame stays the same when real content replaces the placeholder.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { localeView } from '@/ui/locale/locale';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { useHomeLook } from './homeLook';

/**
 * Everything except children is spread onto ActionPressable, so a prop added here reaches the
 * button without further code.
 */
type HomeCardProps = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  children: ReactNode;
};

/** Card of the basket and of the active order. The whole card is one button. */
export function HomeCard({ children, ...button }: HomeCardProps) {
  // The shadow is added in the light theme only. In the dark theme the border and the card colour
  // alone set the card apart from the page.
  const { language, palette, isDark } = useHomeLook();
  return (
    <ActionPressable
      {...button}
      style={[
        styles.card,
        localeView(language),
        !isDark && shadows.sm,
        { backgroundColor: palette.card, borderColor: palette.border },
      ]}
      blockedStyle={styles.disabled}
    >
      {children}
    </ActionPressable>
  );
}

/** Looks like a button inside a card that is itself the button. */
export function CardStrip({ text, look }: { text: string; look: 'filled' | 'outlined' | 'off' }) {
  // The strip is a plain View without a press handler, so a press on it belongs to the card around
  // it.
  const { palette } = useHomeLook();
  // Builds the three looks from the current palette and picks one by key. For example, 'outlined'
  // gives a transparent fill with cyan border and text. Each look has a border colour, so
  // switching looks never changes the strip's size.
  const { fill, border, ink } = {
    filled: { fill: palette.blue, border: palette.blue, ink: '#FFFFFF' },
    outlined: { fill: 'transparent', border: palette.cyan, ink: palette.cyan },
    off: { fill: palette.border, border: palette.border, ink: palette.muted },
  }[look];
  return (
    <View style={[styles.strip, { backgroundColor: fill, borderColor: border }]}>
      <Text style={[styles.stripText, { color: ink }]}>{text}</Text>
    </View>
  );
}

/** Placeholder of a card until its data has been read. */
export function PendingCard() {
  // The last bar is 44 high with the medium radius, like the strip it stands for.
  const { isDark, palette } = useHomeLook();
  return (
    <View style={[styles.card, !isDark && shadows.sm, { backgroundColor: palette.card, borderColor: palette.border }]}>
      <Skeleton width="45%" height={18} />
      <Skeleton width="80%" height={14} />
      <Skeleton height={44} radius={borderRadius.md} />
    </View>
  );
}

/**
 * flexGrow lets a card fill the height its container offers. The strip has a minimum height
 * instead of a fixed one, so larger text can make it taller.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    gap: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  disabled: { opacity: 0.9 },
  strip: {
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  stripText: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
