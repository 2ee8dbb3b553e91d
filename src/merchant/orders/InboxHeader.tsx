import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { CommerceFilterChip } from '@/ui/widgets/CommerceFilterChip';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { CountRow } from '../CountRow';
import { ClosedStoreNotice } from '../dashboard/ClosedStoreNotice';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { type MerchantOrderQueue, merchantOrderQueues } from './merchantOrders';
import { localizeMerchantOrderQueue, merchantOrdersCopy } from './merchantOrders.copy';
import { summaryMetrics } from './orderInbox';

const texts = copyByLanguage({
  section: { ar: 'الطلبات', en: 'ORDERS' },
  browse: { ar: 'تصفّح الطلبات', en: 'Browse orders' },
});

type Queues = Record<MerchantOrderQueue, Order[]>;

/** Content width from which the totals fit beside the heading, so that a low tablet also shows the first order. */
const ROOM_FOR_TOTALS = 760;

/** Larger system text needs more width. */
function useHasRoom(): boolean {
  const { fontScale } = useWindowDimensions();
  return useMerchantResponsive().contentWidth / Math.max(1, fontScale) >= ROOM_FOR_TOTALS;
}

/** `queues` is undefined before the first answer. */
export function InboxHeading({ queues, onRefresh }: { queues: Queues | undefined; onRefresh: () => unknown }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const hasRoom = useHasRoom();
  const copy = merchantOrdersCopy(language);
  const secondary = { color: theme.textSecondary };
  return (
    <View style={styles.heading}>
      <View style={styles.rest}>
        <Text style={[styles.small, secondary]}>{`NOLTO DEVID / ${texts[language].section}`}</Text>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.title}
        </Text>
        <Text fits style={[styles.small, secondary]}>
          {copy.subtitle}
        </Text>
      </View>
      {hasRoom && queues && (
        <View style={styles.rest}>
          <Totals queues={queues} />
        </View>
      )}
      <RefreshButton label={copy.refresh} onPress={onRefresh} />
    </View>
  );
}

function Totals({ queues }: { queues: Queues }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantOrdersCopy(language);
  const metrics = summaryMetrics(queues);
  return (
    <CountRow
      counts={[
        { icon: 'notifications-outline', color: '#549AFF', count: metrics.new, label: copy.metricsNew },
        { icon: 'flame-outline', color: commerceColors.info, count: metrics.active, label: copy.metricsActive },
        { icon: 'bag-check-outline', color: commerceColors.success, count: metrics.ready, label: copy.metricsReady },
        {
          icon: 'checkmark-done-outline',
          color: theme.textSecondary,
          count: metrics.completed,
          label: copy.metricsDone,
        },
      ]}
    />
  );
}

type InboxHeadProps = {
  queues: Queues;
  queue: MerchantOrderQueue;
  onQueue: (queue: MerchantOrderQueue) => void;
  search: string;
  onSearch: (words: string) => void;
  /** Number of orders in the list below. */
  shown: number;
};

/** Above the list of orders: search, the queues to choose from, and the totals if they are not beside the heading. */
export function InboxHead({ queues, queue, onQueue, search, onSearch, shown }: InboxHeadProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantOrdersCopy(language);
  const hasRoom = useHasRoom();

  return (
    <View style={styles.head}>
      {!hasRoom && <Totals queues={queues} />}
      <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
        <View style={styles.browse}>
          <Text style={[styles.browseTitle, { color: theme.text }]}>{texts[language].browse}</Text>
          <Text style={[styles.bubble, { color: theme.text, backgroundColor: theme.surfaceSecondary }]}>
            {formatCount(shown, language)}
          </Text>
          <View style={hasRoom ? styles.rest : styles.line}>
            <SearchField text={search} onChange={onSearch} placeholder={copy.search} />
          </View>
        </View>
        <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
          {merchantOrderQueues.map((one) => (
            <CommerceFilterChip
              key={one}
              label={localizeMerchantOrderQueue(one, language)}
              count={queues[one].length}
              selected={one === queue}
              onPress={() => onQueue(one)}
            />
          ))}
        </SteadyScroll>
      </View>
      <ClosedStoreNotice isBrief />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: spacing.sm },
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  rest: { flex: 1 },
  line: { width: '100%' },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  title: { ...font.bold, fontSize: 22, lineHeight: 34 },
  card: { gap: spacing.sm, padding: spacing.sm, borderWidth: 1, borderRadius: borderRadius.xl },
  browse: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  browseTitle: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  bubble: {
    ...font.bold,
    minWidth: 28,
    paddingHorizontal: 8,
    fontSize: 12,
    lineHeight: 24,
    textAlign: 'center',
    borderRadius: 12,
    overflow: 'hidden',
  },
  chips: { gap: spacing.sm, paddingVertical: 2 },
});
