/*
 * Builds the common frame of a scrolling screen: title first, then the content, with pull to
 * refresh around both. The padding keeps the content clear of the upper safe area and of the end
 * of the screen.
 */
import type { ComponentRef, ReactNode, Ref } from 'react';
import { RefreshControl, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { FieldOrder } from '@/ui/input/fieldOrder';
import { useScreenEnd } from '@/ui/screenEnd';
import { spacing } from '@/ui/theme/baseTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { TenantTitle } from './TenantTitle';

export type TenantPageRef = ComponentRef<typeof KeyboardAwareScrollView>;

type TenantPageProps = {
  title: string;
  onRefresh: () => unknown;
  /** For a screen that leads to a part of itself. */
  page?: Ref<TenantPageRef>;
  children: ReactNode;
};

/** A screen of the console that scrolls as a whole, and is read again when it is pulled down. */
export function TenantPage({ title, onRefresh, page, children }: TenantPageProps) {
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const end = useScreenEnd();
  // The result is spread into `RefreshControl`, so the hook supplies the props that say whether a
  // refresh is running and what a pull does.
  const refresh = useManualRefresh(onRefresh);
  // With "handled", a tap on a button while the keyboard is open reaches the button at once
  // instead of only closing the keyboard.
  return (
    <KeyboardAwareScrollView
      ref={page}
      bottomOffset={48}
      keyboardShouldPersistTaps="handled"
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={[styles.page, { paddingTop: top + spacing.lg, paddingBottom: end }]}
      refreshControl={<RefreshControl {...refresh} tintColor={theme.tint} colors={[theme.tint]} />}
    >
      <TenantTitle>{title}</TenantTitle>
      <FieldOrder>{children}</FieldOrder>
    </KeyboardAwareScrollView>
  );
}

/**
 * On a window 1024 wide the content stops at 720 and is centred, which leaves 152 on either side.
 */
const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 720, alignSelf: 'center', gap: spacing.lg, paddingHorizontal: spacing.lg },
});
