import type { ReactNode, Ref } from 'react';
import { RefreshControl, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useBottomInset, useIsLowWindow } from '../bottomInset';
import { FieldOrder } from '../input/fieldOrder';
import { spacing } from '../theme/baseTokens';
import { useTheme } from '../theme/useTheme';
import { useManualRefresh } from '../widgets/useManualRefresh';
import { PageHeading } from './PageHeading';
import { type PageFrame, usePageFrame } from './pageFrame';
import { SteadyScroll } from './SteadyScroll';

type PageProps = PageFrame & {
  /** The scroll view, for a screen that scrolls to a part of itself. */
  ref?: Ref<ScrollViewInstance>;
  /** Called when the page is pulled down. */
  onRefresh?: () => unknown;
  /** Names the content. When it changes, the page starts at its top again. */
  content?: string;
  /** The main action, which stays visible at the bottom while the page scrolls. */
  footer?: ReactNode;
  /** A short message that lies over the bottom of the page. */
  banner?: ReactNode;
  children: ReactNode;
};

/**
 * A screen that scrolls as a whole. Data that it reads is shown in a `ReadView`, which adds the loading, failed and
 * empty states.
 */
export function Page({ ref, onRefresh, content, footer, banner, children, ...frame }: PageProps) {
  const { theme } = useTheme();
  const { screen, column, page } = usePageFrame(frame);
  const covered = useBottomInset();
  const isLow = useIsLowWindow();
  const refresh = useManualRefresh(() => onRefresh?.());
  const isFixed = Boolean(footer) && !isLow;
  const { title, bar, heading = title !== undefined && <PageHeading {...frame} title={title} /> } = frame;

  return (
    <View style={screen}>
      {bar}
      <SteadyScroll
        key={content}
        ref={ref}
        hasFields
        showsVerticalScrollIndicator={false}
        style={styles.scroll}
        contentContainerStyle={[styles.content, page, isFixed && styles.aboveFooter]}
        refreshControl={onRefresh && <RefreshControl {...refresh} tintColor={theme.tint} colors={[theme.tint]} />}
      >
        {heading}
        <FieldOrder>{children}</FieldOrder>
        {!isFixed && footer}
      </SteadyScroll>
      {banner && (
        <View style={column}>
          <View style={[styles.banner, { bottom: isFixed ? 0 : covered }]}>{banner}</View>
        </View>
      )}
      {isFixed && (
        <SteadyScroll
          alwaysBounceVertical={false}
          style={styles.footer}
          contentContainerStyle={[column, styles.actions, { paddingBottom: covered + spacing.md }]}
        >
          {footer}
        </SteadyScroll>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  scroll: { flex: 1 },
  content: { flexGrow: 1, gap: spacing.lg },
  aboveFooter: { paddingBottom: spacing.lg },
  banner: { position: 'absolute', start: spacing.lg, end: spacing.lg },
  // In a large font, several buttons may take half of the screen at most. They scroll then.
  footer: { flexGrow: 0, maxHeight: '50%' },
  actions: { gap: 10, paddingTop: 10 },
});
