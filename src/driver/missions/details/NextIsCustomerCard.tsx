import { StyleSheet, Text, View } from 'react-native';
import type { MissionStop } from '@/business/drivers/mission';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useShieldedRows } from '@/ui/widgets/PressShield';
import { DriverButton } from '../../kit/DriverButton';
import { DriverCard } from '../../kit/DriverCard';
import { driverText } from '../../kit/driverText';
import { driverNavigationCopy } from '../navigation.copy';
import { HandOffButtons } from './HandOffButtons';
import type { MissionMapStop } from './mapStops';
import { missionStopsCopy } from './missionStops.copy';
import type { StopCommand } from './useStopCommand';

type CustomerCardProps = {
  place: MissionMapStop;
  stops: MissionStop[];
  disabled: boolean;
  onCommand: (stop: MissionStop, command: StopCommand) => unknown;
  onShow: (stop: MissionMapStop) => void;
};

/** Everything is collected: the way to the customer, and the last steps of each store's order, without scrolling. */
export function NextIsCustomerCard({ place, stops, disabled, onCommand, onShow }: CustomerCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverNavigationCopy(language);
  // Each step has its button where the one before it had its own.
  useShieldedRows(stops.map(({ status }) => status).join());

  return (
    <DriverCard style={{ backgroundColor: `${theme.tint}18`, borderColor: theme.tint }}>
      <View>
        <Text style={[driverText.body, localeText(language), { color: theme.textSecondary }]}>{copy.next}</Text>
        <Text role="heading" style={[styles.title, localeText(language), { color: theme.text }]}>
          {copy.delivery}
        </Text>
        <Text style={[driverText.body, localeText(language), { color: theme.text }]}>{place.address}</Text>
      </View>
      <HandOffButtons stop={place} onShow={onShow} />
      {stops.map((stop) => (
        <LastStep key={stop.id} stop={stop} disabled={disabled} onCommand={onCommand} />
      ))}
    </DriverCard>
  );
}

/** An order sets out to the customer, or is handed over. */
function LastStep({
  stop,
  disabled,
  onCommand,
}: Pick<CustomerCardProps, 'disabled' | 'onCommand'> & { stop: MissionStop }) {
  const copy = missionStopsCopy[useI18n().language];
  if (stop.status === 'PICKED_UP') {
    const label = `${copy.startDelivery} · ${stop.name}`;
    return <DriverButton label={label} disabled={disabled} onPress={() => onCommand(stop, 'journey')} />;
  }
  if (stop.status !== 'ON_THE_WAY') return null;
  const proof = { pathname: '/(driver)/delivery-proof', params: { orderId: stop.id } } as const;
  const label = `${copy.confirmDelivery} · ${stop.name}`;
  return <DriverButton label={label} disabled={disabled} onPress={() => openScreen(proof)} />;
}

const styles = StyleSheet.create({
  title: { ...font.bold, fontSize: 26, lineHeight: 41 },
});
