/*
 * Shows a merchant's products page by page and starts the work on them: adding, editing, switching
 * on or off, deleting, managing categories and setting the preparation time. StoreScreen reads
 * products and categories and holds which editor or sheet is open. Products gets the loaded list,
 * narrows it by the filters, cuts out one page and draws its cards. Editing goes back up through
 * `onEdit`, while switching and deleting go from a card to useProductActions, which sends the
 * command and reports the outcome. Turning a page also goes up, because the scroll view belongs to
 * StoreScreen.
 */
import { useDeferredValue, useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { ProductPager } from '@/catalogue/storefront/ProductPager';
import { randomUuid } from '@/platform/randomId';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { EmptyState } from '@/ui/controls/EmptyState';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { SubjectContext } from '@/ui/page/pressGuard';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useEditedRecord } from '../editorDrafts';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { CatalogFilters } from './CatalogFilters';
import { CatalogueProductCard } from './CatalogueProductCard';
import { CatalogueSummary } from './CatalogueSummary';
import { CategorySheet } from './CategorySheet';
import { catalogScreenCopy } from './catalogue.copy';
import { useMerchantCategories, useMerchantProducts, useProductCommand } from './catalogue.queries';
import { PreparationSheet } from './PreparationSheet';
import { ProductEditor } from './ProductEditor';
import { contentsOf, inputOf, type ProductCommand } from './productCommands';
import { isProductSaved, productDraft } from './productDraft';
import {
  categoryNames,
  isNarrowed,
  matchingProducts,
  merchantCatalogPage,
  NO_FILTERS,
  type ProductFilters,
} from './productFilters';

/** The store's catalogue: products with price and availability, categories and preparation time. */
export function StoreScreen() {
  const { language, t } = useI18n();
  const copy = catalogScreenCopy[language];
  const products = useMerchantProducts();
  const categories = useMerchantCategories();
  // Both reads are repeated together, since the cards take their category names from the second
  // one. The category notice retries its own read alone.
  const reload = () => Promise.all([products.refetch(), categories.refetch()]);

  // A new product has no record and gets a random id as its form, so each tap on add starts a
  // separate form. An existing product uses its own id, and so has the same form each time it is
  // opened.
  const { edited, edit, close } = useEditedRecord(productDraft, products.data, isProductSaved, contentsOf);
  const page = useRef<ScrollViewInstance>(null);
  // The category sheet can be opened from the summary and from within the product editor. Its flag
  // is separate from `edited`, so opening it does not close the editor.
  const [isSorting, setSorting] = useState(false);
  const [isTiming, setTiming] = useState(false);

  return (
    <Page ref={page} width="wide" title={copy.title} subtitle={copy.subtitle} onRefresh={reload}>
      <CatalogueSummary
        products={products.data}
        categories={categories.data}
        onAdd={() => edit({ form: randomUuid() })}
        onSort={() => setSorting(true)}
        onTime={() => setTiming(true)}
      />
      {categories.isError && (
        <FailureNotice title={copy.categoryLoadError} retry={t('common.retry')} onRetry={categories.refetch} />
      )}
      <ReadView
        read={{ ...products, refetch: reload }}
        failure={{ title: copy.loadError }}
        empty={<EmptyState icon="cube-outline" title={copy.noProducts} />}
      >
        {(all) => (
          <Products
            products={all}
            onEdit={(product) => edit({ form: product.id, record: product })}
            onTurn={(top) => page.current?.scrollTo({ y: top, animated: true })}
          />
        )}
      </ReadView>
      {edited && <ProductEditor edited={edited} onClose={close} onManageCategories={() => setSorting(true)} />}
      {isSorting && <CategorySheet onClose={() => setSorting(false)} />}
      {isTiming && <PreparationSheet onClose={() => setTiming(false)} />}
    </Page>
  );
}

type ProductsProps = {
  products: MerchantCatalogProduct[];
  onEdit: (product: MerchantCatalogProduct) => void;
  /** Called when the user turns to another page, with the offset at which the products begin. */
  onTurn: (top: number) => void;
};

function Products({ products, onEdit, onTurn }: ProductsProps) {
  const { language } = useI18n();
  const copy = catalogScreenCopy[language];
  // The scale divides the width used for choosing the columns: 780 points at a scale of 1.5 count
  // as 520, which gives four columns. A scale below 1 is raised to 1, so small text does not add
  // columns.
  const { fontScale } = useWindowDimensions();
  const { contentWidth } = useMerchantResponsive();
  const categories = useMerchantCategories();
  // The filter controls follow `filters` at once, while the list, its count and the empty text
  // follow the deferred copy. The two can differ for a moment, so whatever describes the list has
  // to read `applied`.
  const [filters, setFilters] = useState(NO_FILTERS);
  // The product cards are redrawn after the text field, so that typing stays fluent on a slow phone.
  const applied = useDeferredValue(filters);
  // The page the user asked for, which may lie beyond the end once products disappear.
  // merchantCatalogPage returns the page that is really shown, and the pager gets that one.
  const [asked, setAsked] = useState(1);
  // A ref, because a new offset needs no redraw: it is read only when the user turns the page.
  const gridTop = useRef(0);
  const { switchOnOff, remove } = useProductActions();

  const names = categoryNames(categories.data ?? [], language);
  // Offers just the categories that have a product. It looks at the whole list and not at the
  // matches, otherwise choosing one category would take the others out of the filter.
  const used = [...names].filter(([id]) => products.some(({ categoryId }) => categoryId === id));
  const matches = matchingProducts(products, applied, names);
  // With larger system text, the cards need more width.
  const { columns, items, page, pageCount } = merchantCatalogPage(
    matches,
    contentWidth / Math.max(1, fontScale),
    asked,
  );

  // Scrolls to the last measured top of the grid, so the next page is read from its first card and
  // not from the pager at the bottom.
  function turn(next: number) {
    setAsked(next);
    onTurn(gridTop.current);
  }

  // A changed filter starts again at page 1, since the old page number says nothing about the new
  // matches.
  function narrow(next: ProductFilters) {
    setFilters(next);
    setAsked(1);
  }

  return (
    <>
      <CatalogFilters
        filters={filters}
        count={matches.length}
        categories={used.map(([id, name]) => ({ id, name }))}
        onChange={narrow}
      />
      {items.length === 0 ? (
        <EmptyState icon="cube-outline" title={isNarrowed(applied) ? copy.noResults : copy.noProducts} />
      ) : (
        <>
          <View
            style={styles.grid}
            onLayout={({ nativeEvent }) => {
              gridTop.current = nativeEvent.layout.y;
            }}
          >
            {items.map((product, index) => (
              <SubjectContext key={product.id} value={product.id}>
                <View style={[styles.cell, { width: `${100 / columns}%` }]}>
                  <CatalogueProductCard
                    product={product}
                    category={names.get(product.categoryId ?? '')}
                    place={applied.status === 'all' ? undefined : `${product.id} ${index}`}
                    onEdit={() => onEdit(product)}
                    onSwitch={() => switchOnOff(product)}
                    onDelete={() => remove(product)}
                  />
                </View>
              </SubjectContext>
            ))}
          </View>
          <View>
            <ProductPager language={language} page={page} totalPages={pageCount} onTurn={turn} />
          </View>
        </>
      )}
    </>
  );
}

/** Commands of the product cards. Products do not wait for each other, so one on a slow connection holds up none. */
function useProductActions() {
  const { language } = useI18n();
  const copy = catalogScreenCopy[language];
  const { mutateAsync: send } = useProductCommand();
  const tellFailure = useFailureDialog();

  // Creating is excluded because both messages need the name of a product already seen. A failed
  // send is caught here and becomes a dialog, so the cards need no error handling of their own.
  async function carryOut(command: Exclude<ProductCommand, { kind: 'create' }>, done: string, failed: string) {
    try {
      await send(command);
      premiumToast(`${done}: ${inOwnDirection(command.seen.name)}`);
    } catch (error) {
      tellFailure(failed, error, { detail: command.seen.name, explain: () => reasonBesidesChange(error, language) });
    }
  }

  return {
    switchOnOff(seen: MerchantCatalogProduct) {
      // Sends the product's whole input as it was seen, with just `isActive` turned round.
      const input = { ...inputOf(seen), isActive: !seen.isActive };
      return carryOut({ kind: 'change', seen, input }, copy.statusUpdated, copy.statusUpdateError);
    },
    remove(seen: MerchantCatalogProduct) {
      // Runs only from the destructive button. The alert does not wait for the command, hence
      // `void`; carryOut reports the result later.
      const remove = () => void carryOut({ kind: 'delete', seen }, copy.productDeleted, copy.deleteError);
      premiumAlert(copy.deleteConfirmTitle, `${seen.name}\n${copy.deleteConfirmBody}`, [
        { text: copy.cancel, style: 'cancel' },
        { text: copy.deleteProduct, style: 'destructive', onPress: remove },
      ]);
    },
  };
}

/**
 * The negative margin of the grid cancels the outer padding of the first and last card in a row,
 * so the cards line up with the rest of the page.
 */
const styles = StyleSheet.create({
  // Half of the gap on each side of a card, so that two neighbours have the full gap between them.
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -4 },
  cell: { padding: 4 },
});
