import type { ComponentRef, ReactNode, Ref } from 'react';
import { RefreshControl, ScrollView, StyleSheet, View } from 'react-native';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { FieldOrder } from '../input/fieldOrder';
import { useCoveredBottom, useIsLowWindow } from '../screenEnd';
import { spacing } from '../theme/baseTokens';
import { useTheme } from '../theme/useTheme';
import { useManualRefresh } from '../widgets/useManualRefresh';
import { PageHeading } from './PageHeading';
import { type PageFrame, usePageFrame } from './pageFrame';

export type PageScroll = ComponentRef<typeof KeyboardAwareScrollView>;

type PageProps = PageFrame & {
  /** For a screen that leads to a part of itself. */
  ref?: Ref<PageScroll>;
  /** Pulling the page down reads again. */
  onRefresh?: () => unknown;
  /** The main action. It stays under the thumb, however long the page is. */
  footer?: ReactNode;
  children: ReactNode;
};

/** A screen that scrolls as a whole. What it reads stands in a `ReadView`, which brings the four states. */
export function Page({ ref, onRefresh, footer, children, ...frame }: PageProps) {
  const { theme } = useTheme();
  const { screen, column, content } = usePageFrame(frame);
  const covered = useCoveredBottom();
  const isLow = useIsLowWindow();
  const refresh = useManualRefresh(() => onRefresh?.());
  const isFixed = Boolean(footer) && !isLow;
  const { title, bar, heading = title !== undefined && <PageHeading {...frame} title={title} /> } = frame;

  return (
    <View style={screen}>
      {bar}
      <KeyboardAwareScrollView
        ref={ref}
        bottomOffset={48}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        style={styles.scroll}
        contentContainerStyle={[styles.content, content, isFixed && styles.aboveFooter]}
        refreshControl={onRefresh && <RefreshControl {...refresh} tintColor={theme.tint} colors={[theme.tint]} />}
      >
        {heading}
        <FieldOrder>{children}</FieldOrder>
        {!isFixed && footer}
      </KeyboardAwareScrollView>
      {isFixed && (
        <ScrollView
          alwaysBounceVertical={false}
          style={styles.footer}
          contentContainerStyle={[column, styles.actions, { paddingBottom: covered + spacing.md }]}
        >
          {footer}
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  scroll: { flex: 1 },
  content: { flexGrow: 1, gap: spacing.lg },
  aboveFooter: { paddingBottom: spacing.lg },
  // Several buttons in a large font leave the page its half.
  footer: { flexGrow: 0, maxHeight: '50%' },
  actions: { gap: 10, paddingTop: 10 },
});
