/*
 * Shows what a payment by card, Bancontact or Google Pay looks like, without starting one. The
 * method comes from the `methodId` parameter of the route and decides the title, the logo and the
 * wording. The saved address feeds the quote, and the quote gives the total at the top. The button
 * for going on is disabled and has no action, so the screen itself offers only the two ways out
 * that call `goBack`.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { PaymentBrand } from '@/ui/kits/v2/PaymentBrand';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { leftToRight } from '@/ui/locale/locale';
import { leaveScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useCustomerSavedLocation } from '../addresses.queries';
import { type OnlineMethod, onlineMethods } from '../onlinePayment';
import { customerCheckoutAmountLabel } from '../orderLabels';
import { useCustomerCheckoutQuote } from '../quote.queries';
import { StepPage } from '../StepPage';
import { cardEntryCopy } from './cardEntry.copy';

/**
 * Needs a key for each `OnlineMethod`, because `brands[method]` picks the logo below.
 */
const brands = { CARD: 'card', BANCONTACT: 'bancontact', GOOGLE_PAY: 'google' } as const;

/**
 * A route parameter can be a string, a list or missing, and `flat` turns all three into a list
 * whose first entry counts. So `['BANCONTACT', 'CARD']` gives BANCONTACT, and a missing or unknown
 * value gives CARD.
 */
function methodOf(parameter: string | string[] | undefined): OnlineMethod {
  const [value] = [parameter].flat();
  return onlineMethods.find((method) => method === value) ?? 'CARD';
}

/**
 * Entry of an online payment. Online payments are switched off in this market: no screen leads here, and a user who
 * comes through a link is told so.
 */
export function CardEntryScreen() {
  const { language } = useV2Look();
  const copy = cardEntryCopy[language];
  const method = methodOf(useLocalSearchParams<{ methodId?: string | string[] }>().methodId);

  const { data: location } = useCustomerSavedLocation();
  // The quote waits for a valid saved address. It is asked for without a method, so the request is
  // the same whichever method is on view.
  const quote = useCustomerCheckoutQuote({
    enabled: location?.hasValidAddress === true,
    deliveryLocation: location,
  });
  // Without a price `total` is undefined. The screen then shows dots while the quote is loading,
  // and after that the text for a missing total.
  const { total } = quote.data?.pricing ?? {};

  const isCard = method === 'CARD';
  // Bancontact alone gets the wording of an immediate payment. Card and Google Pay share the
  // wording of an authorization.
  const isImmediate = method === 'BANCONTACT';
  const titles = { CARD: copy.card, BANCONTACT: 'Bancontact', GOOGLE_PAY: 'Google Pay' };
  const goBack = () => leaveScreen('/(customer)/payment');

  return (
    <StepPage
      title={isCard ? copy.title : titles[method]}
      subtitle={copy.subtitle}
      onBack={goBack}
      footer={
        <V2Button
          disabled
          icon="lock-closed-outline"
          label={copy.open}
          onPress={() => undefined}
          style={styles.continue}
        />
      }
    >
      <V2Hero
        compact
        icon="lock-closed-outline"
        eyebrow={isImmediate ? copy.immediate : copy.authorization}
        amount={quote.isLoading ? '…' : customerCheckoutAmountLabel(total, language)}
        subtitle={isImmediate ? copy.immediateBody : copy.captured}
      />
      <V2Section title={titles[method]} subtitle={copy.hosted} action={<PaymentBrand type={brands[method]} />}>
        {isCard && (
          <View style={styles.fields}>
            <Placeholder label={copy.number} value="••••  ••••  ••••  ••••" />
            <View style={styles.row}>
              <Placeholder label={copy.expiry} value="MM / YY" />
              <Placeholder label={copy.cvc} value="•••" />
            </View>
          </View>
        )}
        <V2Notice title={copy.never} />
      </V2Section>
      <V2Notice
        icon="timer-outline"
        title={copy.pending}
        body={isImmediate ? copy.immediatePendingBody : copy.pendingBody}
      />
      <V2Notice tone="warning" title={copy.unavailable} />
      <SectionLink label={copy.back} onPress={goBack} />
    </StepPage>
  );
}

/** Shows which card details the payment provider will ask for. They are never typed in this app. */
function Placeholder({ label, value }: { label: string; value: string }) {
  // The box is set left to right, so that a pattern such as `MM / YY` keeps its order on an Arabic
  // screen.
  const { palette } = useV2Look();
  return (
    <View style={styles.field}>
      <Text style={[styles.label, { color: palette.muted }]}>{label}</Text>
      <View style={[leftToRight, styles.box, { backgroundColor: palette.soft, borderColor: palette.border }]}>
        <Text style={[styles.value, { color: palette.muted }]}>{value}</Text>
      </View>
    </View>
  );
}

/**
 * `field` may grow and shrink, so the expiry date and the security code share the width of one
 * row.
 */
const styles = StyleSheet.create({
  continue: { flex: 1 },
  fields: { gap: 12, marginBottom: 14 },
  row: { flexDirection: 'row', gap: 12 },
  field: { flexGrow: 1, flexShrink: 1, gap: 4 },
  label: { ...font.medium, fontSize: 12, lineHeight: 20 },
  box: { minHeight: 46, justifyContent: 'center', paddingHorizontal: 12, borderWidth: 1, borderRadius: 12 },
  value: { ...font.regular, fontSize: 15, lineHeight: 23 },
});
