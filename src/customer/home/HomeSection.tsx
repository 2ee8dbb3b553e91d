/*
 * Gives the home's sections a common frame: a heading row with an optional subtitle and action,
 * and the content below it. It reads no data, so the caller decides what fills it, including
 * loading, empty and failure states.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useHomeLook } from './homeLook';

type HomeSectionProps = {
  title: string;
  /**
   * Cut after three lines. Without it the row holds the title alone.
   */
  subtitle?: string;
  /** Link at the end of the title's row, to the full list of what the section shows in part. */
  action?: ReactNode;
  children: ReactNode;
};

export function HomeSection({ title, subtitle, action, children }: HomeSectionProps) {
  const { palette } = useHomeLook();
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <View style={styles.titles}>
          <Text fits role="heading" style={[styles.title, { color: palette.text }]}>
            {title}
          </Text>
          {subtitle && (
            <Text numberOfLines={3} style={[styles.subtitle, { color: palette.muted }]}>
              {subtitle}
            </Text>
          )}
        </View>
        {action}
      </View>
      {children}
    </View>
  );
}

/**
 * The titles take the width that the action leaves, so a long title shrinks or wraps instead of
 * pushing the action out of the row. The section brings its own side padding, so its children
 * should not add it again.
 */
const styles = StyleSheet.create({
  section: { gap: spacing.md, paddingHorizontal: spacing.xl },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  titles: { flex: 1 },
  title: { ...font.bold, fontSize: 18, lineHeight: 29 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
