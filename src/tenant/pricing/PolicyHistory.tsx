/*
 * Lists the saved versions of one policy and unfolds the chosen one into its facts and route
 * prices. The first versions come with the record that the screen has already read, and older
 * pages are fetched on request and added behind them. Nothing here changes a policy.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { Fact } from '../kit/Fact';
import { useMemberNames } from '../team/team.queries';
import { type DeliveryPolicyRecord, type DeliveryPolicyVersion, policyNumberFields } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';
import { policyFieldLabel, policyValueText, statusLabels } from './deliveryPolicy.copy';
import { useOlderVersions } from './deliveryPolicy.queries';
import { Quiet } from './PolicyFieldCard';
import { errorCopy } from './policyEditor.copy';
import { historyCopy } from './policyHistory.copy';
import { SavedZonePrices } from './ZonePrices';

type PolicyHistoryProps = { place: PolicyPlace; record: DeliveryPolicyRecord };

/** The saved versions of a policy, read-only. */
export function PolicyHistory({ place, record }: PolicyHistoryProps) {
  const { language, t } = useI18n();
  const copy = historyCopy[language];
  // Holds a version number and not a position, so the same version stays open when more are
  // loaded. At most one is open, and pressing it again closes it.
  const [chosen, setChosen] = useState<number>();
  const older = useOlderVersions(place, record);
  const versions = [...record.history, ...(older.data?.pages.flatMap(({ history }) => history) ?? [])];
  // Until an older page has been loaded, only the record can tell whether there is one: a number
  // in nextBeforeVersion means yes, null or a missing value means no. After that, the query knows.
  const hasMore = older.data ? older.hasNextPage : typeof record.nextBeforeVersion === 'number';
  const readOn = () => older.fetchNextPage();

  // If a further page fails, the notice with its retry takes the place of the button, and the
  // versions read so far stay in the list.
  return (
    <Card small title={copy.title}>
      {versions.length === 0 && <Quiet>{copy.empty}</Quiet>}
      {versions.map((version) => (
        <View key={version.version} style={styles.version}>
          <Button
            kind={version.version === chosen ? 'primary' : 'secondary'}
            label={`${copy.version}${version.version} · ${formatDate(version.effectiveFrom, 'dateAndTime', language)}`}
            onPress={() => setChosen(version.version === chosen ? undefined : version.version)}
          />
          {version.version === chosen && <SavedVersion version={version} />}
        </View>
      ))}
      {older.isFetchNextPageError ? (
        <FailureNotice title={errorCopy(older.error, language)} retry={t('common.retry')} onRetry={readOn} />
      ) : (
        hasMore && (
          <Button
            kind="secondary"
            label={older.isFetching ? copy.loading : copy.older}
            disabled={older.isFetching}
            onPress={readOn}
          />
        )
      )}
    </Card>
  );
}

/**
 * A policy can carry more than these fields. Status and route prices are left out here because
 * they are shown separately. The type is a plain string list so that any key of a policy can be
 * looked up in it.
 */
const shownFields: readonly string[] = [
  ...policyNumberFields,
  'mode',
  'roundingMethod',
  'merchantOwnedDriverAllowed',
  'freeDeliveryPromotionsAllowed',
  'roadRouteUnavailable',
];

function SavedVersion({ version }: { version: DeliveryPolicyVersion }) {
  const { language } = useI18n();
  const copy = historyCopy[language];
  const nameOf = useMemberNames();
  const { policy, createdAt, createdByActorId, checksum } = version;
  // Any status other than INACTIVE, even a missing one, is shown as active.
  const status = statusLabels[language][policy.status === 'INACTIVE' ? 'INACTIVE' : 'ACTIVE'];
  const zonePrices = policy.zonePrices ?? [];
  // The facts follow the order of the keys in the policy, not that of shownFields, and a field
  // that the version lacks gets no entry. A version without an actor shows a dash.
  return (
    <>
      <View style={styles.facts}>
        <Fact label={copy.savedAt} value={formatDate(createdAt, 'dateAndTime', language)} />
        <Fact label={copy.actor} value={createdByActorId ? nameOf(createdByActorId) : '—'} />
        <Fact label={policyFieldLabel('status', language)} value={status} />
        {Object.entries(policy)
          .filter(([field]) => shownFields.includes(field))
          .map(([field, value]) => (
            <Fact
              key={field}
              label={policyFieldLabel(field, language)}
              value={localeValue(policyValueText(field, value, language), language)}
            />
          ))}
        {checksum && <Fact label={copy.checksum} value={checksum} />}
      </View>
      {zonePrices.length > 0 && (
        <Card small title={copy.routes}>
          <SavedZonePrices rows={zonePrices} from={copy.origin} to={copy.destination} />
        </Card>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  version: { gap: 8 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
