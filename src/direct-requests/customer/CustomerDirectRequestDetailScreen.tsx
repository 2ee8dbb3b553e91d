/*
 * Shows one direct request with its states, quote, submitted details and history, and lets the
 * customer approve or reject the quote. The screen reads the request by the id in the route, and
 * ReadView hands it to the cards once it is there. The decision card appears only while the
 * request awaits the customer. Both decisions run through one function, which sends the request as
 * it was on view and reports a failure in a dialog.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { awaitsCustomer, type DirectRequest } from '@/business/directRequests/directRequest';
import { isConflict, reasonForPeople } from '@/core/apiError';
import { useOrderHelp } from '@/tickets/orderHelp';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { finalButtonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import {
  useApproveCustomerDirectQuote,
  useCustomerDirectRequest,
  useRejectCustomerDirectQuote,
} from '../customerRequests.queries';
import { directRequestsCopy, requestTime, timelineTitle } from '../directRequests.copy';
import { InfoRow, RequestTags } from '../RequestParts';

/**
 * Words for the dialog before a rejection. The button that backs out says that the request is
 * kept, since a plain "Cancel" could be read as cancelling the request.
 */
const ownCopy = copyByLanguage({
  endsRequest: {
    ar: 'بهذا ينتهي طلبك، ولا يمكن فتحه من جديد.',
    en: 'This ends your request, and it cannot be opened again.',
  },
  keepRequest: { ar: 'الإبقاء على الطلب', en: 'Keep request' },
});

/** One direct request of the customer, with the decision on its quote. */
export function CustomerDirectRequestDetailScreen() {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  // The same read serves the page and its refresh: pulling to refresh repeats it, and the cards
  // are drawn from its result.
  const request = useCustomerDirectRequest(id);
  // Whoever has just sent the request must not read that it failed, and send it again.
  const title = errorText(request.error, language) ?? copy.requestFailed;
  return (
    <Page title={copy.featureTitle} home="/(customer)/direct-requests" onRefresh={request.refetch}>
      <ReadView read={request} failure={{ title, missing: copy.notFound }}>
        {(shown) => <RequestCards request={shown} />}
      </ReadView>
    </Page>
  );
}

/**
 * Rendered only with a request that was read, so the parts below can rely on its id and fields.
 * Decision goes away as soon as the request on view no longer awaits the customer.
 */
function RequestCards({ request }: { request: DirectRequest }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = directRequestsCopy[language];
  // The title is cut to 100 characters, which bounds the subject of the help request. The hook
  // runs for every request, as hooks must not depend on a condition; its button is shown only
  // after approval.
  const help = useOrderHelp(`"${request.title.slice(0, 100)}"`);
  return (
    <>
      <Card title={request.title}>
        <Text style={[styles.text, { color: theme.text }]}>{request.description}</Text>
        <RequestTags request={request} show={['status', 'approval', 'accounting', 'cash']} />
      </Card>
      {awaitsCustomer(request) && <Decision request={request} />}
      <Card title={copy.quoteSummary}>
        <InfoRow label={copy.quoteBase} value={formatMoney(request.baseQuote, language)} />
        <InfoRow label={copy.deliveryFee} value={formatMoney(request.deliveryFee, language)} />
        <InfoRow strong label={copy.quoteTotal} value={formatMoney(request.quotedTotal, language)} />
        <InfoRow label={copy.codExpected} value={formatMoney(request.codExpected, language)} />
      </Card>
      <Card title={copy.requestSnapshot}>
        <InfoRow label={copy.phoneField} value={request.customerPhone} />
        <InfoRow label={copy.addressField} value={request.deliveryAddress} />
        <InfoRow label={copy.titleField} value={request.title} />
        <InfoRow label={copy.descriptionField} value={request.description} />
        <InfoRow label={copy.notesField} value={request.notes || copy.noNotes} />
        <InfoRow label={copy.createdAt} value={requestTime(request.createdAt, language)} />
      </Card>
      <Card title={copy.history}>
        {request.timeline.map((event) => (
          <View key={event.id} style={styles.event}>
            <View style={[styles.dot, { backgroundColor: theme.tint }]} />
            <View style={styles.words}>
              <Text style={[styles.text, { color: theme.text }]}>{timelineTitle(event, language)}</Text>
              <Text style={[styles.time, { color: theme.textSecondary }]}>
                {requestTime(event.createdAt, language)}
              </Text>
            </View>
          </View>
        ))}
      </Card>
      {request.customerApprovalState === 'APPROVED' && <Button {...help} />}
    </>
  );
}

/** The quote with the buttons to approve or reject it. */
function Decision({ request }: { request: DirectRequest }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = directRequestsCopy[language];
  const tellFailure = useFailureDialog();
  // Both commands are tied to the id of this request, and each is also given the request itself
  // when it runs.
  const approve = useApproveCustomerDirectQuote(request.id);
  const reject = useRejectCustomerDirectQuote(request.id);
  // While one decision is on its way both buttons are off, so an approval cannot be followed by a
  // rejection before its answer has come.
  const isBusy = approve.isPending || reject.isPending;
  // Shown large, and also part of what the approve button agrees to. That string joins the total
  // with updatedAt, so it changes with a new price and also when the request was updated at the
  // same price.
  const total = formatMoney(request.quotedTotal, language);

  // Runs the command it is given, and title names that action in the failure dialog. mutateAsync
  // rejects on failure, and the catch turns this into the dialog, so the press handlers need no
  // handling of their own. The type is that of approve, so the rejection has to keep the same
  // shape.
  async function decide(title: string, { mutateAsync }: typeof approve) {
    try {
      await mutateAsync(request);
    } catch (error) {
      tellFailure(title, error, {
        detail: request.title,
        // For a conflict this gives undefined and leaves the wording to the dialog. Any other
        // refusal shows the reason meant for people, or the general text if there is none.
        explain: (refusal) =>
          isConflict(refusal) ? undefined : (reasonForPeople(refusal, language) ?? copy.requestFailed),
      });
    }
  }

  // Rejecting is final, so it asks first, while approving starts at once. The dialog holds on to
  // the decide of this render: if the request is read anew while the dialog is open, the confirmed
  // rejection still sends the request that the customer was looking at when she opened it.
  function askToReject() {
    const own = ownCopy[language];
    premiumAlert(copy.rejectQuote, own.endsRequest, [
      { text: own.keepRequest, style: 'cancel' },
      { text: copy.rejectQuote, style: 'destructive', onPress: () => decide(copy.rejectQuote, reject) },
    ]);
  }

  // Reject is the danger button and comes first; the two share the row equally through
  // inButtonRow(2).
  return (
    <Card title={copy.quoteSummary}>
      <Text style={[styles.total, { color: theme.text }]}>{total}</Text>
      <View style={finalButtonRow}>
        <Button kind="danger" label={copy.rejectQuote} disabled={isBusy} onPress={askToReject} style={inButtonRow(2)} />
        <Button
          label={copy.approveQuote}
          disabled={isBusy}
          agreesTo={`${total} ${request.updatedAt}`}
          onPress={() => decide(copy.approveQuote, approve)}
          style={inButtonRow(2)}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
  total: { ...font.bold, fontSize: 26, lineHeight: 40 },
  event: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  dot: { width: 8, height: 8, marginTop: 9, borderRadius: 4 },
  words: { flex: 1 },
  time: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
