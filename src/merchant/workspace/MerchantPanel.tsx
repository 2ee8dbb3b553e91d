import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';

/** Card for a part of a page, without gaps between its children. */
export function MerchantPanel({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  return <Card style={[styles.panel, style]}>{children}</Card>;
}

const styles = StyleSheet.create({ panel: { gap: 0, padding: spacing.lg, borderRadius: borderRadius.xl } });
