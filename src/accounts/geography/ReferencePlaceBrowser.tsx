/*
 * Lets a person walk down the country's places, search them and, where the caller passes
 * `onSelect`, choose one. `Directory` keeps the open trail, the search that was sent and the page
 * in one state, from which the filters of the read follow. Moving, searching and turning pages
 * only change that state, and the list is drawn from the answer. Marking a row comes before
 * choosing it: `choose` hands the marked place to the caller and then closes the sheet.
 */
import { useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useIsKeyboardOpen } from '@/platform/keyboard';
import { Text } from '@/ui/controls/Text';
import { useDebouncedSearch } from '@/ui/input/useDebouncedSearch';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { PLACE_PAGE_SIZE, type PlaceFilters } from './geography.api';
import { useReferencePlaces } from './geography.queries';
import { geographyErrorCopy } from './geographyErrors';
import { GeoButton } from './kit/GeoButton';
import { GeoLoading } from './kit/GeoLoading';
import { GeoPager } from './kit/GeoPager';
import { GeoSheet } from './kit/GeoSheet';
import { GeoTrail } from './kit/GeoTrail';
import { geoStyles } from './kit/geoStyles';
import { PlaceSearch, PlaceSource } from './PlaceBrowserHead';
import { PlaceRow } from './PlaceRow';
import { placeBrowserCopy } from './placeBrowser.copy';
import { canBrowseInto, type Place, referencePlaceLabel } from './places';

type Choice = {
  /** Without it there is nothing to choose, only to look at. The place is named in the person's language. */
  onSelect?: (place: Place) => void;
  /** Which places may be chosen; all of them without it. */
  canSelect?: (place: Place) => boolean;
  /** Says why the highlighted place may not. */
  selectionHint?: string;
};

type ReferencePlaceBrowserProps = Choice & { visible: boolean; onClose: () => void };

/** The country from its governorates down to its villages. */
export function ReferencePlaceBrowser({ visible, onClose, ...choice }: ReferencePlaceBrowserProps) {
  const { language } = useI18n();
  // Kept outside the sheet, because `Directory` and its state go when the sheet closes. A source
  // that failed once is thus still known to have failed at the next visit.
  const [hasSourceFailed, setHasSourceFailed] = useState(false);
  return (
    <GeoSheet visible={visible} title={placeBrowserCopy[language].title} onClose={onClose}>
      {/* A closed sheet holds nothing, so the next visit starts at the country again. */}
      <Directory
        {...choice}
        onClose={onClose}
        hasSourceFailed={hasSourceFailed}
        onSourceFailed={() => setHasSourceFailed(true)}
      />
    </GeoSheet>
  );
}

/**
 * The same filters as the opening view produces, an empty search on page 1 of the governorates, so
 * both reads can share one answer.
 */
const governorates: PlaceFilters = { q: '', page: 1, type: 'GOVERNORATE' };
const wholeCountry = { trail: [] as Place[], query: '', page: 1 };

type DirectoryProps = Choice & { onClose: () => void; hasSourceFailed: boolean; onSourceFailed: () => void };

function Directory({ onSelect, canSelect, selectionHint, onClose, hasSourceFailed, onSourceFailed }: DirectoryProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = placeBrowserCopy[language];
  // The keyboard leaves room for a few places, if nothing else stands around the search.
  const isKeyboardOpen = useIsKeyboardOpen();

  // The three change together, so a move never asks for the new place with the old search or page.
  // `query` is the search that was sent, while `search` below follows each keystroke.
  const [{ trail, query, page }, setView] = useState(wholeCountry);
  const [search, setSearch] = useState('');
  const [highlighted, setHighlighted] = useState<Place>();
  const list = useRef<FlatList<Place>>(null);

  // The scope follows `query` and not the text being typed, so search words and scope switch in
  // the same request.
  const places = useReferencePlaces({ q: query, page, ...scopeOf(trail, query) });
  const { data: provinces } = useReferencePlaces(governorates);
  const failure = { title: geographyErrorCopy(places.error, language), Notice: FailureNotice };
  // Empty until an answer is there. The list then shows its placeholder, which tells loading,
  // failure and no matches apart by the read itself.
  const items = places.data?.items ?? [];
  // Without `canSelect` any marked place will do. An answer of false stays false, since `??`
  // replaces only a missing one.
  const isChoosable = highlighted !== undefined && (canSelect?.(highlighted) ?? true);

  // Back to page 1 with new words: someone on page 3 of a search for "a" may get a single page for
  // "ab", and page 3 of that would be empty.
  useDebouncedSearch(search, query, (words) => setView((view) => ({ ...view, query: words, page: 1 })));

  // Opens the last place of the given trail, or the whole country if it is empty. Search and mark
  // belong to the old place and go with it. Emptying `search` together with `query` also leaves no
  // typed text that could be sent after the move.
  function moveTo(places: Place[]) {
    setView({ ...wholeCountry, trail: places });
    setSearch('');
    setHighlighted(undefined);
    showTop();
  }

  function find(typed: string) {
    setSearch(typed);
    // The buttons for a marked place would leave no room for what is found above the keyboard.
    setHighlighted(undefined);
  }

  // Leaves the mark alone, so a place marked on one page can still be chosen from another.
  function turnTo(next: number) {
    setView((view) => ({ ...view, page: next }));
    showTop();
  }

  // The list stays mounted when its items change and could keep its old offset, which would open a
  // new page somewhere in the middle.
  function showTop() {
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }

  // Whether the place may be chosen is settled by the button, which is disabled unless
  // `isChoosable` holds. The caller gets a copy whose name is the label in the current language.
  function choose() {
    if (!highlighted) return;
    onSelect?.({ ...highlighted, name: referencePlaceLabel(highlighted, language) });
    onClose();
  }

  // The governorate to name beside a place. A governorate that refers to itself gets none, so its
  // name is not given twice. There is also none while the governorates are still being read or if
  // the id is not among them.
  function governorateOf({ id, governorateId }: Place): Place | undefined {
    return governorateId === id ? undefined : provinces?.items.find((province) => province.id === governorateId);
  }

  // An open keyboard hides the foot until a place is marked. If only cities may be chosen and Homs
  // the governorate is marked, the foot shows the hint, a way into Homs and a disabled button to
  // choose it.
  return (
    <>
      <FlatList
        renderScrollComponent={(scroll) => <SteadyScroll {...scroll} />}
        ref={list}
        data={items}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <PlaceRow
            place={item}
            governorate={governorateOf(item)}
            highlighted={item.id === highlighted?.id}
            onHighlight={() => setHighlighted(item)}
            onBrowse={() => moveTo([...trail, item])}
          />
        )}
        style={styles.list}
        contentContainerStyle={styles.content}
        // The head scrolls with the list, since an open keyboard leaves no room for both.
        ListHeaderComponent={
          <View style={styles.head}>
            {!isKeyboardOpen && (
              <Text style={[geoStyles.body, { color: theme.textSecondary }]}>{text.introduction}</Text>
            )}
            <PlaceSearch value={search} onChange={find} />
            {(!isKeyboardOpen || trail.length > 0) && (
              <GeoTrail
                top={text.country}
                trail={trail}
                labelOf={(place) => referencePlaceLabel(place, language)}
                onMove={moveTo}
              />
            )}
            {!isKeyboardOpen && <PlaceSource hasFailed={hasSourceFailed} onFailed={onSourceFailed} />}
            <ReadNotice read={places} failure={failure} />
          </View>
        }
        ListEmptyComponent={
          <ReadPlaceholder
            read={places}
            failure={failure}
            loading={<GeoLoading />}
            empty={<Text style={[geoStyles.body, { color: theme.textSecondary }]}>{text.empty}</Text>}
          />
        }
      />
      {(!isKeyboardOpen || highlighted) && (
        <View style={[styles.foot, { borderTopColor: theme.border }]}>
          <View style={styles.footPart}>
            <GeoPager page={page} total={places.data?.total} pageSize={PLACE_PAGE_SIZE} onPage={turnTo} />
          </View>
          {onSelect && (
            <View style={styles.footPart}>
              {highlighted && !isChoosable && selectionHint ? (
                <Text style={[geoStyles.body, { color: theme.textSecondary }]}>{selectionHint}</Text>
              ) : null}
              <View style={buttonRow}>
                {/* A city often has the name of its governorate, which cannot be chosen itself. */}
                {highlighted && !isChoosable && canBrowseInto(highlighted) && (
                  <View style={inButtonRow(2)}>
                    <GeoButton
                      label={text.browse}
                      spokenLabel={`${text.browse}: ${referencePlaceLabel(highlighted, language)}`}
                      icon="layers-outline"
                      onPress={() => moveTo([...trail, highlighted])}
                    />
                  </View>
                )}
                <View style={inButtonRow(2)}>
                  <GeoButton
                    primary
                    label={
                      highlighted ? `${text.choose} ${referencePlaceLabel(highlighted, language)}` : text.selectPlace
                    }
                    disabled={!isChoosable}
                    onPress={choose}
                  />
                </View>
              </View>
            </View>
          )}
        </View>
      )}
    </>
  );
}

/** Browsing shows what lies directly below a place, a search also what lies deeper. */
function scopeOf(trail: Place[], query: string): Pick<PlaceFilters, 'type' | 'parentId' | 'ancestorId'> {
  // The last place of the trail is the open one. At the top, no search gives the governorates and
  // "ho" searches the whole country. Inside Rif Dimashq, no search asks by `parentId`, and "ya"
  // asks by `ancestorId`.
  const place = trail.at(-1);
  if (!place) return query ? {} : { type: 'GOVERNORATE' };
  return query ? { ancestorId: place.id } : { parentId: place.id };
}

/**
 * The two parts of the foot share a row from a width of 532: twice the basis of 240, the gap of 12
 * and 20 of padding on either side. Below that they wrap and each grows to the full row.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { gap: 12, padding: 20 },
  head: { gap: 12 },
  // Side by side where there is room: a phone on its side has little height.
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    paddingVertical: 14,
    borderTopWidth: 1,
  },
  footPart: { flexGrow: 1, flexBasis: 240, gap: 12 },
});
