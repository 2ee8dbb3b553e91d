import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { type ComponentProps, type ReactElement, type ReactNode, type Ref, useRef, useState } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { ListStartContext } from '../controls/Pager';
import { type Read, ReadPlaceholder } from '../reads/ReadView';
import { spacing } from '../theme/baseTokens';
import { useManualRefresh } from '../widgets/useManualRefresh';
import { PageHeading } from './PageHeading';
import { type PageFrame, usePageFrame } from './pageFrame';
import { SubjectContext } from './pressGuard';
import { SteadyScroll } from './SteadyScroll';
import { TopOverlay, useStickyNotice } from './stickyNotice';

export type ListPageProps<Row> = PageFrame &
  Pick<ComponentProps<typeof ReadPlaceholder>, 'failure' | 'loading' | 'empty'> &
  Pick<FlashListProps<Row>, 'getItemType' | 'drawDistance'> & {
    ref?: Ref<FlashListRef<Row>>;
    read: Read;
    /** Called when the page is pulled down. By default, only the list is read again. */
    onRefresh?: () => unknown;
    rows: readonly Row[] | undefined;
    keyOf: (row: Row) => string;
    renderRow: (row: Row) => ReactElement;
    /** Space between two rows. */
    gap?: number;
    /** Content between the heading and the rows, such as filters. */
    head?: ReactNode;
    /** For a head with a text field that stands low: keeps it above the keyboard. */
    hasFields?: boolean;
    /** Content below the last row, such as a button for the next page. */
    foot?: ReactNode;
    /** Content that lies over the top of the list while it scrolls, and does not move the rows. */
    over?: ReactNode;
    /** Second column beside the list, which scrolls by itself. */
    beside?: ReactNode;
  };

/**
 * The scroll view always holds the first visible part in place, as Android would take all rows out of the window and back
 * each time this changes. At the top that part is the head, which nothing can push down.
 */
const steady = { minIndexForVisible: 0 };

/** A screen with one long list and its loading, failed and empty states. Only the visible rows are drawn. */
export function ListPage<Row>(props: ListPageProps<Row>) {
  const { ref, read, rows, keyOf, renderRow, head, foot, over, beside, title, bar, gap = spacing.md } = props;
  const { failure, loading, empty } = props;
  const { screen, page } = usePageFrame(props);
  const refresh = useManualRefresh(props.onRefresh ?? read.refetch);
  const { heading = title !== undefined && <PageHeading {...props} title={title} /> } = props;
  const sticky = useStickyNotice({ read, failure, heading });

  // While the user reads further down, rows that come or go above must not move the visible ones. At the top of the
  // list, new rows may push the others down, so that the user sees them arrive.
  const headHeight = useRef(0);
  const [isFurtherDown, setFurtherDown] = useState(false);

  const start = useRef<ViewInstance>(null);
  const keys = distinctKeys(rows, keyOf);

  const list = (
    <View style={styles.column}>
      <ListStartContext value={() => start.current}>
        <FlashList
          ref={ref}
          data={rows}
          keyExtractor={(_, index) => keys[index] ?? ''}
          renderItem={({ item }) => <SubjectContext value={keyOf(item)}>{renderRow(item)}</SubjectContext>}
          renderScrollComponent={SteadyScroll}
          getItemType={props.getItemType}
          drawDistance={props.drawDistance}
          ItemSeparatorComponent={gap ? () => <View style={{ height: gap }} /> : undefined}
          ListHeaderComponent={
            <>
              <View
                style={styles.head}
                onLayout={({ nativeEvent }) => {
                  headHeight.current = nativeEvent.layout.height;
                }}
              >
                {sticky.top}
                {head}
              </View>
              <View ref={start} />
            </>
          }
          ListEmptyComponent={<ReadPlaceholder read={read} failure={failure} loading={loading} empty={empty} />}
          ListFooterComponent={foot ? <View style={styles.foot}>{foot}</View> : null}
          {...refresh}
          onScroll={(event) => {
            setFurtherDown(event.nativeEvent.contentOffset.y > headHeight.current);
            sticky.onScroll(event);
          }}
          maintainVisibleContentPosition={{ disabled: !isFurtherDown }}
          overrideProps={{ maintainVisibleContentPosition: steady, hasFields: props.hasFields }}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={page}
        />
      </ListStartContext>
      <TopOverlay page={page}>
        {/* The notice comes and goes by itself, so it stands below a button, which must not move under a finger. */}
        {over}
        {sticky.notice}
      </TopOverlay>
    </View>
  );

  return (
    <View style={screen}>
      {bar}
      {/* The list has one place, whether something stands beside it or not. Elsewhere it would be built anew, and a search
       * in its head would lose the focus. */}
      <View style={styles.columns}>
        {list}
        {beside && (
          <SteadyScroll style={styles.column} contentContainerStyle={page}>
            {beside}
          </SteadyScroll>
        )}
      </View>
    </View>
  );
}

/** The keys of the rows. A server may list a record twice, and two rows with one key would leave a gap in the list. */
function distinctKeys<Row>(rows: readonly Row[] = [], keyOf: (row: Row) => string): string[] {
  const seen = new Map<string, number>();
  return rows.map((row) => {
    const key = keyOf(row);
    const times = seen.get(key) ?? 0;
    seen.set(key, times + 1);
    return times ? `${key} ${times}` : key;
  });
}

const styles = StyleSheet.create({
  head: { gap: spacing.md, paddingBottom: spacing.md },
  foot: { gap: spacing.md, paddingTop: spacing.lg },
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
});
