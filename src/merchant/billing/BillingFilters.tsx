/*
 * Lets a merchant narrow the settlements by period, payment channel, status and search text.
 * Channel, status and search are held by the parent and come back through filter, whereas the
 * chosen range and the typed days are kept here. The parent hears of a range only as a finished
 * period from periodOf, so invalid days never reach it.
 */
import { useState } from 'react';
import { Button } from '@/ui/controls/Button';
import { SearchField } from '@/ui/controls/SearchField';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { spacing } from '@/ui/theme/commerceTokens';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { MerchantPanel } from '../workspace/MerchantPanel';
import {
  type BillingFilter,
  type BillingPeriod,
  type BillingRange,
  billingChannels,
  billingRanges,
  billingStatusFilters,
  FIRST_RANGE,
  periodOf,
} from './billing';
import { billingChannelCopy, billingCopy, billingRangeCopy, billingStatusCopy } from './billing.copy';

/**
 * onFilter gets just the field that has changed, which the parent has to merge into its filter.
 */
type BillingFiltersProps = {
  filter: BillingFilter;
  onFilter: (changed: Partial<BillingFilter>) => void;
  onPeriod: (period: BillingPeriod) => void;
};

/**
 * Filters of the settlements. A new period is requested from the server, the other filters apply to the loaded data.
 */
export function BillingFilters({ filter, onFilter, onPeriod }: BillingFiltersProps) {
  const { language } = useI18n();
  const copy = billingCopy[language];
  // Nothing is reported on mount, so the parent has to start with the period of FIRST_RANGE by
  // itself.
  const [range, setRange] = useState<BillingRange>(FIRST_RANGE);
  // Kept as typed, and kept when another range is chosen: on a return to "custom", two valid days
  // apply at once.
  const [days, setDays] = useState({ from: '', to: '' });
  const [isInvalid, setInvalid] = useState(false);

  /** For "custom", the previous period stays on view until two valid days are entered. */
  function choose(next: BillingRange) {
    setRange(next);
    setInvalid(false);
    // Takes next, since range still has its old value in this run.
    const period = periodOf(next, days);
    if (period) onPeriod(period);
  }

  function apply() {
    // No period means that the days are invalid. The error then stays until the next valid apply
    // or choice of a range; typing alone does not clear it.
    const period = periodOf('custom', days);
    setInvalid(!period);
    if (period) onPeriod(period);
  }

  // Ties the texts to the keys, so that a key without a text does not compile. The item whose key
  // equals chosen is the active one.
  const groupOf = <Key extends string>(
    keys: readonly Key[],
    texts: Record<Key, string>,
    chosen: Key,
    onChoose: (key: Key) => void,
  ) => keys.map((key) => ({ key, label: texts[key], active: key === chosen, onPress: () => onChoose(key) }));

  return (
    <MerchantPanel style={{ gap: spacing.md }}>
      <MerchantFilterGroup
        compact
        title={copy.rangeTitle}
        items={groupOf(billingRanges, billingRangeCopy[language], range, choose)}
      />
      {range === 'custom' && (
        <>
          <FieldPair>
            <TextField label={copy.customFrom} value={days.from} onChangeText={(from) => setDays({ ...days, from })} />
            <TextField
              label={copy.customTo}
              value={days.to}
              error={isInvalid ? copy.invalidDays : undefined}
              onChangeText={(to) => setDays({ ...days, to })}
            />
          </FieldPair>
          <Button label={copy.applyRange} onPress={apply} />
        </>
      )}
      <MerchantFilterGroup
        compact
        title={copy.channelTitle}
        items={groupOf(billingChannels, billingChannelCopy[language], filter.channel, (channel) =>
          onFilter({ channel }),
        )}
      />
      <MerchantFilterGroup
        compact
        title={copy.statusTitle}
        items={groupOf(billingStatusFilters, billingStatusCopy[language], filter.status, (status) =>
          onFilter({ status }),
        )}
      />
      <SearchField
        text={filter.search}
        placeholder={copy.searchPlaceholder}
        onChange={(search) => onFilter({ search })}
      />
    </MerchantPanel>
  );
}
