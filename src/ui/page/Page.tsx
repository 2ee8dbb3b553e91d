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
  /** What scrolls, for a screen that leads to a part of itself. */
  ref?: Ref<ScrollViewInstance>;
  /** Pulling the page down reads again. */
  onRefresh?: () => unknown;
  /** A page whose content gives way to another is read from its beginning. */
  content?: string;
  /** The main action. It stays under the thumb, however long the page is. */
  footer?: ReactNode;
  /** Lies over the end of the page for a moment. */
  banner?: ReactNode;
  children: ReactNode;
};

/** A screen that scrolls as a whole. What it reads stands in a `ReadView`, which brings the four states. */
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
  // Several buttons in a large font leave the page its half.
  footer: { flexGrow: 0, maxHeight: '50%' },
  actions: { gap: 10, paddingTop: 10 },
});
