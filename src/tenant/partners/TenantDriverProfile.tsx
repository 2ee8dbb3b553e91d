/*
 * Shows one driver's profile, picked by the id in the route: person, contact, service, submitted
 * documents and a way to the assignment of drivers to stores. One read feeds the cards, which draw
 * only once TenantReadView passes them the loaded driver. The cards differ mainly in how they fill
 * gaps in the data. DocumentsCard alone keeps state and does work of its own, since it opens files
 * with the tenant session and remembers which one failed.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isReadable } from '@/accounts/applications/documents';
import { openApplicationDocument } from '@/accounts/applications/documents.api';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { useSession } from '@/ui/reads/useSession';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { Picture } from '@/ui/widgets/Picture';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { Fact, Facts } from '../kit/Fact';
import { PhoneFact } from '../kit/PhoneFact';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { availabilityBadge, driverCopy, driverDocumentNames, driversCopy, presenceLabel } from './drivers.copy';
import type { DriverProfile, TenantDriverDocument } from './partners';
import { useTenantDriverDetails } from './partners.queries';

type CardProps = { driver: DriverProfile };

export function TenantDriverProfile() {
  const { language } = useI18n();
  const copy = driverCopy[language];
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const driver = useTenantDriverDetails(id);
  return (
    <Page title={copy.title} subtitle={copy.subtitle} home="/(tenant)/drivers" onRefresh={driver.refetch}>
      <TenantReadView read={driver} icon="bicycle-outline">
        {(shown) => (
          <>
            <PersonCard driver={shown} />
            <ContactCard driver={shown} />
            <ServiceCard driver={shown} />
            <DocumentsCard driver={shown} />
            <Card title={copy.stores} subtitle={copy.storesHint}>
              <Button kind="secondary" label={copy.openStores} onPress={() => openScreen('/(tenant)/store-drivers')} />
            </Card>
          </>
        )}
      </TenantReadView>
    </Page>
  );
}

function PersonCard({ driver }: CardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverCopy[language];
  // A driver without an availability state counts as offline, so label and badge colour are
  // derived from the same value. The two figures below use `??`, so a count or rating of 0 is
  // shown as 0 and only a missing one becomes a dash.
  const { name, email, avatarUrl, availabilityState = 'OFFLINE', totalDeliveries, rating } = driver;
  return (
    <Card>
      <View style={styles.person}>
        <Picture
          uri={avatarUrl}
          fallback={<Ionicons name="person" size={30} color={theme.tint} />}
          style={[styles.picture, { backgroundColor: theme.surfaceSecondary }]}
        />
        <View style={styles.names}>
          <Text style={[styles.name, { color: theme.text }]}>{name || email}</Text>
          <Badge
            size="md"
            label={presenceLabel(availabilityState, language)}
            variant={availabilityBadge(availabilityState, language).variant}
          />
        </View>
      </View>
      <Facts>
        <Fact label={copy.completed} value={String(totalDeliveries ?? '—')} />
        <Fact label={copy.rating} value={String(rating ?? '—')} />
      </Facts>
    </Card>
  );
}

function ContactCard({ driver }: CardProps) {
  const { language } = useI18n();
  const copy = driverCopy[language];
  const { email, phone, addressLine1, addressLine2, city, postalCode, country } = driver;
  // Empty parts are dropped before joining, so no separator is left hanging: a driver with only a
  // city "Homs" and a country "Syria" gives "Homs · Syria". With no parts at all the result is an
  // empty string.
  const address = [addressLine1, addressLine2, city, postalCode, country].filter(Boolean).join(' · ');
  // The `||` matters here: a driver without any address part yields an empty string, which `??`
  // would let through as a blank row.
  const shown = (value: string | undefined) => localeValue(value || copy.missing, language);
  return (
    <Card title={copy.contact}>
      <Facts>
        <Fact wide label={copy.email} value={shown(email)} />
        <PhoneFact label={copy.phone} phone={phone} missing={copy.missing} />
        <Fact wide label={copy.address} value={shown(address)} />
      </Facts>
    </Card>
  );
}

function ServiceCard({ driver }: CardProps) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  const copy = driverCopy[language];
  const { vehicleType, plateNumber, documents, zones, createdAt } = driver;
  // As on the contact card, an empty string counts as missing. The areas row depends on it,
  // because joining no cities and no zip codes gives an empty string. Both lists of `zones` must
  // be arrays, while `documents` may be absent.
  const shown = (value: string | undefined) => localeValue(value || copy.missing, language);
  return (
    <Card title={copy.service}>
      <Facts>
        <Fact label={driversCopy[language].vehicle} value={vehicleLabel(vehicleType, language, notAvailable)} />
        <Fact label={copy.plate} value={shown(plateNumber)} />
        <Fact label={copy.license} value={shown(documents?.drivingLicenseNumber)} />
        <Fact label={copy.areas} value={shown([...zones.cities, ...zones.zipCodes].join(' · '))} />
        <Fact label={copy.joined} value={shown(formatDate(createdAt, 'date', language))} />
      </Facts>
    </Card>
  );
}

function DocumentsCard({ driver: { documentDetails } }: CardProps) {
  const { language } = useI18n();
  const { colors } = useTheme();
  const session = useSession('tenant');
  const isStillHere = useIsStillHere();
  const copy = driverCopy[language];
  const names = driverDocumentNames[language];
  // Holds the document object itself, not its field name, so the error text below can be matched
  // to its row by identity.
  const [failed, setFailed] = useState<TenantDriverDocument>();
  // One press handler serves the buttons of all rows, so `busy` disables them together while a
  // document is being opened.
  const { onPress: open, busy } = useSinglePress(async (document: TenantDriverDocument) => {
    // Clears the last failure first, so an old error does not stand beside a new attempt,
    // whichever row it belonged to.
    setFailed(undefined);
    // Without a session nothing is requested and no error appears. `isStillHere` goes along so
    // that the opening can ask, once it has waited, whether the user is still on this screen. A
    // rejection is caught here and turned into the message under the row.
    if (session) await openApplicationDocument(session, document, isStillHere).catch(() => setFailed(document));
  });

  return (
    <Card title={copy.documents} subtitle={copy.documentsHint}>
      {(Object.keys(names) as TenantDriverDocument['field'][]).map((field) => {
        // The rows follow the keys of the names, not the documents of the driver. A kind that was
        // never submitted therefore still gets a row, and a document whose field has no name here
        // is not shown.
        const document = documentDetails.find((one) => one.field === field);
        // Being unavailable wins over the file name, so a document that cannot be had is not shown
        // as if it were there. No document, or one with an empty file name, reads as not
        // submitted.
        const state = document?.unavailable ? copy.unavailable : document?.fileName;
        // The open button needs a document that is available and readable. For the error text,
        // `failed &&` is not redundant: before any failure `failed` is undefined, and so is
        // `document` in a row without one, so the bare comparison would put an error there.
        return (
          <View key={field} style={styles.document}>
            <Facts>
              <Fact label={names[field]} value={localeValue(state || copy.notSubmitted, language)} />
            </Facts>
            {document && !document.unavailable && isReadable(document) && (
              <Button
                kind="secondary"
                icon="document-outline"
                label={copy.open}
                spokenLabel={`${copy.open}: ${names[field]}`}
                disabled={busy}
                onPress={() => open(document)}
              />
            )}
            {failed && failed === document && (
              <Text role="alert" style={[styles.fault, { color: colors.error }]}>
                {copy.openFailed}
              </Text>
            )}
          </View>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  person: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  picture: { width: 64, height: 64, borderRadius: 22 },
  names: { flex: 1, gap: 6 },
  name: { ...font.bold, fontSize: 20, lineHeight: 32 },
  document: { gap: 8 },
  fault: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
