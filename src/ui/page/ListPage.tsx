import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { ComponentProps, ReactElement, ReactNode, Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Read, ReadNotice, ReadPlaceholder } from '../reads/ReadView';
import { spacing } from '../theme/baseTokens';
import { useManualRefresh } from '../widgets/useManualRefresh';
import { SubjectContext } from './ground';
import { PageHeading } from './PageHeading';
import { type PageFrame, usePageFrame } from './pageFrame';
import { SteadyScroll } from './SteadyScroll';

type ListPageProps<Row> = PageFrame &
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
  };

/** A screen that is one long list, with the four states of its read. Rows out of view are not drawn. */
export function ListPage<Row>(props: ListPageProps<Row>) {
  const { ref, read, rows, keyOf, renderRow, head, foot, title, bar, gap = spacing.md } = props;
  const { failure, loading, empty } = props;
  const { screen, page } = usePageFrame(props);
  const refresh = useManualRefresh(props.onRefresh ?? read.refetch);
  const { heading = title !== undefined && <PageHeading {...props} title={title} /> } = props;

  return (
    <View style={screen}>
      {bar}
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
          <View style={styles.head}>
            {heading}
            <ReadNotice read={read} failure={failure} />
            {head}
          </View>
        }
        ListEmptyComponent={<ReadPlaceholder {...{ read, failure, loading, empty }} />}
        ListFooterComponent={<View style={styles.foot}>{foot}</View>}
        {...refresh}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        maintainVisibleContentPosition={{ disabled: true }}
        contentContainerStyle={page}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: spacing.lg, paddingBottom: spacing.lg },
  foot: { gap: spacing.md },
});
