/*
 * Sums up the store's assortment in one card and offers the ways to change it. Products and
 * categories come from the parent and may each still be unread, whereas the preparation time is
 * read here. The buttons only call back, so the parent decides what opens.
 */
import { StyleSheet, View } from 'react-native';
import type { MerchantCategory } from '@/business/catalogue/categories.api';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { catalogScreenCopy, categoryManagerCopy, preparationCopy } from './catalogue.copy';
import { usePreparationTime } from './catalogue.queries';
import { getPreparationRangeLabel } from './preparationTime';

type CatalogueSummaryProps = {
  /**
   * Undefined means not yet read, which differs from an empty list: the first shows dashes, the
   * second zeros.
   */
  products: MerchantCatalogProduct[] | undefined;
  categories: MerchantCategory[] | undefined;
  onAdd: () => void;
  onSort: () => void;
  onTime: () => void;
};

/** Number of products and categories, with buttons for a new product, the categories and the preparation time. */
export function CatalogueSummary({ products, categories, onAdd, onSort, onTime }: CatalogueSummaryProps) {
  const { language } = useI18n();
  const copy = catalogScreenCopy[language];
  const { preparationTime, select } = preparationCopy[language];
  // While the time is unknown, the button invites the user to select one instead of showing a
  // range.
  const { data: time } = usePreparationTime();
  // Stays undefined as long as the products do, so that the figure shows a dash.
  const active = products?.filter(({ isActive }) => isActive).length;
  // Common to the two buttons that share a row. The 2 must match their number.
  const button = { kind: 'secondary', style: inButtonRow(2) } as const;

  // The inactive products are the rest: of 12 products with 9 active, 3 are left. An empty list is
  // truthy in JavaScript, so it passes the `products &&` check and gives 0, while unread products
  // give undefined. The `?? 0` is there for the type checker, since `active` is known whenever
  // `products` is.
  return (
    <Card title={copy.assortment} subtitle={copy.collection}>
      <View style={styles.figures}>
        <Figure label={copy.active} count={active} />
        <Figure label={copy.inactive} count={products && products.length - (active ?? 0)} />
        <Figure label={copy.categories} count={categories?.length} />
      </View>
      {/* Disabled until the products are read: a new one whose answer is lost is found by comparison with them. */}
      <Button icon="add" label={copy.addProduct} disabled={!products} onPress={onAdd} />
      <View style={buttonRow}>
        <Button {...button} icon="albums-outline" label={categoryManagerCopy[language].title} onPress={onSort} />
        <Button
          {...button}
          icon="time-outline"
          label={`${preparationTime}\n${time ? getPreparationRangeLabel(time, language) : select}`}
          onPress={onTime}
        />
      </View>
    </Card>
  );
}

/** A total with its label. Unknown totals show a dash, not 0. */
function Figure({ label, count }: { label: string; count: number | undefined }) {
  // Compared with undefined rather than tested for truth, because 0 is a valid total and must be
  // displayed as such.
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={[styles.figure, { backgroundColor: theme.surfaceSecondary }]}>
      <Text style={[styles.count, { color: theme.text }]}>
        {count === undefined ? '-' : formatCount(count, language)}
      </Text>
      <Text fits style={[styles.label, { color: theme.textSecondary }]}>
        {label}
      </Text>
    </View>
  );
}

/**
 * Equal `flex` gives the three figures the same width, whatever the length of their labels. `fits`
 * on the label deals with long translations.
 */
const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: 8 },
  figure: { flex: 1, alignItems: 'center', padding: 10, borderRadius: 16 },
  count: { ...font.bold, fontSize: 20, lineHeight: 30 },
  label: { ...font.medium, fontSize: 12, lineHeight: 19 },
});
