/*
 * Shows the store's products as filtered and paged cards, and opens the sheets that edit a
 * product, sort the categories and set the preparation time. The outer component reads the data
 * and holds what is open; the inner list holds the filters and the page asked for. The list calls
 * back with the product to edit, or with an offset to scroll to after a page turn. Switching a
 * product on or off and deleting it are sent from the list itself, without the editor. A sheet is
 * mounted while it is open, so its own state starts anew with the next opening.
 */
import { useDeferredValue, useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { ProductPager } from '@/catalogue/storefront/ProductPager';
import { randomUuid } from '@/platform/randomId';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { EmptyState } from '@/ui/controls/EmptyState';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { SubjectContext } from '@/ui/page/pressGuard';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { useEditedRecord } from '../editorDrafts';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { CatalogueFilters } from './CatalogueFilters';
import { CatalogueProductCard } from './CatalogueProductCard';
import { CatalogueSummary } from './CatalogueSummary';
import { CategorySheet } from './CategorySheet';
import {
  cataloguePage,
  categoryNames,
  isNarrowed,
  matchingProducts,
  NO_FILTERS,
  type ProductFilters,
} from './catalogue';
import { catalogueCopy } from './catalogue.copy';
import { useMerchantCategories, useMerchantProducts, useProductCommand } from './catalogue.queries';
import { PreparationSheet } from './PreparationSheet';
import { ProductEditor } from './ProductEditor';
import { inputOf, type ProductCommand } from './productCommands';
import { isProductSaved, productDraft } from './productDraft';

/** What the store sells, for how much, and what is sold out today. */
export function MerchantCatalogueScreen() {
  const { language, t } = useI18n();
  const copy = catalogueCopy[language];
  const products = useMerchantProducts();
  const categories = useMerchantCategories();
  // Both reads are repeated together, because a card takes its category name from the second one.
  // This also replaces the product read's own `refetch` in `ReadView`, so a retry there reads the
  // categories too.
  const reload = () => Promise.all([products.refetch(), categories.refetch()]);
  useReadOnFocus(products.refetch);
  useReadOnFocus(categories.refetch);

  // The form id is the product's own id for an existing product and a random UUID for a new one.
  // The editor keeps its draft under that id and sends it along when it creates a product.
  const { edited, edit, close } = useEditedRecord(productDraft, products.data, isProductSaved);
  // The list knows its offset but not the scroll view, so the page is scrolled from here.
  const page = useRef<ScrollViewInstance>(null);
  // Kept apart from the edited record: the editor can open the category sheet and stays mounted
  // beneath it, with what was typed.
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
  /**
   * The products as they were read, before any filter.
   */
  products: MerchantCatalogProduct[];
  onEdit: (product: MerchantCatalogProduct) => void;
  /** Another page is on view, which begins there. */
  onTurn: (top: number) => void;
};

/**
 * Narrows the products, cuts one page from the matches and lays it out as a grid. The filter bar
 * gets the filters as the user sets them, while the count and the cards follow the deferred ones,
 * so the two can differ for a moment.
 */
function Products({ products, onEdit, onTurn }: ProductsProps) {
  const { language } = useI18n();
  const copy = catalogueCopy[language];
  // A content width of 800 at a font scale of 1.25 is laid out as if it were 640 wide. A scale
  // below 1 counts as 1, so smaller type does not bring in more columns.
  const { fontScale } = useWindowDimensions();
  const { contentWidth } = useMerchantResponsive();
  const categories = useMerchantCategories();
  const [filters, setFilters] = useState(NO_FILTERS);
  // On a slow phone, the letters appear as they are typed, and the cards after them.
  const applied = useDeferredValue(filters);
  // The page the user asked for. The pager shows the `page` that `cataloguePage` returns, not this
  // number.
  const [asked, setAsked] = useState(1);
  // Kept in a ref, because the offset matters when a page is turned and a new layout need not
  // render the list again.
  const gridTop = useRef(0);
  const { switchOnOff, remove } = useProductActions();

  const names = categoryNames(categories.data ?? [], language);
  // Categories without a product are not offered as filters. This looks at all products and not at
  // the matches, otherwise choosing one category would take the others out of the bar.
  const used = [...names].filter(([id]) => products.some(({ categoryId }) => categoryId === id));
  const matches = matchingProducts(products, applied, names);
  // Larger type takes wider cards.
  const { columns, items, page, pageCount } = cataloguePage(matches, contentWidth / Math.max(1, fontScale), asked);

  // Scrolls to the top of the grid as last measured, so the new page is read from its first card
  // instead of from the pager at its end.
  function turn(next: number) {
    setAsked(next);
    onTurn(gridTop.current);
  }

  // New filters give new matches, so the page number of the old ones means nothing: from page 3, a
  // search with four results starts at page 1 again.
  function narrow(next: ProductFilters) {
    setFilters(next);
    setAsked(1);
  }

  // With three columns a cell is 33.3% wide. While a status filter is applied, a card's `place`
  // joins the product id and its index, so it changes when a card before it leaves the list: `p7
  // 3` becomes `p7 2`. Without a status filter it is undefined.
  return (
    <>
      <CatalogueFilters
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
              // `layout.y` counts from the parent view. It is reported again when the content
              // above pushes the grid down, so the ref follows.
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
            <ProductPager language={language} page={page} totalPages={pageCount} busy={false} onTurn={turn} />
          </View>
        </>
      )}
    </>
  );
}

/** What is done to a product in the list. Each by itself: one on a slow line holds up no other. */
function useProductActions() {
  const { language } = useI18n();
  const copy = catalogueCopy[language];
  // Each call has its own promise, so two commands that overlap report their own results.
  const { mutateAsync: send } = useProductCommand();
  const tellFailure = useFailureDialog();

  // Sends one command and reports how it ended. A refusal is caught here and shown in the dialog,
  // so callers need not handle it. `create` is excluded because it has no `seen` product, whose
  // name both messages use.
  async function carryOut(command: Exclude<ProductCommand, { kind: 'create' }>, done: string, failed: string) {
    try {
      await send(command);
      premiumToast(`${done}: ${inOwnDirection(command.seen.name)}`);
    } catch (error) {
      tellFailure(failed, error, { detail: command.seen.name });
    }
  }

  return {
    // Sends the whole input of the product as the user saw it, with `isActive` turned round. The
    // promise goes back to the card, unlike in `remove`, which returns while the question is still
    // open.
    switchOnOff(seen: MerchantCatalogProduct) {
      const input = { ...inputOf(seen), isActive: !seen.isActive };
      return carryOut({ kind: 'change', seen, input }, copy.statusUpdated, copy.statusUpdateError);
    },
    // Nothing is sent until the user confirms. The button does not wait for the command; its
    // result comes as a toast or a dialog.
    remove(seen: MerchantCatalogProduct) {
      const remove = () => void carryOut({ kind: 'delete', seen }, copy.productDeleted, copy.deleteError);
      premiumAlert(copy.deleteConfirmTitle, `${seen.name}\n${copy.deleteConfirmBody}`, [
        { text: copy.cancel, style: 'cancel' },
        { text: copy.deleteProduct, style: 'destructive', onPress: remove },
      ]);
    },
  };
}

const styles = StyleSheet.create({
  // Half a gap around every card makes a whole one between two.
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -4 },
  cell: { padding: 4 },
});
