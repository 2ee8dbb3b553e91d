/*
 * Renders the common upper part of a mission card: reference and status, customer, address, pickup
 * progress and the cash to collect. The caller supplies the status text, while the other details
 * are derived from the order by `missionCardModel`. That one model fills the lines here and is
 * handed on to `MissionProgress`, whereas `CashDue` gets the order itself. The parts come in a
 * fragment, so the surrounding card sets the space between them.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPortalLabel } from '../driver.copy';
import { CashDue } from './CashDue';
import { MissionProgress } from './MissionProgress';
import { missionCardCopy } from './missionCard.copy';
import { isHandedOver, missionCardModel } from './missionModel';

/** What a driver needs to know first about a delivery: customer, address, progress and the cash to collect. */
export function MissionSummary({ order, status }: { order: Order; status: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  // Texts that may be missing have a fallback below. Reference and address are tested for being
  // falsy, so an empty string is replaced too; the customer name is replaced just when it is null
  // or undefined.
  const mission = missionCardModel(order, language);
  // After the handover there is no next stop, and no cash left to collect.
  const isOver = isHandedOver(order);
  // A style list that already holds the theme color, used for the captions above customer and
  // address.
  const quiet = [styles.caption, { color: theme.textSecondary }];
  // Just the color, because it is combined with a different font style for the reference, the name
  // and the address.
  const strong = { color: theme.text };

  return (
    <>
      <View style={styles.head}>
        <Text role="heading" style={[styles.reference, strong]}>
          {mission.reference ? localeValue(mission.reference, language) : copy.toCustomer}
        </Text>
        <View style={[styles.chip, { backgroundColor: `${baseColors.info}1F` }]}>
          <Text style={[styles.status, { color: theme.text }]}>{status}</Text>
        </View>
      </View>
      <Line icon="person">
        <Text style={quiet}>{copy.customer}</Text>
        <Text style={[styles.name, strong]}>{mission.customer ?? copy.unnamedCustomer}</Text>
      </Line>
      <Line icon="location">
        <Text style={quiet}>{copy.address}</Text>
        <Text style={[styles.address, strong]}>
          {mission.address || driverPortalLabel(language, 'addressUnavailable')}
        </Text>
      </Line>
      {mission.progressKnown && !isOver && <MissionProgress mission={mission} />}
      {!isOver && <CashDue order={order} unknown={copy.paymentInside} />}
    </>
  );
}

/**
 * A row with an icon on the left and any texts on the right. It reads the theme itself, so callers
 * pass no colors except those of their own texts.
 */
function Line({ icon, children }: { icon: IconName; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={styles.line}>
      <View style={[styles.mark, { backgroundColor: theme.surfaceSecondary }]}>
        <Ionicons name={icon} size={20} color={baseColors.info} />
      </View>
      <View style={styles.texts}>{children}</View>
    </View>
  );
}

/**
 * `head` may wrap, so a long status chip moves below the reference instead of squeezing it. The
 * chip gets its background where it is rendered: the info color with `1F` appended as alpha, which
 * is 31 of 255 or about 12 percent. That needs a base color written with six hex digits. `texts`
 * has `flex: 1`, so that long addresses break within the row beside the icon.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  reference: { ...font.bold, flexShrink: 1, fontSize: 18, lineHeight: 28 },
  chip: { paddingHorizontal: 12, paddingVertical: 4, borderRadius: 14 },
  status: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  mark: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  texts: { flex: 1 },
  caption: { ...font.medium, fontSize: 14, lineHeight: 22 },
  name: { ...font.bold, fontSize: 18, lineHeight: 28 },
  address: { ...font.semibold, fontSize: 17, lineHeight: 27 },
});
