import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { type MerchantOrderQueue, merchantOrderQueues } from './merchantOrders';
import { localizeMerchantOrderQueue, merchantOrdersCopy } from './merchantOrders.copy';
import { searchOrders } from './orderInbox';

type EmptyQueueProps = {
  queues: Record<MerchantOrderQueue, Order[]>;
  search: string;
  onQueue: (queue: MerchantOrderQueue) => void;
};

/** Takes the place of an empty list, and says where the orders may be instead. */
export function EmptyQueue({ queues, search, onQueue }: EmptyQueueProps) {
  const { language } = useI18n();
  const copy = merchantOrdersCopy(language);
  if (search.trim() === '')
    return <EmptyState icon="receipt-outline" title={copy.noOrders} description={copy.subtitle} />;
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

const styles = StyleSheet.create({ centred: { justifyContent: 'center' } });
