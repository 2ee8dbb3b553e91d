/*
 * Turns figures that a landing has already formatted into the sections the role pages have in
 * common: a short list, a payout destination and a group of buttons. The page data arrives as the
 * `landing` made by `useLanding`, which supplies the currency, the destinations and the state of
 * the summary; the rows come separately, as finished strings. `LandingRows` draws its entries with
 * `ListRow`, which a page can also use by itself for one row.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { hasFailed } from '@/core/queryCache';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { ProviderDestinationCard } from '@/ui/kits/v2/ProviderDestinationCard';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { isOneWord, localeValue } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import type { AccountRole } from '../accounts/financialCenter.copy';
import { financePresentationCopy } from '../financePresentation.copy';
import { pickAccount } from '../payouts/payouts';
import type { Landing } from './LandingPage';
import { landingCopy } from './landing.copy';

/**
 * `id` is the React key and must be unique within a list. `amount` and `status` are shown as
 * given, so the caller formats and translates them; `status` may be empty. Without `onPress` the
 * row is a plain view and cannot be pressed.
 */
export type LandingRow = {
  id: string;
  icon: IconName;
  title: string;
  about: string;
  amount: string;
  status: string;
  onPress?: () => unknown;
};

type RowsProps = { title: string; rows: LandingRow[]; landing: Landing; onViewAll: () => unknown };

/** A titled section with a few rows and a link to the whole list. */
export function LandingRows({ title, rows, landing: { summary }, onViewAll }: RowsProps) {
  const { language, palette } = useV2Look();
  const copy = landingCopy[language];
  // Used only while the summary has no data: either its read failed or it is still loading.
  // `noRows` needs data, so an empty list is not claimed before the summary has answered. After a
  // failed refresh with older data, the data still decides.
  const missing = hasFailed(summary) ? financePresentationCopy[language].unavailable : copy.loading;
  const link = <SectionLink label={copy.viewAll} spokenLabel={`${copy.viewAll}: ${title}`} onPress={onViewAll} />;
  return (
    <V2Section title={title} action={link}>
      {rows.length === 0 && (
        <Text style={[styles.quiet, { color: palette.muted }]}>{summary.data ? copy.noRows : missing}</Text>
      )}
      {rows.map((row, index) => (
        <ListRow key={row.id} row={row} last={index === rows.length - 1} />
      ))}
    </V2Section>
  );
}

/**
 * `last` comes from the caller, since a row does not know its neighbours; it drops the line below
 * the row. The border colour is set either way but has no effect without that width.
 */
export function ListRow({ row, last }: { row: LandingRow; last: boolean }) {
  const { language, palette } = useV2Look();
  const { icon, title, about, amount, status, onPress } = row;
  const style = [styles.row, !last && styles.parted, { borderColor: palette.border }];
  const strong = [styles.strong, { color: palette.text }];
  const quiet = [styles.quiet, { color: palette.muted }];
  const content = (
    <>
      <View style={[styles.icon, { backgroundColor: palette.soft }]}>
        <Ionicons name={icon} size={20} color={palette.blue} />
      </View>
      <View style={styles.about}>
        <Text fits={isOneWord(title)} numberOfLines={1} style={strong}>
          {localeValue(title, language)}
        </Text>
        <DottedText style={quiet}>{about}</DottedText>
      </View>
      <View style={styles.end}>
        <Text fits style={strong}>
          {amount}
        </Text>
        <Text numberOfLines={1} style={quiet}>
          {status}
        </Text>
      </View>
    </>
  );
  // A pressable row gets title, details, amount and status joined into one label, which names the
  // whole row.
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <ActionPressable label={[title, about, amount, status].join(', ')} onPress={onPress} style={style}>
      {content}
    </ActionPressable>
  );
}

/** The payout destination that receives money in the account's currency. */
export function PrimaryDestination({ role, landing }: { role: AccountRole; landing: Landing }) {
  const { language } = useV2Look();
  // `currency` is the one `useLanding` settled on, so it is set even without a balance.
  // `destinations` is empty when there is no account, which `TenantLanding` allows by drawing this
  // section regardless.
  const { destinations, currency } = landing;
  const copy = landingCopy[language];
  return (
    <V2Section title={copy.primaryDestination} subtitle={copy.primaryDestinationHint}>
      <ProviderDestinationCard
        account={pickAccount(destinations, currency)}
        currency={currency}
        onPress={() => openScreen(`/(${role})/payout-methods`)}
      />
    </V2Section>
  );
}

/**
 * `label` is a key into the copy, not a text; it also serves as the React key, so a label may
 * occur once per list.
 */
export type LandingLink = { label: keyof typeof landingCopy.en; icon: IconName; route: Href };

export function LandingLinks({ links }: { links: readonly LandingLink[] }) {
  const { language } = useV2Look();
  return (
    <View style={buttonRow}>
      {links.map(({ label, icon, route }) => (
        <V2Button
          key={label}
          kind="secondary"
          icon={icon}
          label={landingCopy[language][label]}
          onPress={() => openScreen(route)}
          style={inButtonRow(2)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10 },
  parted: { borderBottomWidth: StyleSheet.hairlineWidth },
  icon: { width: 42, height: 42, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  about: { flex: 1, gap: 1 },
  end: { maxWidth: '42%', alignItems: 'flex-end', gap: 1 },
  strong: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  quiet: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
