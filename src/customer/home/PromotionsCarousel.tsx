/*
 * Shows the offers that hold now as a moving rail with dots, between the heading of the section
 * and a link to all offers. The feed is filtered against the server clock, and the result decides
 * between the empty notice and the rail. The rail appears only after its code has loaded and the
 * section has been measured, and a loading card covers the wait for the code. The checks of the
 * clock and the drift both stop while the screen is out of focus or the app is in the background.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CustomerDeals, CustomerPromotion } from '@/catalogue/marketplace';
import { serverNow } from '@/core/serverClock';
import { useIsForeground } from '@/platform/useIsForeground';
import { whenIdle } from '@/platform/whenIdle';
import { useReduceMotion } from '@/ui/dialogs/useReduceMotion';
import { copyByLanguage } from '@/ui/language/copyTable';
import { openScreen } from '@/ui/openScreen';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { activeCustomerOffers } from '../offers/offerModel';
import { customerOffersCopy } from '../offers/offers.copy';
import { HomeFailure, HomeNotice } from './HomeNotice';
import { HomeSection } from './HomeSection';
import { HomeSectionAction } from './HomeSectionAction';
import { useHomeLook } from './homeLook';
import { PromotionCard } from './PromotionCard';
import type { PromotionRailHandle } from './PromotionRail';
import { CARD_GAP } from './railMotion';

/**
 * A type query is erased when compiled, so naming the component here does not load its module.
 */
type Rail = typeof import('./PromotionRail').ContinuousPromotionRail;
/**
 * Kept outside React, so that a carousel mounted again later has the rail in its first render,
 * without the loading card.
 */
let knownRail: Rail | undefined;

/**
 * The component that moves the offers needs a large package, so it is loaded once the home is idle. `lazy` is not used:
 * on a busy phone it shows the loaded component seconds late.
 */
function useRail(): Rail | undefined {
  // The component is itself a function, and React calls a function given to `useState` or to a
  // setter. It is therefore wrapped in another one, here and in `setLoaded` below; passed bare,
  // the rail would be run outside of rendering.
  const [loaded, setLoaded] = useState(() => knownRail);
  useEffect(() => {
    if (loaded) return;
    void whenIdle()
      .then(() => import('./PromotionRail'))
      .then(({ ContinuousPromotionRail }) => {
        knownRail = ContinuousPromotionRail;
        setLoaded(() => knownRail);
      });
  }, [loaded]);
  return loaded;
}

const MAX_OFFERS = 12;
const MAX_CARD_WIDTH = 360;
/** Width left beside a card, so that the next one shows its edge. */
const BESIDE_CARD = 48;

const copy = copyByLanguage({
  all: { ar: 'كل العروض', en: 'All offers' },
  loading: { ar: 'جارٍ تحميل العروض', en: 'Loading offers' },
  offer: { ar: 'العرض', en: 'Offer' },
});

export function HomePromotionsCarousel({ read }: { read: Read<CustomerDeals> }) {
  const { language } = useHomeLook();
  // The array calls both hooks every time. Joined with `&&`, the second would be skipped whenever
  // the first is false, which breaks React's rule on the order of hooks.
  const isWatched = [useIsFocused(), useIsForeground()].every(Boolean);
  const offers = useActiveOffers(read.data, isWatched);
  // Zero until the first layout, and `Offers` is not mounted before then. The layout reports the
  // width inside the margins of the section, so both margins are added to get the full width that
  // the rail covers.
  const [width, setWidth] = useState(0);
  const Rail = useRail();

  const text = customerOffersCopy(language);
  // The rail works out its offsets from the number of cards and their width, so a change in either
  // must mount a new one. The key looks like "390|offer-0|offer-1": an ended offer, another order
  // or a turned screen changes it, while a refresh that brings the same ids leaves the rail where
  // it is.
  const railKey = [width, ...offers.map(({ id }) => id)].join('|');

  // Emptiness is judged by the filtered offers and not by the feed, so a feed whose offers have
  // all ended shows the empty notice.
  return (
    <HomeSection
      title={text.title}
      action={<HomeSectionAction label={copy[language].all} onPress={() => openScreen('/(customer)/offers')} />}
    >
      <View style={styles.body} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width + 2 * spacing.xl)}>
        <ReadView
          read={read}
          failure={{ title: text.errorTitle, retry: text.retry, Notice: HomeFailure }}
          loading={<LoadingCard label={copy[language].loading} />}
          empty={<HomeNotice icon="pricetags-outline" title={text.emptyTitle} body={text.emptyBody} />}
          isEmpty={() => offers.length === 0}
        >
          {() =>
            Rail ? (
              <View style={styles.edgeToEdge}>
                {width > 0 && <Offers key={railKey} Rail={Rail} offers={offers} width={width} isWatched={isWatched} />}
              </View>
            ) : (
              <LoadingCard label={copy[language].loading} />
            )
          }
        </ReadView>
      </View>
    </HomeSection>
  );
}

/** The offers that can be used now. Checks every second, and renders only when an offer has begun or ended. */
function useActiveOffers(deals: CustomerDeals | undefined, isWatched: boolean): CustomerPromotion[] {
  // `now` is the moment for which the offers were last worked out, not a running clock. It may lag
  // behind as long as the same offers hold.
  const [now, setNow] = useState(serverNow);

  useEffect(() => {
    if (!isWatched) return;
    const idsAt = (time: number) =>
      activeCustomerOffers(deals, time)
        .map(({ id }) => id)
        .join('|');
    // Returning `last` unchanged lets React skip the render. If an offer ends at second 5, the
    // checks up to then find equal ids and keep the old time; the first check after it finds one
    // id fewer and stores the new time.
    const look = () => setNow((last) => (idsAt(last) === idsAt(serverNow()) ? last : serverNow()));
    // Checks at once, because offers may have begun or ended while the timer was stopped, or new
    // deals may have arrived.
    look();
    const timer = setInterval(look, 1000);
    return () => clearInterval(timer);
  }, [deals, isWatched]);

  // The cut comes after the filter, so ended offers take no places: with thirteen active offers,
  // the last moves into view as soon as one of the others ends.
  return activeCustomerOffers(deals, now).slice(0, MAX_OFFERS);
}

type OffersProps = { Rail: Rail; offers: CustomerPromotion[]; width: number; isWatched: boolean };

/** The rail with its dots. Other offers get a new one, which begins at their first. */
function Offers({ Rail, offers, width, isWatched }: OffersProps) {
  const { language } = useHomeLook();
  const reduceMotion = useReduceMotion(true);
  // A dot moves the rail through this handle and does not set `current` itself. The rail jumps,
  // reports its new index through `onIndex`, and only then is the dot marked, so the dots follow
  // the rail for presses, swipes and drift alike.
  const rail = useRef<PromotionRailHandle>(null);
  const [current, setCurrent] = useState(0);
  // A width of 390 gives a card of 342, which leaves 48 for the edge of the next one. A width of
  // 430 would give 382 and is held at 360. The lower bound keeps very narrow layouts from a
  // negative width.
  const cardWidth = Math.min(Math.max(width - BESIDE_CARD, 0), MAX_CARD_WIDTH);
  // A single offer has nothing to scroll to: the rail is then just as wide as its card, and the
  // dots are left out.
  const isOnlyOne = offers.length === 1;

  return (
    <View style={isOnlyOne && styles.onlyOne}>
      <Rail
        ref={rail}
        count={offers.length}
        stride={cardWidth + CARD_GAP}
        width={isOnlyOne ? cardWidth : width}
        rtl={language === 'ar'}
        running={isWatched && !reduceMotion}
        onIndex={setCurrent}
        renderCard={(index) => {
          // An index without an offer draws an empty slot instead of failing.
          const offer = offers[index];
          return offer && <PromotionCard offer={offer} language={language} width={cardWidth} />;
        }}
      />
      {!isOnlyOne && (
        <View style={styles.dots}>
          {offers.map(({ id }, index) => (
            <Dot
              key={id}
              label={`${copy[language].offer} ${index + 1}`}
              isCurrent={index === current}
              onPress={() => rail.current?.select(index)}
            />
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * The pressable is 32 wide while the mark inside is 6, or 22 for the current offer, so small dots
 * remain easy to hit and their spacing stays the same when the mark moves on.
 */
function Dot({ label, isCurrent, onPress }: { label: string; isCurrent: boolean; onPress: () => void }) {
  const { theme } = useHomeLook();
  return (
    <ActionPressable label={label} aria-selected={isCurrent} onPress={onPress} style={styles.dotTarget}>
      <View
        style={[styles.dot, isCurrent && styles.currentDot, { backgroundColor: isCurrent ? theme.tint : theme.border }]}
      />
    </ActionPressable>
  );
}

/**
 * Serves both waits, for the offers and for the code of the rail, so passing from one to the other
 * changes nothing on the screen. The bars carry no text, so the label tells screen readers what is
 * loading.
 */
function LoadingCard({ label }: { label: string }) {
  const { theme } = useHomeLook();
  return (
    <View
      role="status"
      aria-label={label}
      style={[styles.loading, { backgroundColor: theme.card, borderColor: theme.border }]}
    >
      <Skeleton width="40%" height={18} />
      <Skeleton width="75%" height={26} />
      <Skeleton width="55%" height={14} />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: spacing.md },
  // Stretches the rail over the margins of the section to the edges of the screen.
  edgeToEdge: { marginHorizontal: -spacing.xl },
  // A single card is aligned with the other sections.
  onlyOne: { alignItems: 'flex-start', paddingHorizontal: spacing.xl },
  dots: { flexDirection: 'row', justifyContent: 'center' },
  // Twelve dots are wider than a small phone, so they wrap.
  dotTarget: { width: 32, minWidth: 0, flexShrink: 1, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 6, height: 6, borderRadius: 3 },
  currentDot: { width: 22 },
  // The height of an offer with its dots, so that the page does not move when the offers arrive.
  loading: {
    minHeight: 373,
    justifyContent: 'flex-end',
    gap: spacing.sm,
    padding: spacing.xl,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
});
