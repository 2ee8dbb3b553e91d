/*
 * Draws the row of buttons that turns the pages of a product list: one step back, the page numbers
 * with gaps between them, one step forward. It keeps no state: `page` says which number is marked,
 * and each press reports the wanted page through `onTurn`. The caller has to pass the new `page`
 * back in before the row changes.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { localeBackChevron, localeChevron } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { customerProductPageNumbers } from '../productGrid';
import { storefrontCopy } from './storefront.copy';

type ProductPagerProps = {
  language: Language;
  /**
   * Counted from 1, as is the page given to `onTurn`.
   */
  page: number;
  totalPages: number;
  onTurn: (page: number) => void;
};

export function ProductPager({ language, page, totalPages, onTurn }: ProductPagerProps) {
  const { theme } = useTheme();
  const text = storefrontCopy[language];
  // Colours of the buttons that are not marked. The marked one takes `styles.shown` in their
  // place, never both.
  const plate = { backgroundColor: theme.card, borderColor: theme.cardBorder };

  // Builds either arrow. The icon comes from the language, so the arrows point the right way in
  // right-to-left text, while `target` stays the previous or the next page.
  function step(label: string, target: number, icon: 'chevron-back' | 'chevron-forward') {
    // Blocks the arrow at either end: on page 1 the step back aims at 0, and on page 3 of 3 the
    // step forward aims at 4.
    const isEnd = target < 1 || target > totalPages;
    return (
      <ActionPressable
        label={label}
        disabled={isEnd}
        onPress={() => onTurn(target)}
        hitSlop={2}
        style={[styles.button, plate, isEnd && styles.end]}
      >
        <Ionicons name={icon} size={18} color={theme.text} />
      </ActionPressable>
    );
  }

  return (
    <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {step(text.previousPage, page - 1, localeBackChevron(language))}
      {customerProductPageNumbers(page, totalPages).map((entry) => {
        // A string stands for pages left out. It also serves as the key, so two gaps in one row
        // need different strings.
        if (typeof entry === 'string') {
          return (
            <Text key={entry} style={[styles.gap, { color: theme.textSecondary }]}>
              …
            </Text>
          );
        }
        // The marked button can still be pressed, so `onTurn` may be called with the page already
        // shown.
        const isShown = entry === page;
        return (
          <ActionPressable
            key={entry}
            label={`${text.page} ${entry}`}
            aria-selected={isShown}
            onPress={() => onTurn(entry)}
            hitSlop={2}
            style={[styles.button, isShown ? styles.shown : plate]}
          >
            <Text style={[styles.number, { color: isShown ? commerceBrand.onPrimary : theme.text }]}>{entry}</Text>
          </ActionPressable>
        );
      })}
      {step(text.nextPage, page + 1, localeChevron(language))}
    </SteadyScroll>
  );
}

/**
 * `flexGrow` lets a short row fill the width, so it can be centred; a longer one scrolls. The
 * `hitSlop` of 2 on two neighbours takes 4 of the gap of 6, so their touch areas stay apart.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 1, justifyContent: 'center', alignItems: 'center', gap: 6, paddingHorizontal: 14 },
  button: {
    width: 40,
    minWidth: 40,
    height: 40,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 14,
  },
  shown: { backgroundColor: commerceBrand.primary, borderColor: commerceBrand.primary },
  end: { opacity: 0.35 },
  number: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  gap: { ...font.semibold, width: 20, fontSize: 14, lineHeight: 22, textAlign: 'center' },
});
