import type { ComponentRef, ReactNode, Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { MobileV2Header } from '@/ui/kits/v2/MobileV2Header';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { useCoveredBottom, useIsLowWindow } from '@/ui/screenEnd';

export type StepPageScroll = ComponentRef<typeof KeyboardAwareScrollView>;

type StepPageProps = {
  /** What scrolls, for a step that shows the person a place further down. */
  ref?: Ref<StepPageScroll>;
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
export function StepPage({ ref, title, subtitle, onBack, content, footer, banner, children }: StepPageProps) {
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
      <KeyboardAwareScrollView
        ref={ref}
        key={content}
        bottomOffset={24}
        keyboardShouldPersistTaps="handled"
        style={styles.page}
        contentContainerStyle={styles.column}
      >
        {children}
        {isLow && row}
      </KeyboardAwareScrollView>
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
