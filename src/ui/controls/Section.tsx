/*
 * Puts a heading above its children, with the same gap of 12 between all of them. The heading role
 * lets screen readers find the part by its title.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { Text } from './Text';

/** A part of a sheet or a card, with a heading. */
export function Section({ title, children }: { title: string; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={styles.section}>
      <Text role="heading" style={[styles.heading, { color: theme.text }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 12 },
  heading: { ...font.bold, fontSize: 16, lineHeight: 26 },
});
