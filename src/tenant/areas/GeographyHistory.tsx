/*
 * Offers a button that opens a sheet with the recorded changes of areas, page by page.
 * `GeographyHistory` holds just whether the sheet is open, while `Changes` holds the page number
 * and reads that page through `useGeographyHistory`. Each entry becomes a `ChangeCard`, which
 * turns the stored action, name, author and time into two lines of text.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { areaLabel } from '@/accounts/geography/areas';
import { AREA_PAGE_SIZE } from '@/accounts/geography/geography.api';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoLoading } from '@/accounts/geography/kit/GeoLoading';
import { GeoPager } from '@/accounts/geography/kit/GeoPager';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { GEO_DANGER, geoStyles } from '@/accounts/geography/kit/geoStyles';
import { PagedList } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { historyActions, historyCopy } from './areas.copy';
import { useGeographyHistory } from './areas.queries';
import type { GeographyChange } from './geographyChange';

/** The changes of areas, each with its author and time, in a sheet. */
export function GeographyHistory() {
  const { language } = useI18n();
  const { title } = historyCopy[language];
  // Kept apart from the page number, which belongs to `Changes` and is lost when the sheet closes.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <GeoButton label={title} icon="time-outline" onPress={() => setOpen(true)} />
      <GeoSheet visible={isOpen} title={title} onClose={() => setOpen(false)}>
        {/* A closed sheet unmounts its content, so the next opening starts at the first page again. */}
        <Changes />
      </GeoSheet>
    </>
  );
}

/**
 * The refresh button stands outside `ReadView`, so it stays within reach while the list is
 * loading, empty or failed. The pager needs the total and appears once there is data.
 */
function Changes() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = historyCopy[language];
  const [page, setPage] = useState(1);
  // The page is an argument of the read, so `setPage` is enough to show another page. `refetch`
  // repeats the read for the page that is open.
  const history = useGeographyHistory(page);
  const quiet = [geoStyles.body, { color: theme.textSecondary }];

  return (
    <SteadyScroll contentContainerStyle={styles.content}>
      <Text style={quiet}>{copy.note}</Text>
      <GeoButton label={copy.refresh} icon="refresh" onPress={() => history.refetch()} />
      <PagedList>
        <ReadView
          read={history}
          failure={{ title: copy.failed, Notice: Failure }}
          loading={<GeoLoading />}
          isEmpty={({ items }) => items.length === 0}
          empty={<Text style={quiet}>{copy.empty}</Text>}
        >
          {({ items }) => items.map((change) => <ChangeCard key={change.id} change={change} />)}
        </ReadView>
        {history.data && <GeoPager page={page} total={history.data.total} pageSize={AREA_PAGE_SIZE} onPage={setPage} />}
      </PagedList>
    </SteadyScroll>
  );
}

/** A failure without a retry button, because the refresh button stands above it. */
function Failure({ title }: { title: string }) {
  // The alert role has a screen reader announce the failure when it appears.
  return (
    <Text role="alert" style={[geoStyles.body, styles.failure]}>
      {title}
    </Text>
  );
}

/**
 * Draws an entry from the change record alone, without looking up the area as it is now.
 */
function ChangeCard({ change }: { change: GeographyChange }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = historyCopy[language];
  // An action without a text in the table falls back to a general one, so a kind of change that
  // the app does not know still appears in the list.
  const action = knownText(historyActions[language], change.action) ?? copy.otherAction;
  // The name is taken from the values recorded with the change. If these contain no name, as may
  // happen when something else was changed, `copy.unnamed` takes its place.
  const name = areaLabel(change.changes, language, copy.unnamed);
  // An empty result is filtered out below, so the author then stands alone without a trailing
  // separator. The author is wrapped by `inOwnDirection`, because a name in another script could
  // otherwise disturb the order of the line.
  const when = formatDate(change.createdAt, 'dateAndTime', language);
  return (
    <View style={[geoStyles.card, styles.card, { backgroundColor: theme.surface, borderColor: theme.border }]}>
      <Text style={[styles.title, { color: theme.text }]}>{`${action} · ${name}`}</Text>
      <Text style={[geoStyles.body, { color: theme.textSecondary }]}>
        {[inOwnDirection(change.actorName ?? copy.authorUnknown), when].filter(Boolean).join(' · ')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: 12, padding: 20 },
  card: { gap: 4, padding: 16 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  failure: { color: GEO_DANGER },
});
