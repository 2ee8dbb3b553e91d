import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { driverNavigationCopy } from '../navigation.copy';
import { isPlaced, type MissionMapStop, type PlacedStop } from './mapStops';
import { useNavigate } from './useNavigate';

type NavigationButtonsProps = { stop: MissionMapStop; onShow: (stop: PlacedStop) => void };

/** Two buttons for a place: show it on the map, or navigate there with the phone's maps. */
export function NavigationButtons({ stop, onShow }: NavigationButtonsProps) {
  const copy = driverNavigationCopy(useI18n().language);
  const navigate = useNavigate();

  /** Runs the action if the place has a position, and otherwise says that it has none. */
  const ifPlaced = (label: string, action: (place: PlacedStop) => unknown) => () =>
    isPlaced(stop) ? action(stop) : premiumAlert(label, copy.missing);

  return (
    <View style={buttonRow}>
      <Button kind="secondary" icon="map" label={copy.map} onPress={ifPlaced(copy.map, onShow)} style={styles.tile} />
      <Button
        kind="secondary"
        icon="navigate"
        label={copy.navigate}
        onPress={ifPlaced(copy.navigate, navigate)}
        style={styles.tile}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // The icons stand above the labels, so that both buttons fit side by side on a small phone.
  tile: { flexDirection: 'column', flexGrow: 1, flexShrink: 1, gap: 2, paddingHorizontal: 4 },
});
