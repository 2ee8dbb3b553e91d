/*
 * Draws one driver as a pressable card, with a name, a status badge, zones, a position, and either
 * facts about the current order or a line saying that there is none. The card keeps no state:
 * language and theme come from hooks, and a press hands the driver's id to onOpen. The position is
 * a component of its own, which prints coordinates only when isLocated accepts the driver.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { tenantPresentation } from '../kit/tenantPresentation';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { isLocated } from './fleet';
import type { TenantLiveGridDriver } from './liveGrid';
import { driverStatusLabel, liveMapCopy } from './liveMap.copy';

type DriverCardProps = {
  driver: TenantLiveGridDriver;
  onOpen: (driverId: string) => void;
  style: StyleProp<ViewStyle>;
};

export function DriverCard({ driver, onOpen, style }: DriverCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { common } = tenantMobileCopy(language);
  const { name, vehicleType, assignedZones, isOnline, liveStatus, currentOrder: order } = driver;
  const text = [styles.text, { color: theme.textSecondary }];
  // Goes into both the badge and the card's label, so a press can be aimed at a name with its
  // status.
  const status = driverStatusLabel(liveStatus, isOnline, language);

  // The fallbacks use || so that an empty text is replaced as well as a missing one. An order
  // without a merchant name reads as in progress on the mission line but as not available on the
  // store line. The labels serve as React keys below, so they must differ from each other in each
  // language.
  const facts = order
    ? [
        [common.mission, order.merchantName || liveMapCopy[language].inProgress],
        [common.store, order.merchantName || common.notAvailable],
        [common.destination, order.destinationCity || order.destinationAddress || common.notAvailable],
      ]
    : [];

  return (
    <ActionPressable
      label={`${name} ${status}`}
      onPress={() => onOpen(driver.id)}
      style={[
        tenantPresentation.inset,
        styles.card,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
        style,
      ]}
    >
      <View style={styles.head}>
        <View style={styles.names}>
          <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
          <Text style={text}>{vehicleLabel(vehicleType, language, common.notAvailable)}</Text>
        </View>
        <Badge label={status} variant={isOnline ? 'success' : 'warning'} size="md" />
      </View>
      <Text style={text}>{localeList(assignedZones, language) || common.notAvailable}</Text>
      <Position driver={driver} />
      {facts.map(([label, value]) => (
        <Text key={label} style={text}>{`${label}: ${value}`}</Text>
      ))}
      {!order && <Text style={text}>{common.noActiveMission}</Text>}
    </ActionPressable>
  );
}

function Position({ driver }: { driver: TenantLiveGridDriver }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { common } = tenantMobileCopy(language);
  const text = [styles.text, { color: theme.textSecondary }];
  // Compares with undefined, so a coordinate of 0 still counts as a position. It also narrows the
  // type, without which toFixed below would not compile.
  if (!isLocated(driver)) return <Text style={text}>{common.noLiveCoordinates}</Text>;

  // Five decimals are about a metre of latitude; 33.5 is printed as 33.50000.
  const place = `${driver.lastLat.toFixed(5)}, ${driver.lastLng.toFixed(5)}`;
  const time = formatDate(driver.lastLocationAt, 'dateAndTime', language) || common.notAvailable;
  return (
    <>
      <Text style={text}>{`${common.liveCoordinates}: ${inOwnDirection(place)}`}</Text>
      <Text style={text}>{`${common.lastLocation}: ${inOwnDirection(time)}`}</Text>
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4, borderWidth: 1 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  names: { flex: 1 },
  name: { ...font.bold, fontSize: 16, lineHeight: 26 },
  text: { ...font.regular, ...tenantPresentation.body },
});
