/*
 * Asks for consent to archive one area and reports the answer through `onArchive` or `onClose`. It
 * sends nothing and holds no state: the parent decides when it is mounted, sets `busy` while the
 * command runs and passes a failure back in through `outcome`.
 */
import { StyleSheet } from 'react-native';
import { type Area, areaLabel } from '@/accounts/geography/areas';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { AreaFailure, type AreaFailureProps } from './AreaFailure';
import { areasCopy } from './areas.copy';

type ArchiveSheetProps = {
  area: Area;
  /**
   * Disables both buttons, so that a second press cannot send the command again, and changes the
   * label of the first.
   */
  busy: boolean;
  /**
   * Spread into `AreaFailure`, which shows nothing while the error is null. After a failure the
   * message stands above the buttons, and archiving can be tried again.
   */
  outcome: AreaFailureProps;
  /**
   * Serves the sheet's own way of closing as well as the cancel button.
   */
  onClose: () => void;
  onArchive: () => void;
};

/** Asks before an area is archived, because everything inside it is archived too. */
export function ArchiveSheet({ area, busy, outcome, onClose, onArchive }: ArchiveSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = areasCopy[language];
  return (
    <GeoSheet visible title={copy.archiveTitle} onClose={onClose} busy={busy}>
      <SteadyScroll contentContainerStyle={styles.content}>
        <Text style={[styles.name, { color: theme.text }]}>{areaLabel(area, language)}</Text>
        <Text style={[geoStyles.body, { color: theme.textSecondary }]}>{copy.archiveBody}</Text>
        <AreaFailure {...outcome} />
        <GeoButton danger label={busy ? copy.archiving : copy.archiveAll} disabled={busy} onPress={onArchive} />
        <GeoButton label={copy.cancel} disabled={busy} onPress={onClose} />
      </SteadyScroll>
    </GeoSheet>
  );
}

const styles = StyleSheet.create({
  content: { gap: 14, padding: 20 },
  name: { ...font.semibold, fontSize: 16, lineHeight: 25 },
});
