/*
 * Shows one balance as a large available amount with tiles below it. Some tiles are there for
 * everyone, those in `figures` depend on the role, and those in `others` depend on the amount.
 * Every amount is looked up by its field name and formatted by `show`, so the two tables hold
 * names and no values.
 */
import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { MetricTile, MetricTiles, V2Hero } from '@/ui/kits/v2/V2Figures';
import { formatMoney } from '@/ui/money/formatMoney';
import { type AccountRole, financialCenterCopy, roleFinancialCopy } from './financialCenter.copy';
import type { FinancialBalance } from './financialOverview';

/**
 * The currency code is left out because it is the one field that is not shown as an amount.
 */
type Part = Exclude<keyof FinancialBalance, 'currencyCode'>;
type Label = keyof typeof financialCenterCopy.en;
type Figure = { part: Part; label: Label; icon: IconName; roles: AccountRole[] };

/**
 * The order here is the order on screen. A role sees its tiles even when the amount is zero: a
 * driver gets payables, pending, held, in transfer and paid. To give a role another tile, add the
 * role to that row.
 */
const figures: Figure[] = [
  { part: 'totalReceivables', label: 'receivables', icon: 'cash-outline', roles: ['merchant', 'tenant'] },
  { part: 'totalPayables', label: 'payables', icon: 'receipt-outline', roles: ['driver', 'tenant'] },
  { part: 'pending', label: 'pending', icon: 'time-outline', roles: ['driver', 'merchant', 'tenant'] },
  { part: 'held', label: 'held', icon: 'shield-outline', roles: ['driver', 'merchant', 'tenant'] },
  { part: 'inTransfer', label: 'inTransfer', icon: 'swap-horizontal-outline', roles: ['driver', 'merchant'] },
  { part: 'paid', label: 'paid', icon: 'checkmark-circle-outline', roles: ['driver', 'tenant'] },
  {
    part: 'refundsAndAdjustments',
    label: 'refundsAdjustments',
    icon: 'return-down-back-outline',
    roles: ['merchant'],
  },
];

/** Tiles that appear only for an amount above zero. */
const others = ['merchantPayables', 'driverPayables', 'platformFees'] as const;

/**
 * False for a missing, zero or negative amount. `minor` is a bigint, hence the comparison with
 * `0n`. The same test turns the tile of the amount due red and lets the tiles in `others` appear.
 */
const isOwed = (amount: Money | undefined) => amount !== undefined && amount.minor > 0n;

/** The balance in one currency, split by state. */
export function CurrencyBalance({ balance, role }: { balance: FinancialBalance; role: AccountRole }) {
  const { language, palette } = useV2Look();
  const copy = financialCenterCopy[language];
  // Takes the field name instead of the amount, so that rows of both tables can be passed straight
  // in.
  const show = (part: Part) => formatMoney(balance[part], language);

  return (
    <View style={styles.balance}>
      <V2Hero compact eyebrow={copy.available} amount={show('available')} />
      <MetricTiles>
        <MetricTile color={palette.blue} label={copy.netPosition} value={show('netFinancialPosition')} />
        <MetricTile
          color={isOwed(balance.amountDue) ? palette.red : palette.border}
          style={isOwed(balance.amountDue) && { borderColor: palette.red }}
          label={copy.amountDue}
          value={show('amountDue')}
        />
        <MetricTile
          icon="trending-up-outline"
          color={palette.blue}
          label={roleFinancialCopy[role][language].gross}
          value={show('grossRevenue')}
        />
        {figures
          .filter(({ roles }) => roles.includes(role))
          .map(({ part, label, icon }) => (
            <MetricTile key={part} icon={icon} color={palette.blue} label={copy[label]} value={show(part)} />
          ))}
        {others
          .filter((part) => isOwed(balance[part]))
          .map((part) => (
            <MetricTile key={part} color={palette.amber} label={copy[part]} value={show(part)} />
          ))}
      </MetricTiles>
    </View>
  );
}

const styles = StyleSheet.create({ balance: { gap: 12 } });
