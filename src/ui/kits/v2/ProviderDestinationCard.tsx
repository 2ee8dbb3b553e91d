import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { inOwnDirection, localeChevron } from '../../locale/locale';
import { currencyLabel } from '../../money/currencyLabel';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import { lightTint, mobileV2 } from './palette';
import {
  isPrimaryForCurrency,
  knownProvider,
  type PayoutAccount,
  providerCopy,
  providerDisplayName,
} from './payoutProvider';
import { useV2Look } from './useV2Look';

type ProviderDestinationCardProps = {
  account?: PayoutAccount | null;
  currency: string;
  onPress?: () => unknown;
};

/** Account that receives the payouts of a store or a driver, or a note that there is none yet. */
export function ProviderDestinationCard({ account, ...card }: ProviderDestinationCardProps) {
  return account?.exists ? <Destination account={account} {...card} /> : <NoDestination {...card} />;
}

type CardProps = Omit<ProviderDestinationCardProps, 'account'>;

function NoDestination({ onPress }: CardProps) {
  const { palette, language } = useV2Look();
  const copy = providerCopy(language);
  return (
    <Card
      label={copy.unavailable}
      outline={palette.border}
      mark={<Ionicons name="business-outline" size={22} color={palette.blue} />}
      onPress={onPress}
    >
      <Text style={[styles.name, { color: palette.text }]}>{copy.unavailable}</Text>
      <Text style={[styles.line, { color: palette.muted }]}>{copy.provider}</Text>
    </Card>
  );
}

function Destination({ account, currency, onPress }: CardProps & { account: PayoutAccount }) {
  const { palette, language } = useV2Look();
  const copy = providerCopy(language);
  const isPrimary = isPrimaryForCurrency(account, currency);
  const isVerified = account.payoutReady === true && account.payoutsEnabled === true;
  const name = providerDisplayName(account.provider, copy.provider);
  const destination = account.maskedDestination || account.institutionName || account.accountType || copy.provider;
  const rank = isPrimary ? copy.primary : copy.notPrimary;
  const status = isVerified ? copy.verified : copy.action;
  const statusColor = isVerified ? palette.green : palette.amber;
  const pillColors = isPrimary
    ? { backgroundColor: lightTint(palette.blue), color: palette.blueText }
    : { backgroundColor: palette.soft, color: palette.muted };

  return (
    <Card
      label={[name, rank, destination, status].join(', ')}
      outline={isPrimary ? palette.blue : palette.border}
      mark={<ProviderMark provider={account.provider} />}
      markGround={knownProvider(account.provider) && WORDMARK_GROUND}
      onPress={onPress}
    >
      <View style={styles.row}>
        <Text numberOfLines={1} style={[styles.name, { color: palette.text }]}>
          {name}
        </Text>
        <Text style={[styles.pill, pillColors]}>{rank}</Text>
      </View>
      <Text numberOfLines={1} style={[styles.line, { color: palette.muted }]}>
        {inOwnDirection(destination)}
      </Text>
      <View style={[styles.row, styles.facts]}>
        <View style={[styles.dot, { backgroundColor: statusColor }]} />
        <Text style={[styles.fact, { color: statusColor }]}>{status}</Text>
        {account.mode ? <Text style={[styles.fact, { color: palette.muted }]}>{account.mode}</Text> : null}
        <Text style={[styles.fact, { color: palette.muted }]}>{currencyLabel(currency, language)}</Text>
      </View>
    </Card>
  );
}

type CardFrameProps = {
  label: string;
  outline: string;
  mark: ReactNode;
  markGround?: string;
  onPress?: () => unknown;
  children: ReactNode;
};

function Card({ label, outline, mark, markGround, onPress, children }: CardFrameProps) {
  const { palette, language } = useV2Look();
  const content = (
    <>
      <View style={[styles.mark, { backgroundColor: markGround ?? palette.soft }]}>{mark}</View>
      <View style={styles.texts}>{children}</View>
    </>
  );
  const cardStyle = [styles.card, { borderColor: outline }];
  if (!onPress) return <View style={cardStyle}>{content}</View>;
  return (
    <ActionPressable label={label} onPress={onPress} style={cardStyle}>
      {content}
      <Ionicons name={localeChevron(language)} size={18} color={palette.text} />
    </ActionPressable>
  );
}

// The providers' brand colours cannot be read on a dark background, so the name always stands on white.
const WORDMARK_GROUND = '#FFFFFF';

/** Name of the provider in its brand colour, or the icon of a building for other providers. */
function ProviderMark({ provider }: { provider: string | null | undefined }) {
  const name = knownProvider(provider);
  if (!name) return <Ionicons name="business-outline" size={24} color={mobileV2.blue} />;
  return (
    <Text aria-label={name} allowFontScaling={false} style={name === 'Stripe' ? styles.stripe : styles.paypal}>
      {name === 'Stripe' ? 'stripe' : name}
    </Text>
  );
}

const styles = StyleSheet.create({
  card: {
    width: '100%',
    minHeight: 82,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 13,
    borderRadius: 14,
    borderWidth: 1,
  },
  mark: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
  stripe: { ...font.bold, color: '#635BFF', fontSize: 17, lineHeight: 26, letterSpacing: -0.8 },
  paypal: { ...font.bold, color: '#003087', fontSize: 11, lineHeight: 17 },
  texts: { flex: 1 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  name: { ...font.bold, flexShrink: 1, fontSize: 13, lineHeight: 20 },
  pill: {
    ...font.bold,
    paddingHorizontal: 7,
    paddingVertical: 4,
    borderRadius: 999,
    overflow: 'hidden',
    fontSize: 9,
    lineHeight: 14,
  },
  line: { ...font.regular, marginTop: 3, fontSize: 10, lineHeight: 15 },
  facts: { marginTop: 5 },
  dot: { width: 5, height: 5, borderRadius: 3 },
  fact: { ...font.medium, fontSize: 8.5, lineHeight: 13, textTransform: 'uppercase' },
});
