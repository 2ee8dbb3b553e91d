import Ionicons from '@expo/vector-icons/Ionicons';
import { useIsFocused } from 'expo-router';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { CustomerDeals, CustomerPromotion } from '@/catalogue/marketplace';
import { serverNow } from '@/core/serverClock';
import { useIsForeground } from '@/platform/useIsForeground';
import { useReduceMotion } from '@/ui/dialogs/useReduceMotion';
import { copyByLanguage } from '@/ui/language/copyTable';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { activeCustomerOffers } from '../offers/offerModel';
import { customerOffersCopy } from '../offers/offers.copy';
import { HomeSection } from './HomeSection';
import { HomeSectionAction } from './HomeSectionAction';
import { useHomeLook } from './homeLook';
import { PromotionCard } from './PromotionCard';
import { CARD_GAP, ContinuousPromotionRail, type PromotionRailHandle } from './PromotionRail';

const MOST_OFFERS = 12;
const WIDEST_CARD = 360;
/** Beside a card, so that the next one shows its edge. */
const BESIDE_CARD = 48;

const copy = copyByLanguage({
  all: { ar: 'كل العروض', en: 'All offers' },
  loading: { ar: 'جارٍ تحميل العروض', en: 'Loading offers' },
  offer: { ar: 'العرض', en: 'Offer' },
});

type HomePromotionsCarouselProps = {
  data: CustomerDeals | undefined;
  /** The first answer is still to come. */
  loading: boolean;
  failed: boolean;
  retry: () => unknown;
};

export function HomePromotionsCarousel({ data, loading, failed, retry }: HomePromotionsCarouselProps) {
  const { language } = useHomeLook();
  const isWatched = [useIsFocused(), useIsForeground()].every(Boolean);
  const offers = useActiveOffers(data, isWatched);
  const [width, setWidth] = useState(0);

  const text = customerOffersCopy(language);
  const railKey = [width, ...offers.map(({ id }) => id)].join('|');

  function body(): ReactNode {
    if (loading && !data) return <LoadingCard label={copy[language].loading} />;
    if (failed && !data) return <FailedCard title={text.errorTitle} action={text.retry} onPress={retry} />;
    if (offers.length === 0) return <EmptyCard title={text.emptyTitle} body={text.emptyBody} />;
    return width > 0 && <Offers key={railKey} offers={offers} width={width} isWatched={isWatched} />;
  }

  return (
    <HomeSection
      title={text.title}
      action={<HomeSectionAction label={copy[language].all} onPress={() => openScreen('/(customer)/offers')} />}
    >
      <View style={styles.edgeToEdge} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        {body()}
      </View>
    </HomeSection>
  );
}

/** Looks every second whether an offer has begun or ended, and changes nothing when none has. */
function useActiveOffers(deals: CustomerDeals | undefined, isWatched: boolean): CustomerPromotion[] {
  const [now, setNow] = useState(serverNow);

  useEffect(() => {
    if (!isWatched) return;
    const idsAt = (time: number) =>
      activeCustomerOffers(deals, time)
        .map(({ id }) => id)
        .join('|');
    const look = () => setNow((last) => (idsAt(last) === idsAt(serverNow()) ? last : serverNow()));
    look();
    const timer = setInterval(look, 1000);
    return () => clearInterval(timer);
  }, [deals, isWatched]);

  return activeCustomerOffers(deals, now).slice(0, MOST_OFFERS);
}

type OffersProps = { offers: CustomerPromotion[]; width: number; isWatched: boolean };

/** The rail with its dots. It is made anew for other offers, and begins at the first of them. */
function Offers({ offers, width, isWatched }: OffersProps) {
  const { language } = useHomeLook();
  const reduceMotion = useReduceMotion(true);
  const rail = useRef<PromotionRailHandle>(null);
  const [current, setCurrent] = useState(0);
  const cardWidth = Math.min(Math.max(width - BESIDE_CARD, 0), WIDEST_CARD);
  const isOnlyOne = offers.length === 1;

  return (
    <View style={isOnlyOne && styles.onlyOne}>
      <ContinuousPromotionRail
        ref={rail}
        count={offers.length}
        stride={cardWidth + CARD_GAP}
        width={isOnlyOne ? cardWidth : width}
        rtl={language === 'ar'}
        running={isWatched && !reduceMotion}
        onIndex={setCurrent}
        renderCard={(index) => {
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

function LoadingCard({ label }: { label: string }) {
  const { theme } = useHomeLook();
  return (
    <View
      role="status"
      aria-label={label}
      style={[styles.card, styles.loading, { backgroundColor: theme.card, borderColor: theme.border }]}
    >
      <Skeleton width="40%" height={18} />
      <Skeleton width="75%" height={26} />
      <Skeleton width="55%" height={14} />
    </View>
  );
}

function FailedCard({ title, action, onPress }: { title: string; action: string; onPress: () => unknown }) {
  const { theme } = useHomeLook();
  return (
    <ActionPressable
      label={`${title}. ${action}`}
      onPress={onPress}
      style={[styles.card, { backgroundColor: theme.card, borderColor: theme.border }]}
      pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
      blockedStyle={styles.trying}
    >
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      <Text style={[styles.retry, { color: theme.tint }]}>{action}</Text>
    </ActionPressable>
  );
}

function EmptyCard({ title, body }: { title: string; body: string }) {
  const { theme } = useHomeLook();
  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.border }]}>
      <Ionicons name="pricetags-outline" size={30} color={theme.tint} />
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      <Text style={[styles.text, { color: theme.textSecondary }]}>{body}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  // Past the margin of the section.
  edgeToEdge: { marginHorizontal: -spacing.xl },
  // A single card stands where the other sections begin.
  onlyOne: { alignItems: 'flex-start', paddingHorizontal: spacing.xl },
  dots: { flexDirection: 'row', justifyContent: 'center' },
  // Twelve of them are wider than a small phone.
  dotTarget: { width: 32, minWidth: 0, flexShrink: 1, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 6, height: 6, borderRadius: 3 },
  currentDot: { width: 22 },
  card: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    marginHorizontal: spacing.xl,
    padding: spacing.xl,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
  trying: { opacity: 0.6 },
  loading: { minHeight: 260, alignItems: 'flex-start', justifyContent: 'flex-end' },
  title: { ...font.semibold, fontSize: 16, lineHeight: 26, textAlign: 'center' },
  text: { ...font.regular, fontSize: 13, lineHeight: 21, textAlign: 'center' },
  retry: { ...font.bold, fontSize: 14, lineHeight: 22 },
});
