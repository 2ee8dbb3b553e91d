import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MobileV2Header } from '@/ui/kits/v2/MobileV2Header';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { useCoveredBottom, useIsLowWindow } from '@/ui/screenEnd';

type StepPageProps = {
  title: string;
  subtitle: string;
  /** Goes back one screen if not given. */
  onBack?: () => unknown;
  /** A page whose content gives way to another is read from its beginning. */
  content?: string;
  /** The button that leads on, with what belongs to it. */
  footer?: ReactNode;
  /** Lies over the end of the page for a moment. */
  banner?: ReactNode;
  children: ReactNode;
};

/** What the steps from the basket to the order look like. */
export function StepPage({ title, subtitle, onBack, content, footer, banner, children }: StepPageProps) {
  const { palette, language } = useV2Look();
  const { top } = useSafeAreaInsets();
  const covered = useCoveredBottom();
  const isLow = useIsLowWindow();
  const row = footer && <View style={styles.row}>{footer}</View>;
  return (
    <View style={[styles.screen, { paddingTop: top, backgroundColor: palette.background }]}>
      <MobileV2Header
        {...{ title, subtitle, onBack, palette, language }}
        notificationRoute="/(customer)/notifications"
      />
      <ScrollView key={content} style={styles.page} contentContainerStyle={styles.column}>
        {children}
        {isLow && row}
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: covered + (isLow ? 0 : 10) }]}>
        {banner && <View style={styles.banner}>{banner}</View>}
        {!isLow && row}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { flex: 1 },
  column: { width: '100%', maxWidth: 680, alignSelf: 'center', gap: 14, paddingHorizontal: 16, paddingVertical: 12 },
  foot: { width: '100%', maxWidth: 680, alignSelf: 'center', paddingHorizontal: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 10 },
  banner: { position: 'absolute', start: 16, end: 16, bottom: '100%' },
});
