import { type ReactNode, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { PagedList } from '@/ui/controls/Pager';
import { Text } from '@/ui/controls/Text';
import { useDebouncedSearch } from '@/ui/input/useDebouncedSearch';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { GeoButton } from './GeoButton';
import { GeoField } from './GeoField';
import { GeoLoading } from './GeoLoading';
import { GeoPager } from './GeoPager';
import { geoStyles } from './geoStyles';

/** The search text and the page of its results. */
export type ChoicesView = { q: string; page: number };

type GeoChoicesProps<Item> = {
  /** The page that `view` asks for. */
  read: Read<{ items: Item[]; total: number }> & {
    /** The last page is still on view, as this one has not come yet. */
    isPlaceholderData: boolean;
  };
  pageSize: number;
  view: ChoicesView;
  onView: (view: ChoicesView) => void;
  copy: { search: string; searchHint?: string; empty: string; retry: string };
  /** Says that the page could not be read. */
  failure: string;
  chosenId?: string;
  /** What the list shows in place of the name. */
  labelOf?: (item: Item, page: Item[]) => string;
  onChoose: (item: Item) => void;
  /** What else can be chosen, above the list. */
  children?: ReactNode;
};

const SEARCH_PAUSE_MS = 250;

/** Fills a sheet with a list to search and to choose from. */
export function GeoChoices<Item extends { id: string; name: string }>(choices: GeoChoicesProps<Item>) {
  const { read, pageSize, view, onView, copy, failure, chosenId, onChoose, children } = choices;
  const { labelOf = ({ name }) => name } = choices;
  const { theme } = useTheme();
  const [search, setSearch] = useState(view.q);
  useDebouncedSearch(search, view.q, (q) => onView({ q, page: 1 }), SEARCH_PAUSE_MS);

  return (
    <SteadyScroll contentContainerStyle={styles.content}>
      <View>
        <GeoField label={copy.search} placeholder={copy.searchHint} value={search} onChange={setSearch} />
        {/* Lies over the list, so that no row moves as it appears. */}
        {read.isPlaceholderData && <ActivityIndicator color={theme.tint} style={styles.coming} />}
      </View>
      {children}
      <PagedList>
        <ReadView
          read={read}
          failure={{ title: failure, retry: copy.retry, Notice: FailureNotice }}
          loading={<GeoLoading />}
          isEmpty={({ items }) => items.length === 0}
          empty={
            // The list may still show the last search, whose empty result says nothing about this one.
            !read.isPlaceholderData && (
              <Text style={[geoStyles.body, { color: theme.textSecondary }]}>{copy.empty}</Text>
            )
          }
        >
          {({ items }) =>
            items.map((item) => (
              <GeoButton
                key={item.id}
                label={labelOf(item, items)}
                selected={item.id === chosenId}
                onPress={() => onChoose(item)}
              />
            ))
          }
        </ReadView>
        <GeoPager
          page={view.page}
          total={read.data?.total}
          pageSize={pageSize}
          busy={read.isPlaceholderData}
          onPage={(page) => onView({ ...view, page })}
        />
      </PagedList>
    </SteadyScroll>
  );
}

const styles = StyleSheet.create({
  content: { gap: 12, padding: 20 },
  coming: { position: 'absolute', top: 0, end: 0 },
});
