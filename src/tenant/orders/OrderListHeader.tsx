/*
 * Draws the controls that narrow the order list: status chips, figures, search, period, own dates
 * and page size. It keeps no view of its own. A control reports just the fields it changes through
 * onChange, the owner merges them into the view, and the new view comes back as a prop and decides
 * which chips look selected. The figures and the number found are also worked out by the owner.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { DayPair } from '../kit/DayPair';
import { Figures } from '../kit/Figures';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { type OrderListView, type tenantOrderFigures, tenantOrderFilters, tenantOrderPeriods } from './orderList';
import { copyFor, tenantOrderFilterLabels } from './orderList.copy';

/**
 * The screen starts with a size of 25, so that value must stay in this list, or no size chip would
 * be selected at first.
 */
const PAGE_SIZES = [25, 50];

/**
 * The view and its results travel together: figures and found must belong to the same view, or the
 * numbers would contradict the selected chips.
 */
type OrderListHeaderProps = {
  view: OrderListView;
  /** Changes the view and returns to the first page. */
  onChange: (changed: Partial<OrderListView>) => void;
  /** Undefined until the orders have been read. */
  figures: ReturnType<typeof tenantOrderFigures> | undefined;
  /**
   * Counts the matches on all pages, not the rows on view. Undefined until the orders have been
   * read; 0 is a real answer and is shown, which is why the check below compares with undefined.
   */
  found: number | undefined;
};

/** The filters of the order list, and figures for the chosen period. */
export function OrderListHeader({ view, onChange, figures, found }: OrderListHeaderProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = copyFor(language);
  const filterLabels = tenantOrderFilterLabels(language);
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];

  // A linked period takes the place of the chosen one, so no period chip is selected while there
  // is one. A tap on a period must pass linked as undefined explicitly, because the owner merges
  // by spreading and a key left out would keep the link in force. The filter can also come from a
  // link: if it is none of tenantOrderFilters, no status chip is selected. DayPair gets the whole
  // view as its days and onChange directly, so what it reports has to be fields of the view.
  return (
    <>
      <TenantFilterGroup>
        {tenantOrderFilters.map((filter) => (
          <StatusChip
            key={filter}
            label={filterLabels[filter]}
            selected={filter === view.filter}
            onPress={() => onChange({ filter })}
          />
        ))}
      </TenantFilterGroup>
      <Figures
        figures={(['active', 'assigned', 'delivered', 'liveMissions'] as const).map((key) => ({
          label: copy[key],
          count: figures?.[key],
          note: copy.metricsHint,
        }))}
      />
      <Card>
        <SearchField
          text={view.search}
          onChange={(search) => onChange({ search })}
          placeholder={copy.searchPlaceholder}
        />
        <Text style={[styles.heading, { color: theme.text }]}>{copy.orderWindow}</Text>
        <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.rail}>
          {tenantOrderPeriods.map((period) => (
            <Chip
              key={period}
              label={copy.dateRangeLabels[period]}
              selected={period === view.period && !view.linked}
              onPress={() => onChange({ period, linked: undefined })}
            />
          ))}
        </SteadyScroll>
        {view.period === 'custom' && (
          <>
            <DayPair mayBeOpen days={view} labels={{ from: copy.customFrom, to: copy.customTo }} onChange={onChange} />
            <Text style={quiet}>{copy.customRangeHint}</Text>
          </>
        )}
        <View style={styles.row}>
          <Text style={quiet}>{copy.pageSize}</Text>
          <TenantFilterGroup>
            {PAGE_SIZES.map((size) => (
              <Chip key={size} label={String(size)} selected={size === view.size} onPress={() => onChange({ size })} />
            ))}
          </TenantFilterGroup>
          {found !== undefined && (
            <Text
              accessibilityLiveRegion="polite"
              style={[quiet, styles.found]}
            >{`${formatCount(found, language)} ${copy.ordersInView}`}</Text>
          )}
        </View>
      </Card>
    </>
  );
}

type StatusChipProps = { label: string; selected: boolean; onPress: () => unknown };

/**
 * The selected state is given twice, as colour for the eye and as aria-selected for screen
 * readers; the screen's tests look for it by the latter. When not selected, the style entry is
 * false, which React Native skips.
 */
function StatusChip({ label, selected, onPress }: StatusChipProps) {
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={label}
      aria-selected={selected}
      onPress={onPress}
      style={[tenantPresentation.chip, selected && { backgroundColor: theme.tint }]}
    >
      <Text style={[tenantPresentation.buttonText, { color: selected ? baseColors.white : theme.textSecondary }]}>
        {label}
      </Text>
    </ActionPressable>
  );
}

/**
 * The automatic start margin pushes the number found to the far end of its row, on the left in a
 * right-to-left layout.
 */
const styles = StyleSheet.create({
  heading: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  rail: { gap: 8 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  found: { marginStart: 'auto' },
});
