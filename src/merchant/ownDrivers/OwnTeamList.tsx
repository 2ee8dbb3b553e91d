/*
 * Lists the drivers of a store, below a panel for the way they are paid and a button to invite
 * another. The search text, the status filter and the number of visible rows live in one state
 * object. orderedStoreDrivers turns the team and that state into the list, of which only the first
 * rows are drawn. Presses are handed up to the owner, which decides what to open.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import { orderedStoreDrivers, type StoreDriver } from '@/network/ownDrivers/storeDriver';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeChevron } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { OwnTeam } from './ownDrivers.api';
import { ownTeamCopy, teamFilterCopy } from './ownDrivers.copy';
import { StoreDriverCard, settlementTitle } from './StoreDriverCard';

/**
 * Size of the first page and of each further step: of 20 matches, 8 are shown, then 16, then all
 * 20.
 */
const ROWS_AT_ONCE = 8;

type OwnTeamListProps = {
  team: OwnTeam;
  onOpenSettlement: () => void;
  onInvite: () => void;
  onOpenDriver: (driver: StoreDriver) => void;
};

export function OwnTeamList({ team: { drivers, mode }, onOpenSettlement, onInvite, onOpenDriver }: OwnTeamListProps) {
  const { language } = useI18n();
  const copy = ownTeamCopy[language];
  const filters = teamFilterCopy[language];
  // The status is compared with the keys of teamFilterCopy to mark the selected chip.
  const [view, setView] = useState({ search: '', status: 'all', rows: ROWS_AT_ONCE });
  // The order of the spreads matters. A new search or status falls back to 8 rows, while the
  // button for more passes rows itself and so overrides the reset: with 8 rows shown it sets 16.
  const change = (changed: Partial<typeof view>) => setView((now) => ({ ...now, rows: ROWS_AT_ONCE, ...changed }));
  // Worked out on each render from the props, so a refreshed team appears without touching the
  // search or the filter. The result can be empty while drivers is not, which is why the two cases
  // have different empty states.
  const found = orderedStoreDrivers(drivers, view, language);
  // Counted over the whole team and not over found, so a search does not change the number in the
  // heading. Drivers who are still INVITED are left out.
  const linked = drivers.filter(({ status }) => status === 'ACTIVE').length;

  return (
    <>
      <SettlementPanel title={settlementTitle(mode, language)} onPress={onOpenSettlement} />
      <Card title={copy.team} subtitle={`${formatCount(linked, language)} ${copy.linked}`}>
        <Button icon="person-add-outline" label={copy.add} onPress={onInvite} />
      </Card>
      {drivers.length > 0 ? (
        <>
          <SearchField
            label={copy.search}
            placeholder={copy.searchHint}
            text={view.search}
            onChange={(search) => change({ search })}
          />
          <ChipRow label={copy.team}>
            {(Object.keys(filters) as (keyof typeof filters)[]).map((status) => (
              <Chip
                key={status}
                label={filters[status]}
                selected={status === view.status}
                onPress={() => change({ status })}
              />
            ))}
          </ChipRow>
          {found.length === 0 && <EmptyState icon="search-outline" title={copy.noMatch} body={copy.noMatchHint} />}
        </>
      ) : (
        <EmptyState icon="bicycle-outline" title={copy.empty} body={copy.emptyHint} />
      )}
      {found.slice(0, view.rows).map((driver) => (
        <StoreDriverCard
          key={driver.id}
          driver={driver}
          mode={driver.driverDeliverySettlementMode ?? mode}
          onPress={() => onOpenDriver(driver)}
        />
      ))}
      {found.length > view.rows && (
        <Button kind="secondary" label={copy.more} onPress={() => change({ rows: view.rows + ROWS_AT_ONCE })} />
      )}
    </>
  );
}

/** Shows how the store pays its own drivers. A press opens the sheet to change it. */
function SettlementPanel({ title, onPress }: { title: string; onPress: () => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // This text and the title are joined for the spoken label, so a screen reader gives the setting
  // and its present value together.
  const { settlement } = ownDriverCopy[language];
  return (
    <ActionPressable label={`${settlement} ${title}`} onPress={onPress}>
      <Card style={styles.panel}>
        <Ionicons name="wallet-outline" size={24} color={theme.tint} />
        <View style={styles.texts}>
          <Text style={[styles.caption, { color: theme.textSecondary }]}>{settlement}</Text>
          <Text style={[styles.mode, { color: theme.text }]}>{title}</Text>
        </View>
        <Ionicons name={localeChevron(language)} size={18} color={theme.textTertiary} />
      </Card>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  panel: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1 },
  caption: { ...font.regular, fontSize: 12, lineHeight: 20 },
  mode: { ...font.bold, fontSize: 16, lineHeight: 26 },
});
