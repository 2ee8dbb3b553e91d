import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { spacing } from '@/ui/theme/commerceTokens';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { ClosedStoreNotice } from '../dashboard/ClosedStoreNotice';
import { type MerchantOrderQueue, merchantOrderQueues } from './merchantOrders';
import { localizeMerchantOrderQueue, merchantOrdersCopy } from './merchantOrders.copy';
import { searchOrders } from './orderInbox';

type EmptyQueueProps = {
  queues: Record<MerchantOrderQueue, Order[]>;
  queue: MerchantOrderQueue;
  search: string;
  onQueue: (queue: MerchantOrderQueue) => void;
};

/** Takes the place of an empty list, and says where the orders may be instead. */
export function EmptyQueue({ queues, queue, search, onQueue }: EmptyQueueProps) {
  const { language } = useI18n();
  const copy = merchantOrdersCopy(language);
  if (search.trim() === '')
    return (
      <>
        <View style={styles.notices}>{queue === 'new' && <ClosedStoreNotice />}</View>
        <EmptyState icon="receipt-outline" title={copy.noOrders} description={copy.subtitle} />
      </>
    );
  const found = merchantOrderQueues.map((one) => ({ one, count: searchOrders(queues[one], search, language).length }));
  return (
    <View>
      <EmptyState icon="receipt-outline" title={copy.noSearchResults} description={copy.search} />
      <View style={[buttonRow, styles.centred]}>
        {found.map(
          ({ one, count }) =>
            count > 0 && (
              <Button
                key={one}
                kind="secondary"
                label={`${localizeMerchantOrderQueue(one, language)}: ${formatCount(count, language)}`}
                onPress={() => onQueue(one)}
              />
            ),
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ notices: { gap: spacing.md }, centred: { justifyContent: 'center' } });
