/*
 * Shows a searchable, filtered and paged list of delivery areas and sends the changes made to
 * them. `view` holds the filters, the page and the path of opened areas from which the list query
 * is built. An action on a card goes to `act`, which narrows the view, opens a sheet or sends a
 * command at once. The sheets use the same `send`, so a single command state tells what is busy
 * and what has failed. A successful command closes the sheets and goes back to the first page.
 */
import { useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { type Area, areaLabel } from '@/accounts/geography/areas';
import { AREA_PAGE_SIZE } from '@/accounts/geography/geography.api';
import { useTenantAreas } from '@/accounts/geography/geography.queries';
import { geographyErrorCopy } from '@/accounts/geography/geographyErrors';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { GeoPager } from '@/accounts/geography/kit/GeoPager';
import { GeoTrail } from '@/accounts/geography/kit/GeoTrail';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { PagedList, pageCount } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useDebouncedSearch } from '@/ui/input/useDebouncedSearch';
import { useI18n } from '@/ui/language/I18nProvider';
import { useJumpTo } from '@/ui/page/pressGuard';
import { useLastAnswer } from '@/ui/reads/useLastAnswer';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { tenantPresentation } from '../kit/tenantPresentation';
import { ArchiveSheet } from './ArchiveSheet';
import type { AreaAction } from './AreaCard';
import { AreaEditor } from './AreaEditor';
import { AreaFailure } from './AreaFailure';
import { AreaFilters, type AreaView } from './AreaFilters';
import { AreaList } from './AreaList';
import { type AreaCommand, closesArea } from './areaCommands';
import type { AreaTarget } from './areaForm';
import { areasCopy } from './areas.copy';
import { useAreaCommand } from './areas.queries';
import { activeCities, type CoveredCity } from './coverage';
import { GeographyHistory } from './GeographyHistory';

/**
 * `whyEmpty` compares this with the current view as JSON text, so the order of the keys counts.
 * Spreading a view keeps that order, and a key that is undefined drops out of the text.
 */
const NO_FILTERS: AreaView = { q: '', page: 1, archived: false, path: [] };

/**
 * The operator's own delivery areas inside its assigned cities, with the forms to change them. The cities are undefined
 * until the coverage has been read.
 */
export function TenantAreaManager({ cities: covered }: { cities: CoveredCity[] | undefined }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const navigation = useNavigation();
  const copy = areasCopy[language];

  // Coverage that is still unread acts as an empty list for the filters and forms, but `hasNoCity`
  // becomes true only when a list was read and is empty. Otherwise the operator would be told too
  // early that no city is assigned.
  const cities = covered ?? [];
  const hasNoCity = covered?.length === 0;
  const [view, setView] = useState(NO_FILTERS);
  // The query takes the last area of the path alone, not the whole path. With Mezzeh and then West
  // Villas opened, `ancestorId` is the id of West Villas; with an empty path it is undefined.
  const { path, ...filters } = view;
  const areas = useTenantAreas({ ...filters, ancestorId: path.at(-1)?.id });
  // When a colleague has archived the areas of the last page, that page no longer exists, so show the one before it.
  const lastPage = areas.data ? pageCount(areas.data.total, AREA_PAGE_SIZE) : view.page;
  // This sets state while rendering, which React allows because the condition ends it: page 3 with
  // a last page of 2 becomes 2, and the next render no longer enters. Without data, `lastPage`
  // equals the current page, so nothing moves during a read.
  if (view.page > lastPage) setView({ ...view, page: lastPage });
  // The right to manage areas comes with each list. It is kept while the next list is being read, so that the add
  // button does not disappear and move the search field.
  const canManage = useLastAnswer(areas).data?.canManage;

  // The text as typed. `view.q` follows it after the debounce, so the field stays quick while the
  // query waits.
  const [search, setSearch] = useState('');
  // Undefined means that the form is closed. An empty object opens it for a new area without a
  // parent, so test for presence and not for content.
  const [editor, setEditor] = useState<AreaTarget>();
  const [archiving, setArchiving] = useState<Area>();
  /** What the last command has done. */
  const [done, setDone] = useState<string>();
  const list = useRef<ViewInstance>(null);
  const jumpTo = useJumpTo();
  const command = useAreaCommand();
  const tellFailure = useFailureDialog();
  const { isPending: busy } = command;
  // The same outcome goes to both sheets and to the message below the list. That message is left
  // out while a sheet is open, so a failure is not told twice.
  const outcome = { error: command.error, onRefresh: refresh };

  useDebouncedSearch(search, view.q, (q) => changeView({ q }));

  // The page is reset before `changed` is spread, so a new search starts at page 1 while `{ page:
  // 3 }` from the pager still wins. The updater form builds on the newest view, also when called
  // after a wait in `send`.
  function changeView(changed: Partial<AreaView>) {
    setView((now) => ({ ...now, page: 1, ...changed }));
  }

  function forgetOutcome() {
    setDone(undefined);
    command.reset();
  }

  // The failure is cleared only after the list has been read again. An open form is left alone, so
  // what was typed survives the refresh.
  async function refresh() {
    await areas.refetch();
    forgetOutcome();
  }

  // The steps after `mutateAsync` run only if it succeeds. When it throws, both sheets keep their
  // state and the user can try again.
  const { onPress: send } = useSinglePress(async (intent: AreaCommand) => {
    setDone(undefined);
    try {
      await command.mutateAsync(intent);
      setEditor(undefined);
      setArchiving(undefined);
      // No filter changes here; the empty change only returns the list to page 1.
      changeView({});
      const result = closesArea(intent) ? copy.closed : copy.saved;
      setDone(result);
      // The toast is left out when the user has moved to another screen meanwhile. The text below
      // the list is set in either case.
      if (navigation.isFocused()) premiumToast(result);
    } catch (error) {
      // Sheets show their own failures. A failed action of a card needs a dialog, because the message below the list
      // may be out of view.
      if (!editor && !archiving) {
        tellFailure(copy.title, error, { explain: (refusal) => geographyErrorCopy(refusal, language) });
      }
    }
  });

  // The last outcome is dropped first, or the form would open with the failure of an earlier
  // command.
  function edit(target: AreaTarget) {
    forgetOutcome();
    setEditor(target);
  }

  function act(area: Area, action: AreaAction): unknown {
    switch (action) {
      case 'browse':
        // The search text is cleared, as it would also filter the areas inside this one.
        setSearch('');
        // Otherwise a shorter list would leave other parts of the page on view.
        if (list.current) jumpTo(list.current);
        // The query text is emptied here directly, without waiting for the debounce. The city
        // filter moves to that of the opened area, and stays there when the trail leads back up.
        return changeView({ q: '', path: [...path, area], cityId: area.cityId });
      case 'addChild':
        return edit({ parent: area });
      case 'edit':
        return edit({ area });
      case 'archive':
        forgetOutcome();
        return setArchiving(area);
      case 'restore':
        return send({ kind: 'change', area, body: { restore: true } });
      default:
        // The remaining actions switch the area on or off: 'activate' sends true, and whatever
        // else arrives here sends false.
        return send({ kind: 'change', area, body: { isActive: action === 'activate' } });
    }
  }

  function whyEmpty(): string {
    // This comes first because without a city no area can be added, so advice about filters would
    // mislead.
    if (hasNoCity) return copy.noCity;
    return JSON.stringify(view) === JSON.stringify(NO_FILTERS) ? copy.noneYet : copy.empty;
  }

  const quiet = [geoStyles.body, { color: theme.textSecondary }];
  return (
    <View style={[geoStyles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
        {copy.title}
      </Text>
      <Text style={quiet}>{copy.description}</Text>
      {canManage && (
        <GeoButton
          primary
          icon="add"
          label={copy.add}
          disabled={busy || !areas.data || hasNoCity}
          onPress={() => edit({})}
        />
      )}
      <GeographyHistory />
      <GeoField label={copy.search} value={search} onChange={setSearch} placeholder={copy.searchHint} />
      <AreaFilters view={view} cities={cities} onChange={changeView} />
      <PagedList>
        <View ref={list} style={styles.list}>
          {path.length > 0 && (
            <GeoTrail
              top={copy.allAreas}
              trail={path}
              labelOf={(area) => areaLabel(area, language)}
              onMove={(shorter) => changeView({ path: shorter })}
            />
          )}
          <AreaList
            areas={areas}
            cities={cities}
            disabled={busy}
            changedAt={command.submittedAt}
            none={whyEmpty()}
            onAction={act}
          />
          {!editor && !archiving && <AreaFailure {...outcome} />}
          {done && <Text style={quiet}>{done}</Text>}
          {areas.data && (
            <GeoPager
              page={view.page}
              total={areas.data.total}
              pageSize={AREA_PAGE_SIZE}
              busy={busy}
              onPage={(next) => changeView({ page: next })}
            />
          )}
        </View>
      </PagedList>

      {editor && (
        <AreaEditor
          editor={editor}
          cities={activeCities(cities)}
          initialCityId={view.cityId}
          busy={busy}
          outcome={outcome}
          onClose={() => setEditor(undefined)}
          onSave={send}
        />
      )}
      {archiving && (
        <ArchiveSheet
          area={archiving}
          busy={busy}
          outcome={outcome}
          onClose={() => setArchiving(undefined)}
          onArchive={() => send({ kind: 'archive', area: archiving })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ list: { gap: 16 } });
