/*
 * Shows the papers of one driver, which useDriverPapers reads by membership. ReadView stands
 * between that read and the rows: it hands over the data once it is there and offers a retry when
 * reading fails. Row prints a single fact, and Documents lists the uploaded files and opens them
 * through the merchant's session.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ApplicationDocument, isReadable } from '@/accounts/applications/documents';
import { openApplicationDocument } from '@/accounts/applications/documents.api';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useSession } from '@/ui/reads/useSession';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { driverPapersCopy } from './ownDrivers.copy';
import { useDriverPapers } from './ownDrivers.queries';

/** Vehicle, licence and uploaded documents of one of the store's own drivers. */
export function StoreDriverProfile({ membershipId }: { membershipId: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverPapersCopy[language];
  const papers = useDriverPapers(membershipId);
  const quiet = [styles.text, { color: theme.textSecondary }];
  // The heading stands outside ReadView and is therefore shown whether or not the papers could be
  // read.
  return (
    <View style={styles.block}>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {copy.title}
      </Text>
      <ReadView read={papers} failure={{ title: copy.unread, retry: copy.retry, Notice: FailureNotice }}>
        {({ vehicleType, plateNumber, drivingLicenseNumber, address, documents }) => (
          <>
            <Row label={copy.vehicle} value={vehicleLabel(vehicleType, language, copy.missing)} />
            <Row label={copy.plate} value={plateNumber} />
            <Row label={copy.license} value={drivingLicenseNumber} />
            <Row label={copy.address} value={address} />
            {documents.length === 0 && <Text style={quiet}>{copy.none}</Text>}
            <Documents documents={documents} />
          </>
        )}
      </ReadView>
    </View>
  );
}

/**
 * Null and an empty text both end in the wording for a missing value, because the fallback tests
 * for falsy and not for null alone.
 */
function Row({ label, value }: { label: string; value: string | null }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.row}>
      <Text style={[styles.text, { color: theme.textSecondary }]}>{label}</Text>
      <Text style={[styles.value, { color: theme.text }]}>
        {localeValue(value || driverPapersCopy[language].missing, language)}
      </Text>
    </View>
  );
}

/**
 * An empty list draws nothing here; the note that there are no documents comes from
 * StoreDriverProfile.
 */
function Documents({ documents }: { documents: ApplicationDocument[] }) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  // Needed to open a document. While there is no session, a press does not call
  // openApplicationDocument.
  const session = useSession('merchant');
  const isStillHere = useIsStillHere();
  const copy = driverPapersCopy[language];
  // Id of the document whose last opening failed. Holding the id instead of a flag puts the
  // message below the file it concerns.
  const [failed, setFailed] = useState('');
  // One hook serves the whole list, so busy disables the buttons of all documents while one is
  // being opened.
  const { onPress: open, busy } = useSinglePress(async (document: ApplicationDocument) => {
    // Removes the message of an earlier try before the new one starts, also when that try was for
    // another document.
    setFailed('');
    // A rejection is caught here and becomes the message below the document, so it does not travel
    // on to useSinglePress.
    if (session) await openApplicationDocument(session, document, isStillHere).catch(() => setFailed(document.id));
  });

  // The file name is shown for each document, but only one that isReadable accepts gets a button.
  // The spoken label includes the file name, as the buttons would otherwise sound alike.
  return documents.map((document) => (
    <View key={document.id} style={styles.document}>
      <Text style={[styles.text, { color: theme.text }]}>{inOwnDirection(document.fileName)}</Text>
      {isReadable(document) && (
        <Button
          kind="secondary"
          icon="document-outline"
          label={copy.open}
          spokenLabel={`${copy.open}: ${document.fileName}`}
          disabled={busy}
          onPress={() => open(document)}
        />
      )}
      {failed === document.id && (
        <Text role="alert" style={[styles.text, { color: colors.error }]}>
          {copy.openFailed}
        </Text>
      )}
    </View>
  ));
}

const styles = StyleSheet.create({
  block: { gap: 10 },
  title: { ...font.bold, fontSize: 16, lineHeight: 26 },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 16 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
  value: { ...font.semibold, flexShrink: 1, fontSize: 13, lineHeight: 22 },
  document: { gap: 6 },
});
