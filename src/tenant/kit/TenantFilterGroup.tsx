/*
 * Lays out its children as wrapping rows inside a rounded frame.
 */
import { StyleSheet, View, type ViewProps } from 'react-native';
import { useTheme } from '@/ui/theme/useTheme';

/** Frame around the chips that filter a list. */
export function TenantFilterGroup({ style, ...view }: ViewProps) {
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  // The caller's style comes first, so it can add margins, for instance, but cannot replace the
  // layout or colours set here.
  return <View {...view} style={[style, styles.group, colors]} />;
}

const styles = StyleSheet.create({
  group: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    padding: 8,
    borderWidth: 1,
    borderRadius: 26,
  },
});
