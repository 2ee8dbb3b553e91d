import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useBottomPadding } from '../bottomInset';
import { spacing } from '../theme/baseTokens';
import { useTheme } from '../theme/useTheme';
import { useMerchantContentTopInset } from '../workspace/headerInsets';
import type { PageHeadingProps } from './PageHeading';

/** How wide the content gets on a tablet: a form, a column of cards, and whatever stands in several columns. */
export const pageWidths = { form: 560, column: 720, wide: 1080 } as const;
export type PageWidth = keyof typeof pageWidths;

/** What a page and a list page have in common. */
export type PageFrame = Partial<PageHeadingProps> & {
  /** In the place of the workspace's own heading, for a screen whose title has a look of its own. */
  heading?: ReactNode;
  /** Stays above what scrolls, and brings the title and the way back along. */
  bar?: ReactNode;
  width?: PageWidth;
  /** For a kit with colours of its own. */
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
