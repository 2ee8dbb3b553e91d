/*
 * Lays out a driver's page as a scrolling column with a heading, the children and an optional
 * footer. In a window of normal height the footer gets its own scroll area below the page; in a
 * low one it moves to the end of the content, so that it does not take room from the page.
 * Whichever area comes last leaves space for the covered bottom of the screen.
 */
import type { ComponentRef, ReactNode, Ref } from 'react';
import { RefreshControl, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useCoveredBottom, useIsLowWindow } from '@/ui/screenEnd';
import { useTheme } from '@/ui/theme/useTheme';
import { DriverPageHeading } from '@/ui/widgets/DriverPageHeading';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';

type DriverPageProps = {
  ref?: Ref<ComponentRef<typeof KeyboardAwareScrollView>>;
  title: string;
  subtitle?: string;
  icon?: IconName;
  /** Pulling the page down reads again. */
  onRefresh?: () => unknown;
  /** The main action. It stays under the thumb, however long the page is. */
  footer?: ReactNode;
  children: ReactNode;
};

/** A page of the driver's that has a way back. */
export function DriverPage({ ref, title, subtitle, icon, onRefresh, footer, children }: DriverPageProps) {
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const covered = useCoveredBottom();
  const isLow = useIsLowWindow();
  // Hooks must run on every render, so this one is called even without `onRefresh`; the refresh
  // control is attached only when there is one.
  const refresh = useManualRefresh(() => onRefresh?.());
  // Decides who pads for the covered bottom. With 34 covered, a fixed footer gets 34 + 12 = 46 and
  // the page ends with 16; without one the page itself gets 34 + 24 = 58.
  const isFixed = Boolean(footer) && !isLow;

  return (
    <View style={[styles.screen, { backgroundColor: theme.background }]}>
      <KeyboardAwareScrollView
        ref={ref}
        bottomOffset={48}
        keyboardShouldPersistTaps="handled"
        style={styles.screen}
        contentContainerStyle={[styles.page, { paddingTop: top + 16, paddingBottom: isFixed ? 16 : covered + 24 }]}
        refreshControl={onRefresh && <RefreshControl {...refresh} tintColor={theme.tint} />}
      >
        <DriverPageHeading title={title} subtitle={subtitle} icon={icon} />
        <View style={styles.content}>
          {children}
          {isLow && footer}
        </View>
      </KeyboardAwareScrollView>
      {isFixed && (
        <ScrollView
          alwaysBounceVertical={false}
          style={styles.foot}
          contentContainerStyle={[styles.page, styles.actions, { paddingBottom: covered + 12 }]}
        >
          {footer}
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { width: '100%', maxWidth: 720, alignSelf: 'center' },
  content: { gap: 16, paddingHorizontal: 16 },
  // Several buttons in a large font leave the page its half.
  foot: { flexGrow: 0, maxHeight: '50%' },
  actions: { gap: 10, paddingHorizontal: 16, paddingTop: 10 },
});
