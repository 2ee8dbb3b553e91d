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

/** Takes the place of an empty list, and leads to where the orders are instead: those found, or the new ones. */
export function EmptyQueue({ queues, search, onQueue }: EmptyQueueProps) {
  const { language } = useI18n();
  const copy = merchantOrdersCopy(language);
  const isSearched = search.trim() !== '';
  const offered = isSearched ? merchantOrderQueues : (['new'] as const);
  const found = offered.map((one) => ({ one, count: searchOrders(queues[one], search, language).length }));
  return (
    <View>
      <EmptyState
        icon="receipt-outline"
        title={isSearched ? copy.noSearchResults : copy.noOrders}
        description={isSearched ? copy.search : copy.subtitle}
      />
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
