/*
 * Draws a map button and a navigation button of equal share for one place. Both presses go through
 * the same check, so a place without a position leads to a dialog instead of to `onShow` or the
 * phone's maps.
 */
import { View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { driverNavigationCopy } from '../navigation.copy';
import { isPlaced, type MissionMapStop, type PlacedStop } from './mapStops';
import { useNavigate } from './useNavigate';

type HandOffButtonsProps = { stop: MissionMapStop; onShow: (stop: PlacedStop) => void };

/** Two buttons for a place: show it on the map, or navigate there with the phone's maps. */
export function HandOffButtons({ stop, onShow }: HandOffButtonsProps) {
  const copy = driverNavigationCopy(useI18n().language);
  const navigate = useNavigate();

  // Builds the press handler for either button. `isPlaced` also narrows the type, so `lead`
  // receives a stop with a coordinate; the button's label becomes the dialog's title.
  const knowing = (label: string, lead: (to: PlacedStop) => unknown) => () =>
    isPlaced(stop) ? lead(stop) : premiumAlert(label, copy.missing);

  const half = inButtonRow(2);
  return (
    <View style={buttonRow}>
      <Button kind="secondary" icon="map" label={copy.map} onPress={knowing(copy.map, onShow)} style={half} />
      <Button
        kind="secondary"
        icon="navigate"
        label={copy.navigate}
        onPress={knowing(copy.navigate, navigate)}
        style={half}
      />
    </View>
  );
}
