/*
 * Turns the error of an area command into an alert in the user's language. If `haveAreasChanged`
 * recognises the error, a button for reading the areas again joins the message.
 */
import { StyleSheet, View } from 'react-native';
import { geographyErrorCopy, haveAreasChanged } from '@/accounts/geography/geographyErrors';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GEO_DANGER, geoStyles } from '@/accounts/geography/kit/geoStyles';
import { commandFailure } from '@/ui/commands/commandFailure';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { areasCopy } from './areas.copy';

export type AreaFailureProps = {
  /**
   * Null means that there is nothing to report, and the component then takes up no space.
   */
  error: Error | null;
  /** Reads the areas again and removes the message. Forms keep their values. */
  onRefresh: () => unknown;
};

/** The reason why an area could not be changed. */
export function AreaFailure({ error, onRefresh }: AreaFailureProps) {
  const { language } = useI18n();
  // The return has to stay below `useI18n`, because React needs the same hooks in each render,
  // with or without an error.
  if (!error) return null;
  return (
    <View style={styles.outcome}>
      <Text role="alert" style={[geoStyles.body, styles.failure]}>
        {commandFailure(error, language, (refusal) => geographyErrorCopy(refusal, language))}
      </Text>
      {haveAreasChanged(error) && <GeoButton label={areasCopy[language].retry} icon="refresh" onPress={onRefresh} />}
    </View>
  );
}

const styles = StyleSheet.create({ outcome: { gap: 10 }, failure: { color: GEO_DANGER } });
