/*
 * Shows an offer in detail in a sheet: the cash, the number of stores, a choice of stores for a
 * grouped offer, the route and the destination. Whether it is open and which part is chosen are
 * held by the `offer` object of the card, so closing the sheet goes back through `setIsOpen`. Cash
 * and store count follow the chosen part, whereas route and address are those of the whole order.
 * The answer buttons arrive ready made as `footer`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MissionStop } from '@/business/drivers/mission';
import type { Order } from '@/business/orders/order';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPortalLabel } from '../driver.copy';
import { CashDue } from './CashDue';
import { missionCardCopy, scopeCount } from './missionCard.copy';
import { missionCardModel, partOfMission, stopsOnView } from './missionModel';
import { ScopeChoice } from './ScopeChoice';
import type { useMissionOffer } from './useMissionOffer';

type OfferSheetProps = {
  order: Order;
  /**
   * The object of the card's own `useMissionOffer` call. The type is imported as a type only, so
   * this module does not load the hook at runtime.
   */
  offer: ReturnType<typeof useMissionOffer>;
  /** The buttons that answer the offer, as on its card, and the reason when they are disabled. */
  footer: ReactNode;
};

/** Details of an offer, with the route and the cash to collect. */
export function OfferSheet({ order, offer, footer }: OfferSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  // Read from the whole order, as the destination does not depend on which stores are chosen.
  const { address } = missionCardModel(order, language);
  // The choice is either `'all'` or one part of the mission. For an offer of two stores, choosing
  // the second narrows the cash and the count to that store, while both stops remain in the route
  // below.
  const scope = offer.scope === 'all' ? order : partOfMission(order, offer.scope);
  // A count of 0 is not shown. The text then uses the number of orders in the offer, or 1 when the
  // order has no offer: a count of 0 with three order ids reads as three stores.
  const { count } = missionCardModel(scope, language);
  const strong = { color: theme.text };
  const quiet = [styles.body, { color: theme.textSecondary }];

  return (
    <Sheet visible={offer.isOpen} title={copy.overview} onClose={() => offer.setIsOpen(false)} footer={footer}>
      <CashDue order={scope} caption={copy.scopeCash} />
      <Text style={quiet}>{scopeCount[language](count || (order.offer?.orderIds.length ?? 1))}</Text>
      {offer.isGrouped && <ScopeChoice order={order} offer={offer} />}
      <Text role="heading" style={[styles.heading, strong]}>
        {copy.route}
      </Text>
      {stopsOnView(order).map((stop, index) => (
        <Stop key={stop.id} stop={stop} number={index + 1} />
      ))}
      <View>
        <Text role="heading" style={[styles.heading, strong]}>
          {driverPortalLabel(language, 'deliveryDestination')}
        </Text>
        <Text style={[styles.body, strong]}>{address}</Text>
      </View>
    </Sheet>
  );
}

/**
 * One stop of the route. The number is its place in the list, counted from 1 by the caller, and is
 * written in the digits of the language. Its font scaling is limited to 1.3, because the circle
 * around it has a fixed size.
 */
function Stop({ stop, number }: { stop: MissionStop; number: number }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.stop}>
      <View style={styles.number}>
        <Text maxFontSizeMultiplier={1.3} style={styles.digit}>
          {formatCount(number, language)}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text style={[styles.name, { color: theme.text }]}>{stop.name}</Text>
        <Text style={[styles.body, { color: theme.textSecondary }]}>{stop.address}</Text>
      </View>
    </View>
  );
}

/**
 * The number circle can keep its colors here, since they are base colors. The other texts get
 * theirs from the theme when they are rendered.
 */
const styles = StyleSheet.create({
  heading: { ...font.bold, fontSize: 18, lineHeight: 28 },
  body: { ...font.medium, fontSize: 16, lineHeight: 26 },
  name: { ...font.semibold, fontSize: 17, lineHeight: 27 },
  stop: { flexDirection: 'row', gap: 12 },
  number: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    backgroundColor: baseColors.info,
  },
  digit: { ...font.bold, color: baseColors.white, fontSize: 16, lineHeight: 24 },
  texts: { flex: 1 },
});
