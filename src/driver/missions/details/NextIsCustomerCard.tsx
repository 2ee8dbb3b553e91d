/*
 * Shows the last leg of a mission: a tinted card with the customer's address, any notes for the
 * delivery and the buttons for getting there. It keeps no state. The place comes in as a prop and
 * goes on to NavigationButtons together with onShow.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { driverText } from '../../kit/driverText';
import { driverNavigationCopy } from '../navigation.copy';
import type { MissionMapStop, PlacedStop } from './mapStops';
import { NavigationButtons } from './NavigationButtons';

type NextIsCustomerCardProps = {
  place: MissionMapStop;
  /**
   * Goes through localeValue in the driver's language before it is shown. Undefined leaves the
   * line out.
   */
  notes: string | undefined;
  onShow: (stop: PlacedStop) => void;
};

/** The way to the customer's door, at the top of the route once all orders are picked up. */
export function NextIsCustomerCard({ place, notes, onShow }: NextIsCustomerCardProps) {
  const { language } = useI18n();
  // The border takes the tint as it is, the background the tint with "18" appended as alpha, about
  // 9% opaque. That needs a six-digit hex tint: a named or three-digit colour would give an
  // invalid string.
  const { theme } = useTheme();
  const copy = driverNavigationCopy(language);
  return (
    <Card style={{ backgroundColor: `${theme.tint}18`, borderColor: theme.tint }}>
      <View>
        <Text style={[driverText.body, { color: theme.textSecondary }]}>{copy.next}</Text>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.delivery}
        </Text>
        <Text style={[driverText.body, { color: theme.text }]}>{place.address}</Text>
        {notes && <Text style={[driverText.strong, { color: theme.text }]}>{localeValue(notes, language)}</Text>}
      </View>
      <NavigationButtons stop={place} onShow={onShow} />
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { ...font.bold, fontSize: 26, lineHeight: 41 },
});
