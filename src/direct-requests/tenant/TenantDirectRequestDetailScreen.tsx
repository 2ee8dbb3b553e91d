/*
 * Loads one direct request by the id in the route and shows its facts and amounts above the
 * actions that can be taken on it. The cards and RequestActions get the same object from one read.
 * The version that an untouched draft sends is therefore that of the facts on view, and a refetch
 * renews both together.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet } from 'react-native';
import type { DirectRequest } from '@/business/directRequests/directRequest';
import { displayFinancialReference } from '@/finance/financialReference';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { describePricingRule, directRequestsCopy, requestTime } from '../directRequests.copy';
import { InfoRow, RequestTags } from '../RequestParts';
import { useTenantDirectRequest } from '../tenantRequests.queries';
import { RequestActions } from './RequestActions';

/** A direct request on the operator's side: its facts, its quote and the actions on it. */
export function TenantDirectRequestDetailScreen() {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  // The type parameter is not checked at run time. The default keeps id a string when the route
  // carries none.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const request = useTenantDirectRequest(id);
  return (
    <Page title={copy.details} home="/(tenant)/direct-requests" onRefresh={request.refetch}>
      <ReadView read={request} failure={{ title: copy.requestFailed, missing: copy.notFound }}>
        {(shown) => (
          <>
            <RequestCards request={shown} />
            <RequestActions request={shown} />
          </>
        )}
      </ReadView>
    </Page>
  );
}

/**
 * Only displays. The fee rule comes from the request's own defaultRuleSnapshot, not from the
 * current settings, so it can differ from the rule on the accounting screen.
 */
function RequestCards({ request }: { request: DirectRequest }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = directRequestsCopy[language];
  // The quantity row is left out when there is nothing to show, while missing notes get a text
  // saying so. The quantity uses a ternary with null because && would pass an empty string on as a
  // child, and React Native accepts text only inside a Text.
  return (
    <>
      <Card title={request.title}>
        <Text style={[styles.text, { color: theme.text }]}>{request.description}</Text>
        <RequestTags request={request} show={['status', 'approval', 'accounting', 'cash']} />
      </Card>
      <Card title={copy.requestSnapshot}>
        <InfoRow label={copy.identifier} value={displayFinancialReference(request.id, 'ORD')} />
        <InfoRow label={copy.titleField} value={request.title} />
        {request.quantityDetails ? <InfoRow label={copy.quantityField} value={request.quantityDetails} /> : null}
        <InfoRow label={copy.notesField} value={request.notes || copy.noNotes} />
        <InfoRow label={copy.phoneField} value={request.customerPhone} />
        <InfoRow label={copy.addressField} value={request.deliveryAddress} />
        <InfoRow label={copy.createdAt} value={requestTime(request.createdAt, language)} />
        <InfoRow label={copy.tenantRule} value={describePricingRule(request.defaultRuleSnapshot, language)} />
      </Card>
      <Card title={copy.quoteSummary}>
        <InfoRow label={copy.quoteBase} value={formatMoney(request.baseQuote, language)} />
        <InfoRow label={copy.deliveryFee} value={formatMoney(request.deliveryFee, language)} />
        <InfoRow strong label={copy.quoteTotal} value={formatMoney(request.quotedTotal, language)} />
        <InfoRow label={copy.codExpected} value={formatMoney(request.codExpected, language)} />
        <InfoRow label={copy.codCollected} value={formatMoney(request.codCollected, language)} />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 15, lineHeight: 25 } });
