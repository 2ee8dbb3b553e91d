import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useBottomPadding } from '../bottomInset';
import { spacing } from '../theme/baseTokens';
import { useTheme } from '../theme/useTheme';
import { useMerchantContentTopInset } from '../workspace/headerInsets';
import type { PageHeadingProps } from './PageHeading';

/** Largest widths of the content, for tablets: a form, a column of cards, and several columns. */
export const pageWidths = { form: 560, column: 720, wide: 1080 } as const;
export type PageWidth = keyof typeof pageWidths;

/** Props that `Page` and `ListPage` share. */
export type PageFrame = Partial<PageHeadingProps> & {
  /** Replaces the usual heading. */
  heading?: ReactNode;
  /** A bar above the scrolling content, with a title and a back button of its own. */
  bar?: ReactNode;
  width?: PageWidth;
  /** Replaces the background colour of the theme. */
  background?: string;
};

export function usePageFrame({ bar, width = 'column', background }: PageFrame) {
  const { theme } = useTheme();
  const top = useMerchantContentTopInset();
  const paddingBottom = useBottomPadding();
  const column = { ...styles.column, maxWidth: pageWidths[width] };
  return {
    screen: [styles.screen, { backgroundColor: background ?? theme.background, paddingTop: bar ? top : 0 }],
    column,
    page: { ...column, paddingTop: bar ? spacing.sm : top + spacing.lg, paddingBottom },
  };
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  column: { width: '100%', alignSelf: 'center', paddingHorizontal: spacing.lg },
});
