import type { FlashListRef } from '@shopify/flash-list';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { CustomerPromotion } from '@/catalogue/marketplace';
import { NothingDelivered } from '@/checkout/address/AddressNotice';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { CommerceFilterChip } from '@/ui/widgets/CommerceFilterChip';
import { useCustomerDeals } from '../home.queries';
import { LoadingOffers, OfferCard } from './OfferCard';
import { OffersHeading } from './OffersHeading';
import { OffersPager } from './OffersPager';
import { activeCustomerOffers } from './offerModel';
import { customerOffersCopy } from './offers.copy';
import { filterOffers, hasBothKinds, type OfferFilter, paginateOffers } from './offersPage';
import { offersScreenCopy } from './offersScreen.copy';

const filters: OfferFilter[] = ['all', 'discounts', 'delivery'];

export function CustomerOffersScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = customerOffersCopy(language);

  const deals = useCustomerDeals({ serviceableOnly: true });
  // Offers begin and end while the screen is open, without a new answer of the server.
  const now = useClock(serverNow, 30_000);

  const list = useRef<FlashListRef<CustomerPromotion>>(null);
  const [chosenFilter, setChosenFilter] = useState<OfferFilter>('all');
  const [chosenPage, setChosenPage] = useState(1);

  const offers = activeCustomerOffers(deals.data, now);
  const canFilter = hasBothKinds(offers);
  const filter = canFilter ? chosenFilter : 'all';
  const { page, pageCount, items } = paginateOffers(filterOffers(offers, filter), chosenPage);
  // When the list becomes shorter, the customer stays on the page that is shown then, even if the list grows again.
  if (deals.data && page !== chosenPage) setChosenPage(page);

  function choose(next: OfferFilter) {
    setChosenFilter(next);
    setChosenPage(1);
    // Without animation, which would stop halfway if there are fewer offers.
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }

  return (
    <ListPage
      ref={list}
      heading={<OffersHeading onRefresh={() => deals.refetch()} />}
      read={deals}
      failure={{ title: copy.errorTitle, body: copy.errorBody, retry: copy.retry }}
      loading={<LoadingOffers label={offersScreenCopy(language).loading} />}
      empty={
        <NothingDelivered
          icon="pricetag-outline"
          title={copy.emptyTitle}
          body={copy.emptyBody}
          action={{ label: copy.browse, onPress: () => openScreen('/(customer)/explore') }}
        />
      }
      head={
        <>
          {canFilter && (
            <SteadyScroll
              horizontal
              showsHorizontalScrollIndicator={false}
              style={styles.rail}
              contentContainerStyle={styles.chips}
            >
              {filters.map((kind) => (
                <CommerceFilterChip
                  key={kind}
                  label={copy[kind]}
                  selected={kind === filter}
                  onPress={() => choose(kind)}
                />
              ))}
            </SteadyScroll>
          )}
          {offers.length > 0 && (
            <Text role="heading" style={[styles.section, { color: theme.text }]}>
              {copy.available}
            </Text>
          )}
        </>
      }
      rows={items}
      keyOf={({ id }) => id}
      renderRow={(offer) => <OfferCard offer={offer} />}
      gap={spacing.lg}
      foot={pageCount > 1 && <OffersPager page={page} pageCount={pageCount} onTurn={setChosenPage} />}
    />
  );
}

const styles = StyleSheet.create({
  rail: { flexGrow: 0, marginHorizontal: -spacing.lg },
  chips: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingVertical: spacing.xs },
  section: { ...font.bold, fontSize: 19, lineHeight: 30 },
});
