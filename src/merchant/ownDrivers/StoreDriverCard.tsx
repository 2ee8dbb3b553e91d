/*
 * Draws one driver as a pressable card with identity, phone number, way of paying and figures.
 * DriverIdentity and DriverFigures are exported as well, so they can be shown outside the card.
 * The mode comes from the caller, which has to settle beforehand whether the driver's own
 * agreement or the store's terms apply. DriverFigures uses it to choose between a note that the
 * store pays and the earnings, which Earnings gets from directEarningsOf.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import { directEarningsOf, type SettlementMode, type StoreDriver } from '@/network/ownDrivers/storeDriver';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { isolated, localeChevron } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { initialsOf } from '@/ui/widgets/UserAvatar';
import { ownDriverCardCopy } from './ownDrivers.copy';

/**
 * The mode is the one in force for this driver. It can differ from the field stored with the
 * driver, which may be absent.
 */
type DriverProps = { driver: StoreDriver; mode: SettlementMode };

/** One of the store's own drivers in the list. */
export function StoreDriverCard({ driver, mode, onPress }: DriverProps & { onPress: () => unknown }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ownDriverCardCopy[language];
  const link = [styles.link, { color: theme.tint }];
  // For a screen reader the card is one control named after the driver, for example 'Omar Jaber ·
  // View driver details'. The phone number is isolated as left to right, so Arabic text around it
  // does not reorder it.
  return (
    <ActionPressable label={`${driver.name} · ${copy.viewDetails}`} onPress={onPress} pressedStyle={styles.pressed}>
      <Card>
        <DriverIdentity driver={driver} />
        <View style={styles.line}>
          <Ionicons name="call-outline" size={17} color={theme.textSecondary} />
          <Text style={[styles.small, { color: theme.textSecondary }]}>{isolated(driver.phone, 'ltr')}</Text>
        </View>
        <Text style={link}>{settlementTitle(mode, language)}</Text>
        <DriverFigures driver={driver} mode={mode} />
        <View style={styles.line}>
          <Text style={[link, styles.wide]}>{copy.viewProfile}</Text>
          <Ionicons name={localeChevron(language)} size={18} color={theme.tint} />
        </View>
      </Card>
    </ActionPressable>
  );
}

/**
 * Only DIRECT_TO_DRIVER is tested, so another mode reads as managed by the store.
 */
export function settlementTitle(mode: SettlementMode, language: 'ar' | 'en'): string {
  const { direct, managed } = ownDriverCopy[language];
  return mode === 'DIRECT_TO_DRIVER' ? direct : managed;
}

/**
 * A status that is not listed gets the pause icon. That goes for ONBOARDING as well as for
 * REVOKED.
 */
const statusIcons = new Map<string, IconName>([
  ['ACTIVE', 'checkmark-circle-outline'],
  ['INVITED', 'time-outline'],
]);

/** Name of a driver, and whether the invitation has been accepted. */
export function DriverIdentity({ driver }: { driver: StoreDriver }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { active, pending, revoked } = ownDriverCopy[language];
  // Built inside the component because the labels depend on the language. A status without an
  // entry falls back to the revoked label, so a new status needs a line here to be told apart.
  const labels = new Map([
    ['ACTIVE', active],
    ['INVITED', pending],
    ['ONBOARDING', ownDriverCardCopy[language].onboarding],
  ]);
  return (
    <View style={styles.identity}>
      <View style={[styles.avatar, { backgroundColor: theme.surfaceSecondary }]}>
        <Text allowFontScaling={false} style={[styles.initials, { color: theme.tint }]}>
          {initialsOf(driver)}
        </Text>
      </View>
      <View style={styles.wide}>
        <Text style={[styles.name, { color: theme.text }]}>{driver.name}</Text>
        <View style={styles.line}>
          <Ionicons
            name={statusIcons.get(driver.status) ?? 'pause-circle-outline'}
            size={17}
            color={theme.textSecondary}
          />
          <Text style={[styles.small, { color: theme.textSecondary }]}>{labels.get(driver.status) ?? revoked}</Text>
        </View>
      </View>
    </View>
  );
}

/** Number of deliveries for the store, and what the driver has earned with them through the platform. */
export function DriverFigures({ driver, mode }: DriverProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ownDriverCardCopy[language];
  // Undefined when the statistics or the count are absent. That is shown as a dash, whereas a real
  // 0 goes through formatCount and is shown as a number.
  const completed = driver.statistics?.completedDeliveries;
  const label = [styles.small, { color: theme.textSecondary }];
  // Earnings appear for a mode other than MERCHANT_MANAGED, whereas settlementTitle calls a mode
  // other than DIRECT_TO_DRIVER managed. Whoever adds a mode has to look at both.
  return (
    <View style={[styles.figures, { backgroundColor: theme.surfaceSecondary }]}>
      <View style={styles.line}>
        <Text style={[label, styles.wide]}>{copy.completed}</Text>
        <Text style={[styles.figure, { color: theme.text }]}>
          {completed === undefined ? '—' : formatCount(completed, language)}
        </Text>
      </View>
      <View style={[styles.divider, { backgroundColor: theme.border }]} />
      {mode === 'MERCHANT_MANAGED' ? (
        <View style={styles.line}>
          <Ionicons name="storefront-outline" size={18} color={theme.tint} />
          <Text style={[label, styles.wide]}>{copy.paidByStore}</Text>
        </View>
      ) : (
        <View>
          <Text style={label}>{copy.earnings}</Text>
          <Earnings driver={driver} mode={mode} />
        </View>
      )}
    </View>
  );
}

function Earnings({ driver, mode }: DriverProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ownDriverCardCopy[language];
  const earnings = directEarningsOf(driver, mode);
  // Catches a missing list and an empty one together, as neither has an amount to draw.
  if (!earnings?.length) {
    // An empty array is truthy, so it gives the text for no earnings. Only a missing list gives
    // the text for unknown, which keeps 'nothing earned' apart from 'not known'.
    const reason = earnings ? copy.noEarnings : copy.unknown;
    return <Text style={[styles.small, { color: theme.text }]}>{reason}</Text>;
  }
  // One line for each amount, without a sum, since amounts in different currencies cannot be
  // added. The currency serves as the key, so it must not occur twice in the list.
  return earnings.map((amount) => (
    <Text fits key={amount.currency} style={[styles.figure, { color: theme.text }]}>
      {formatMoney(amount, language)}
    </Text>
  ));
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.85 },
  wide: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  identity: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  avatar: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center', borderRadius: 18 },
  initials: { ...font.bold, fontSize: 17, lineHeight: 26 },
  name: { ...font.bold, fontSize: 17, lineHeight: 27 },
  small: { ...font.regular, flexShrink: 1, fontSize: 13, lineHeight: 22 },
  link: { ...font.semibold, fontSize: 13, lineHeight: 22 },
  figures: { gap: 10, padding: 14, borderRadius: 18 },
  figure: { ...font.bold, fontSize: 18, lineHeight: 28 },
  divider: { height: 1 },
});
