/*
 * Lets the user tick products or categories in a searchable full-screen list. The catalogue is
 * first turned into one common shape, Target, so that search, filter and rows need not know which
 * kind they show. Search text and category filter live here and are lost when the sheet closes,
 * while the ticked ids belong to the caller. Each press sends the caller a function that updates
 * those ids, and confirming or closing only notifies it.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { localizedMerchantCategoryName } from '@/catalogue/categories/categoryNames';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { SearchField } from '@/ui/controls/SearchField';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { finds } from '@/ui/input/finds';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { SubjectContext } from '@/ui/page/pressGuard';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { MAX_TARGETS, type MerchantPromotionSnapshot } from './promotion';
import { targetPickerCopy } from './promotions.copy';

export type TargetKind = 'PRODUCT' | 'CATEGORY';

/**
 * Common shape of a product and a category in the list. Categories leave `category` out, so only
 * their own name is searched.
 */
type Target = {
  id: string;
  name: string;
  /** Formats the second line only for rows on view: a store can have thousands of products. */
  detail: () => string;
  /** Category of a product. The search covers its name too. */
  category?: { id: string; name: string };
  /**
   * False for an inactive product or category. It stays in the list, so that one chosen earlier
   * can still be found and removed.
   */
  isEnabled: boolean;
};

type PromotionTargetPickerProps = {
  kind: TargetKind;
  catalog: MerchantPromotionSnapshot['catalog'];
  /** Kept by the caller, since the sheet is unmounted while another screen is in front. */
  chosen: string[];
  /**
   * Takes an updating function instead of a finished list, so that quick presses build on each
   * other and none is lost.
   */
  onChoose: (choose: (last: string[]) => string[]) => void;
  onConfirm: () => void;
  onClose: () => void;
};

/** Picker for the products or categories of a promotion. The choice takes effect once it is confirmed. */
export function PromotionTargetPicker(props: PromotionTargetPickerProps) {
  const { kind, catalog, chosen, onChoose, onConfirm, onClose } = props;
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = targetPickerCopy[language];
  const [search, setSearch] = useState('');
  // Undefined means that products of all categories are shown.
  const [categoryId, setCategoryId] = useState<string>();

  const isProducts = kind === 'PRODUCT';
  // A target must pass both the category filter and the search. Filtering affects only what is
  // listed: ids that are hidden stay chosen and are still counted in the footer.
  const targets = targetsOf(kind, catalog, language).filter(
    ({ name, category }) =>
      (categoryId === undefined || category?.id === categoryId) && finds(search, [name, category?.name]),
  );
  const count = (number: number) => formatCount(number, language);
  // The first tab has no id, and pressing it sets the filter back to undefined. It needs the key
  // "all" further down because keys cannot be undefined.
  const tabs = [{ id: undefined, name: copy.allCategories }, ...catalog.categories];
  // Removes the id if it is there, otherwise adds it at the end. From [a, b], pressing b gives
  // [a], and pressing c after that gives [a, c].
  const toggle = (id: string) =>
    onChoose((last) => (last.includes(id) ? last.filter((one) => one !== id) : [...last, id]));
  const quiet = [styles.note, { color: theme.textSecondary }];

  // The rows get their ticks from `chosen`, which is not part of the list data. It is therefore
  // passed as extraData too, so that FlashList redraws the rows when a tick changes.
  return (
    <Sheet
      visible
      place="screen"
      ownScroll
      title={isProducts ? copy.chooseProducts : copy.chooseCategories}
      onClose={onClose}
      style={styles.sheet}
      footer={<Button label={`${copy.add} (${count(chosen.length)})`} onPress={onConfirm} />}
    >
      <View style={styles.head}>
        <Text style={quiet}>{copy.hint}</Text>
        <SearchField text={search} onChange={setSearch} placeholder={copy.search} />
        {isProducts && catalog.categories.length > 0 && (
          <MerchantFilterGroup
            compact
            items={tabs.map(({ id, name }) => ({
              key: id ?? 'all',
              label: localizedMerchantCategoryName(name, language),
              active: id === categoryId,
              onPress: () => setCategoryId(id),
            }))}
          />
        )}
        <Text accessibilityLiveRegion="polite" style={quiet}>
          {`${count(targets.length)} ${copy.results} · ${count(chosen.length)} ${copy.selected}`}
        </Text>
      </View>
      <FlashList
        renderScrollComponent={SteadyScroll}
        data={targets}
        extraData={chosen}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <SubjectContext value={item.id}>
            <TargetRow
              target={item}
              isChosen={chosen.includes(item.id)}
              isFull={chosen.length >= MAX_TARGETS}
              onPress={() => toggle(item.id)}
            />
          </SubjectContext>
        )}
        ListEmptyComponent={<Text style={[styles.empty, { color: theme.textSecondary }]}>{copy.noResults}</Text>}
        contentContainerStyle={styles.list}
      />
    </Sheet>
  );
}

/**
 * Builds the full list for one kind, in the order of the catalogue. Names are ready for display
 * here, because the search compares the text the user sees.
 */
function targetsOf(
  kind: TargetKind,
  { products, categories }: MerchantPromotionSnapshot['catalog'],
  language: Language,
): Target[] {
  const copy = targetPickerCopy[language];
  if (kind === 'CATEGORY') {
    // Category names are translated before filtering, so a search finds them in the chosen
    // language.
    return categories.map(({ id, name, status, productCount }) => ({
      id,
      name: localizedMerchantCategoryName(name, language),
      detail: () => `${formatCount(productCount, language)} ${copy.products}`,
      isEnabled: status === 'ACTIVE',
    }));
  }
  return products.map(({ id, name, price, categoryId, categoryName, isActive }) => ({
    id,
    name,
    // A function, so a price is formatted only when its row is drawn, not for every product at
    // each key press in the search.
    detail: () => formatMoney(price, language),
    category: categoryId ? { id: categoryId, name: categoryName } : undefined,
    isEnabled: isActive,
  }));
}

/**
 * isFull concerns the whole choice, not this row: it is true once MAX_TARGETS ids are chosen.
 */
type TargetRowProps = { target: Target; isChosen: boolean; isFull: boolean; onPress: () => void };

/**
 * A row that is ticked can always be pressed, even when the choice is full or the target is
 * inactive. Otherwise a full list could not be reduced. A row without a tick needs both a free
 * place and an active target.
 */
function TargetRow({ target: { name, detail, isEnabled }, isChosen, isFull, onPress }: TargetRowProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // For an inactive target this word replaces the price or product count, which is then not
  // formatted at all. The spoken label uses the same text, so a screen reader tells why the row is
  // blocked.
  const shown = isEnabled ? detail() : targetPickerCopy[language].inactive;
  return (
    <ActionPressable
      role="checkbox"
      label={`${name}, ${shown}`}
      checked={isChosen}
      // An inactive product or category can be deselected, but not selected again.
      disabled={!isChosen && (isFull || !isEnabled)}
      onPress={onPress}
      style={[styles.row, { backgroundColor: theme.card, borderColor: isChosen ? theme.tint : theme.cardBorder }]}
      blockedStyle={styles.blocked}
    >
      <Ionicons
        name={isChosen ? 'checkbox' : 'square-outline'}
        size={22}
        color={isChosen ? theme.tint : theme.textTertiary}
      />
      <View style={styles.texts}>
        <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
        <Text style={[styles.note, { color: theme.textSecondary }]}>{shown}</Text>
      </View>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 900 },
  head: { gap: 10, paddingHorizontal: 20, paddingTop: 14, paddingBottom: 8 },
  list: { paddingHorizontal: 20, paddingBottom: 20 },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: 8,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderWidth: 1,
    borderRadius: 16,
  },
  blocked: { opacity: 0.55 },
  texts: { flex: 1 },
  name: { ...font.medium, fontSize: 14, lineHeight: 23 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  empty: { ...font.regular, paddingVertical: 40, textAlign: 'center', fontSize: 14, lineHeight: 23 },
});
