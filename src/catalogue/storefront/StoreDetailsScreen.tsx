/*
 * Builds a store's page from the route parameters: the store, its product listing and its ratings
 * are read by the store id. Until the store has been read, a placeholder takes the whole screen,
 * so the code after that check can rely on store.data. An order id in the route turns on revision
 * mode, in which the basket's state no longer limits adding, and both the back and the cart
 * buttons lead to that order. The configurator holds the opened product and the busy flag, which
 * the grid, the header, the cart bar and the modal share.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AddressNotice } from '@/checkout/address/AddressNotice';
import { useAddressObstacle } from '@/checkout/address/addressObstacle';
import { useCustomerBackendCart } from '@/checkout/cart.queries';
import { useBottomInset } from '@/ui/bottomInset';
import { useI18n } from '@/ui/language/I18nProvider';
import { leaveScreen, openScreen } from '@/ui/openScreen';
import { pageWidths } from '@/ui/page/pageFrame';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadPlaceholder } from '@/ui/reads/ReadView';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { availabilityOf } from '../browse/storeCardTexts';
import { ProductConfiguratorModal } from '../configurator/ProductConfiguratorModal';
import { PublicRatingPreview } from '../ratings/PublicRatingPreview';
import { usePublicMerchantRatings } from '../reviews.queries';
import { useStoreDetails } from '../stores.queries';
import { CART_BAR_HEIGHT, CartBar } from './CartBar';
import { CategoryChips } from './CategoryChips';
import { LoadingProducts, NoProducts, ProductGrid, ProductsFailure } from './ProductGrid';
import { ProductPager } from './ProductPager';
import { StorefrontHeader } from './StorefrontHeader';
import { StorefrontNote } from './StorefrontNote';
import { StorefrontPlaceholder } from './StorefrontPlaceholder';
import { StoreInfoSheet } from './StoreInfoSheet';
import { cartBarLabel, firstParam, isGone, storefrontNotice } from './storefront';
import { revisionCopyFor, storefrontCopy } from './storefront.copy';
import { useConfigurator } from './useConfigurator';
import { useProductListing } from './useProductListing';

type Parameters = 'storeId' | 'promotionId' | 'revisionOrderId' | 'revisionExpectedUpdatedAt';

/**
 * One store with its products. They are added to the basket, or to the order from which the customer came to change it.
 */
export function StoreDetailsScreen() {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();
  // Joins CART_BAR_HEIGHT as bottom padding of the list, so that the end of the content can scroll
  // clear of the cart bar.
  const covered = useBottomInset();
  const text = storefrontCopy[language];
  const revisionText = revisionCopyFor(language);

  const parameters = useLocalSearchParams<Partial<Record<Parameters, string | string[]>>>();
  const storeId = firstParam(parameters.storeId);
  const orderId = firstParam(parameters.revisionOrderId);
  const expectedUpdatedAt = firstParam(parameters.revisionExpectedUpdatedAt);
  // Depends on the order id alone: with an order id but no expected time, revision mode is still
  // on and expectedUpdatedAt is an empty string.
  const revision = orderId ? { orderId, expectedUpdatedAt } : undefined;

  const store = useStoreDetails(storeId);
  const listing = useProductListing(storeId, firstParam(parameters.promotionId));
  const ratings = usePublicMerchantRatings(storeId);
  const cart = useCustomerBackendCart();
  const obstacle = useAddressObstacle(store.data && availabilityOf(store.data) === 'unavailable');
  // returnToRevision and refresh are declared further down. Function declarations are hoisted, so
  // they can be passed here; as const arrows they would throw when read this early.
  const configurator = useConfigurator({ storeId, revision, returnToRevision, refresh });

  const [isInfoOpen, setInfoOpen] = useState(false);
  const list = useRef<ScrollViewInstance>(null);
  // A ref, because the height is needed only at the moment of scrolling and a new measurement need
  // not render the screen again.
  const headerHeight = useRef(0);

  // Replaces the storefront in the history instead of stacking the order on top of it. Without a
  // revision orderId is empty, so openCart and goBack check for one first.
  function returnToRevision() {
    router.replace({ pathname: '/(customer)/order-revision/[orderId]', params: { orderId } });
  }

  function openCart() {
    if (revision) returnToRevision();
    else openScreen('/(customer)/cart');
  }

  // Repeats the store and the product reads, but the cart only if its last read failed. Only the
  // listing's promise is returned, so a caller that waits for it waits for the products and not
  // for the store or the cart.
  function refresh() {
    // On a slow line, whoever presses again waits for the answers that are on their way.
    const patiently = { cancelRefetch: false };
    void store.refetch(patiently);
    if (cart.isError) void cart.refetch(patiently);
    return listing.answer.refetch(patiently);
  }

  function turnTo(page: number) {
    listing.turnTo(page);
    // Stops 100 points before the end of the header, so its lower part stays in view above the new
    // page: a header of 340 scrolls to 240. One lower than 100, or not measured yet, gives 0,
    // because Math.max keeps the target from going negative.
    list.current?.scrollTo({ y: Math.max(0, headerHeight.current - 100), animated: true });
  }

  const goBack = revision ? returnToRevision : () => leaveScreen('/(customer)');

  // Must stay below the hooks: React needs the same hooks in the same order on each render, and
  // this return comes and goes with the read. A route without a store id is shown as gone rather
  // than as loading.
  if (!store.data || isGone(store.error)) {
    return <StorefrontPlaceholder read={store} isGone={!storeId || isGone(store.error)} onBack={goBack} />;
  }

  const { data: page, isError } = listing.answer;
  const { isOpen, canOrder, name } = store.data;
  const notice = storefrontNotice(store.data, language);
  // Earlier data can still be on screen after a failed refresh, and then the notice warns that
  // they are old. A listing that failed with no page to show is left out, because products()
  // reports that failure itself.
  const isOutdated = store.isError || (isError && page !== undefined);
  // Once the cart has been read, its supported flag decides, even if a later refresh fails; the
  // error counts only while there is no cart at all. A cart that is still loading does not block
  // adding.
  const isCartUnavailable = !revision && (cart.data ? !cart.data.supported : cart.isError);
  // An undefined canOrder counts as allowed, the same reading as in storefrontNotice. So when
  // canAdd is false and notice is undefined, the cart is the remaining cause, and the modal falls
  // back to cartUnavailable. Example: an open store with canOrder undefined and an unsupported
  // cart gives canAdd false and no notice.
  const canAdd = isOpen && canOrder !== false && !isCartUnavailable;
  const { busy, product: opened } = configurator;
  // The latest version of the open product, which may have sold out while the sheet was open.
  const offered = page?.items.find(({ id }) => id === opened?.id) ?? opened;

  // The order of the checks matters. A closed store shows no products even if a page has been
  // read. A missing page and a page with no items then both go to ReadPlaceholder, which is given
  // the read along with a failure, a loading and an empty view.
  function products() {
    if (!isOpen) return <NoProducts />;
    if (!page?.items.length) {
      return (
        <ReadPlaceholder
          read={listing.answer}
          failure={{ title: text.productsFailed, Notice: ProductsFailure }}
          loading={<LoadingProducts />}
          empty={<NoProducts />}
        />
      );
    }
    return (
      <ProductGrid
        language={language}
        columns={listing.columns}
        products={page.items}
        canAdd={canAdd}
        busy={busy}
        actionLabel={revision ? revisionText.add : text.addToCart}
        onOpen={configurator.open}
      />
    );
  }

  return (
    <View style={[styles.screen, { paddingTop: insets.top, backgroundColor: theme.background }]}>
      <SteadyScroll ref={list} contentContainerStyle={[styles.list, { paddingBottom: covered + CART_BAR_HEIGHT }]}>
        <View
          style={styles.head}
          onLayout={({ nativeEvent }) => {
            // Runs again when the header changes height, for example when a notice or the category
            // chips appear, so turnTo scrolls by the current layout.
            headerHeight.current = nativeEvent.layout.height;
          }}
        >
          <StorefrontHeader
            language={language}
            storeName={name}
            promotionTitle={listing.promotionTitle}
            onWholeMenu={() => openScreen({ pathname: '/(customer)/store/[storeId]', params: { storeId } })}
            isRevision={revision !== undefined}
            locked={busy}
            onBack={goBack}
            onInfo={() => setInfoOpen(true)}
            onRefresh={refresh}
            onCart={openCart}
          />
          {isOutdated && (
            <View style={styles.inset}>
              <FailureNotice title={text.notRefreshed} retry={t('common.retry')} onRetry={refresh} />
            </View>
          )}
          {obstacle ? (
            <View style={styles.inset}>
              <AddressNotice obstacle={obstacle} />
            </View>
          ) : (
            notice && <StorefrontNote text={notice} />
          )}
          {listing.categories.length > 0 && (
            <CategoryChips
              language={language}
              categories={listing.categories}
              selected={listing.categoryId}
              onSelect={listing.chooseCategory}
            />
          )}
        </View>
        {products()}
        {isOpen && page && page.totalPages > 1 && (
          <ProductPager language={language} page={page.page} totalPages={page.totalPages} onTurn={turnTo} />
        )}
        <View style={styles.inset}>
          <PublicRatingPreview
            language={language}
            theme={theme}
            data={ratings.data}
            loading={ratings.isLoading}
            onPress={() => openScreen({ pathname: '/(customer)/store/[storeId]/reviews', params: { storeId } })}
          />
        </View>
      </SteadyScroll>
      <CartBar
        label={revision ? revisionText.back : cartBarLabel(cart.data, isCartUnavailable, language)}
        disabled={busy}
        onPress={openCart}
      />
      <StoreInfoSheet store={store.data} language={language} visible={isInfoOpen} onClose={() => setInfoOpen(false)} />
      <ProductConfiguratorModal
        visible={opened !== null}
        product={offered}
        obstacle={canAdd ? undefined : (notice ?? text.cartUnavailable)}
        language={language}
        busy={busy}
        colors={{
          background: theme.background,
          card: theme.card,
          border: theme.border,
          text: theme.text,
          muted: theme.textSecondary,
          primary: commerceBrand.primary,
        }}
        onCancel={configurator.close}
        onConfirm={configurator.confirm}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  list: { width: '100%', maxWidth: pageWidths.wide, alignSelf: 'center', gap: 12 },
  head: { gap: 12 },
  inset: { paddingHorizontal: 14 },
});
