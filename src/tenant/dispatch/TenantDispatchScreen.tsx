/*
 * Lists the tenant's orders that wait for the operator or a driver, and opens one of them in a
 * panel where a driver is loaded, chosen and assigned. One query supplies the orders; the searched
 * list, the figures, the selected order and its neighbours from the same basket are derived from
 * it on each render. The selection is kept as an id, so a new read of the orders updates the open
 * panel by itself. The drivers loaded for each order are held by useDriverChoices outside the
 * panel, which receives them together with the actions on them.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SearchField } from '@/ui/controls/SearchField';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { ListPage } from '@/ui/page/ListPage';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Figures } from '../kit/Figures';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { tenantPresentation } from '../kit/tenantPresentation';
import { useTenantOrders } from '../orders/tenantOrders.queries';
import { DispatchOrderCard } from './DispatchOrderCard';
import { DispatchPanel, NotReadyPanel } from './DispatchPanel';
import { tenantDispatchCopy } from './dispatch.copy';
import { dispatchStatusOf, searchDispatchOrders, waitingBeside } from './dispatchOrders';
import { useDriverChoices } from './useDriverChoices';

/** Window width from which the selected order is shown beside the list instead of above it. */
const TWO_COLUMNS = 840;

/** Assigns drivers to orders that are ready. */
export function TenantDispatchScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The hook renders the screen again when the window changes, so turning a device can move the
  // panel. A width of 840 puts it beside the list, 839 above it.
  const hasColumns = useWindowDimensions().width >= TWO_COLUMNS;
  const copy = tenantDispatchCopy[language];
  const { orderId } = useLocalSearchParams<{ orderId?: string }>();

  const orders = useTenantOrders();
  const { choices, loadEligibleDrivers, chooseDriver, assignSelectedDriver } = useDriverChoices();
  const [search, setSearch] = useState('');
  // The id of the link is only the initial value. From then on, the selection belongs to this
  // state.
  const [selectedId, setSelectedId] = useState(orderId);
  // How often an order was chosen since the last search. Each time, the page leads to that order and its drivers.
  const [timesChosen, setTimesChosen] = useState(orderId ? 1 : 0);

  // The status returned by dispatchStatusOf serves as the filter's yes, and undefined drops the
  // order. The list itself stays undefined until orders have been read, which the code below keeps
  // apart from an empty list.
  const onTheirWay = orders.data?.filter(dispatchStatusOf);
  const listed = searchDispatchOrders(onTheirWay ?? [], search, language);
  // Looked up in the searched list, so a search that hides the order also closes its panel. The id
  // is kept, and clearing the search opens the panel again.
  const selected = listed.find(({ id }) => id === selectedId);
  // Checked against the list before the search. Otherwise, an order that is merely filtered out
  // would be reported as not ready.
  const isMissing = onTheirWay !== undefined && !!selectedId && !onTheirWay.some(({ id }) => id === selectedId);

  // Selects the first order by its id, so that it stays selected when a new one appears above it.
  if (!selectedId && listed[0]) setSelectedId(listed[0].id);

  // The order of a link may have become ready after the list was read last, so nothing is said of it before the next
  // answer.
  const [openedAt] = useState(Date.now);
  // With a list read at 900 and the screen opened at 1000, this is false. An answer at 1200 makes
  // it true, and only then may NotReadyPanel appear.
  const isCurrent = orders.dataUpdatedAt >= openedAt;

  // Choosing the selected order again also raises the count, so ScrollIntoView receives a new
  // number although the id is the same.
  function select(id: string) {
    setSelectedId(id);
    setTimesChosen(timesChosen + 1);
  }

  function find(text: string) {
    setSearch(text);
    setTimesChosen(0);
  }

  // The key gives each order a panel with its own state, so nothing from one order shows under the
  // next. After a change, cancelRefetch: false joins a read that is already running instead of
  // starting it over.
  const panel = selected ? (
    <DispatchPanel
      key={selected.id}
      order={selected}
      beside={waitingBeside(selected, onTheirWay ?? [])}
      choice={choices[selected.id]}
      onLoadDrivers={() => loadEligibleDrivers(selected)}
      onChooseDriver={(driverId) => chooseDriver(selected.id, driverId)}
      onAssign={(driver) => assignSelectedDriver(selected, driver)}
      onChanged={() => orders.refetch({ cancelRefetch: false })}
    />
  ) : (
    isMissing && isCurrent && <NotReadyPanel order={orders.data?.find(({ id }) => id === selectedId)} />
  );

  // Both figures follow the search: with five listed orders, two of them READY, they show 2 and 3.
  // Before the first answer they are undefined, not zero.
  const ready = listed.filter(({ status }) => status === 'READY').length;
  // The panel goes either into the head or beside the list, depending on hasColumns, never into
  // both. The empty text also has two cases: orders exist but none matches the search, or there
  // are none at all.
  return (
    <ListPage
      title={copy.title}
      subtitle={copy.subtitle}
      read={orders}
      failure={{
        title: orders.data ? queryErrorCopy(language) : copy.notAvailable,
        body: errorText(orders.error, language),
        retry: copy.refresh,
      }}
      empty={<EmptyState icon="car-outline" title={onTheirWay?.length ? copy.noMatch : copy.noOrders} />}
      head={
        <>
          <Figures
            figures={[
              { label: copy.ready, count: onTheirWay && ready },
              { label: copy.assigned, count: onTheirWay && listed.length - ready },
            ]}
          />
          <View style={styles.row}>
            <View style={styles.rest}>
              <SearchField text={search} onChange={find} placeholder={copy.search} />
            </View>
            <ActionPressable
              label={copy.refresh}
              onPress={() => orders.refetch()}
              style={[tenantPresentation.iconButton, { backgroundColor: theme.surfaceSecondary }]}
            >
              {({ busy }) =>
                busy ? (
                  <ActivityIndicator size="small" color={theme.tint} />
                ) : (
                  <Ionicons name="refresh" size={21} color={theme.tint} />
                )
              }
            </ActionPressable>
          </View>
          {!hasColumns && panel && <ScrollIntoView times={timesChosen}>{panel}</ScrollIntoView>}
        </>
      }
      rows={listed}
      keyOf={({ id }) => id}
      renderRow={(order) => <DispatchOrderCard order={order} isSelected={order.id === selectedId} onSelect={select} />}
      beside={hasColumns && panel}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  rest: { flex: 1 },
});
