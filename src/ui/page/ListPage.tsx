import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { type ComponentProps, type ReactElement, type ReactNode, type Ref, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Read, ReadPlaceholder } from '../reads/ReadView';
import { spacing } from '../theme/baseTokens';
import { useManualRefresh } from '../widgets/useManualRefresh';
import { PageHeading } from './PageHeading';
import { type PageFrame, usePageFrame } from './pageFrame';
import { SubjectContext } from './pressGuard';
import { SteadyScroll } from './SteadyScroll';
import { OverTop, useStickyNotice } from './stickyNotice';

export type ListPageProps<Row> = PageFrame &
  Pick<ComponentProps<typeof ReadPlaceholder>, 'failure' | 'loading' | 'empty'> &
  Pick<FlashListProps<Row>, 'getItemType' | 'drawDistance'> & {
    ref?: Ref<FlashListRef<Row>>;
    read: Read;
    /** Reads more than the list when the page is pulled down. */
    onRefresh?: () => unknown;
    rows: readonly Row[] | undefined;
    keyOf: (row: Row) => string;
    renderRow: (row: Row) => ReactElement;
    /** Between two rows. */
    gap?: number;
    /** Between the heading and the rows, such as what narrows the list. */
    head?: ReactNode;
    /** Below the last row, such as the way to the next page. */
    foot?: ReactNode;
    /** Lies over the top of the list, however far it is scrolled, and moves nothing in it. */
    over?: ReactNode;
    /** Stands beside the list and scrolls by itself. */
    beside?: ReactNode;
  };

/** A screen that is one long list, with the four states of its read. Rows out of view are not drawn. */
export function ListPage<Row>(props: ListPageProps<Row>) {
  const { ref, read, rows, keyOf, renderRow, head, foot, over, beside, title, bar, gap = spacing.md } = props;
  const { failure, loading, empty } = props;
  const { screen, page } = usePageFrame(props);
  const refresh = useManualRefresh(props.onRefresh ?? read.refetch);
  const { heading = title !== undefined && <PageHeading {...props} title={title} /> } = props;
  const sticky = useStickyNotice({ read, failure, heading });

  // Whoever reads further down goes on reading there, whatever comes or goes above. Whoever sees the beginning of the
  // list sees that it changes.
  const headHeight = useRef(0);
  const [isFurtherDown, setFurtherDown] = useState(false);

  const list = (
    <View style={styles.column}>
      <FlashList
        ref={ref}
        data={rows}
        keyExtractor={keyOf}
        renderItem={({ item }) => <SubjectContext value={keyOf(item)}>{renderRow(item)}</SubjectContext>}
        renderScrollComponent={SteadyScroll}
        getItemType={props.getItemType}
        drawDistance={props.drawDistance}
        ItemSeparatorComponent={gap ? () => <View style={{ height: gap }} /> : undefined}
        ListHeaderComponent={
          <View
            style={styles.head}
            onLayout={({ nativeEvent }) => {
              headHeight.current = nativeEvent.layout.height;
            }}
          >
            {sticky.top}
            {head}
          </View>
        }
        ListEmptyComponent={<ReadPlaceholder read={read} failure={failure} loading={loading} empty={empty} />}
        ListFooterComponent={foot ? <View style={styles.foot}>{foot}</View> : null}
        {...refresh}
        onScroll={(event) => {
          setFurtherDown(event.nativeEvent.contentOffset.y > headHeight.current);
          sticky.onScroll(event);
        }}
        maintainVisibleContentPosition={{ disabled: !isFurtherDown }}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={page}
      />
      <OverTop page={page}>
        {sticky.notice}
        {over}
      </OverTop>
    </View>
  );

  return (
    <View style={screen}>
      {bar}
      {beside ? (
        <View style={styles.columns}>
          {list}
          <SteadyScroll style={styles.column} contentContainerStyle={page}>
            {beside}
          </SteadyScroll>
        </View>
      ) : (
        list
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: spacing.md, paddingBottom: spacing.md },
  foot: { gap: spacing.md, paddingTop: spacing.lg },
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
});
