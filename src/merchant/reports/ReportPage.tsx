/*
 * Wraps the content of a report screen in a scroll view with the merchant background, safe
 * distances at both ends and a pull-to-refresh control.
 */
import type { ReactNode } from 'react';
import { RefreshControl, ScrollView, StyleSheet } from 'react-native';
import { useScreenEnd } from '@/ui/screenEnd';
import { spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { useMerchantContentTopInset } from '@/ui/workspace/headerInsets';

/** A page of figures, read again when it is pulled down. */
export function ReportPage({ onRefresh, children }: { onRefresh: () => unknown; children: ReactNode }) {
  const { theme } = useTheme('merchant');
  const paddingTop = useMerchantContentTopInset() + spacing.lg;
  const paddingBottom = useScreenEnd();
  // The result is spread into RefreshControl, so it has to supply the refreshing flag as well as
  // the handler.
  const refresh = useManualRefresh(onRefresh);
  return (
    <ScrollView
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={[styles.page, { paddingTop, paddingBottom }]}
      refreshControl={<RefreshControl {...refresh} tintColor={theme.tint} colors={[theme.tint]} />}
    >
      {children}
    </ScrollView>
  );
}

/**
 * Limits the width on large windows: at 1400 the page takes 1080 and leaves 160 on each side.
 */
const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 1080, alignSelf: 'center', gap: spacing.lg, paddingHorizontal: spacing.lg },
});
