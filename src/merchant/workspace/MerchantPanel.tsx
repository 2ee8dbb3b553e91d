import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';

/** The ground of one part of a page, which keeps its own lines apart. */
export function MerchantPanel({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  return <Card style={[styles.panel, style]}>{children}</Card>;
}

const styles = StyleSheet.create({ panel: { gap: 0, padding: spacing.lg, borderRadius: borderRadius.xl } });
