import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { z } from 'zod';
import { hasApiErrorCode, reasonForPeople } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { DEFAULT_CURRENCY } from '@/core/market';
import { readMinor } from '@/core/money';
import { serverNow } from '@/core/serverClock';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { Picker } from '@/ui/controls/Picker';
import { Text } from '@/ui/controls/Text';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { typedNumberFaults } from '@/ui/input/typedNumbers';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { FullScreenSheet } from '../kit/FullScreenSheet';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { useMerchantNames, useTenantMerchants } from '../partners/partners.queries';
import { lineTitle, NewOrderLine } from './NewOrderLine';
import {
  emptyDraftItem,
  emptyFields,
  emptyOrderForm,
  isOrderOf,
  isUntouched,
  orderDraft,
  previewOf,
  priorities,
  requestOf,
  type SentOrder,
  type TenantOrderDraft,
  type TenantOrderDraftLine,
  unreadableField,
} from './newOrder';
import { newOrderCopy } from './newOrder.copy';
import { useCreateTenantOrder, useStoreCatalog } from './newOrder.queries';
import { priorityLabels, rateLabel } from './orderTerms.copy';
import type { TenantOrderRow } from './tenantOrders';
import { useTenantOrders } from './tenantOrders.queries';

type NewOrderSheetProps = { visible: boolean; onClose: () => void };

/** A total in hundredths, and the items that it is for. */
type ToldPrice = { items: TenantOrderDraftLine[]; total: number };

type WrittenOrder = {
  draft: TenantOrderDraft;
  /** What the customer has been told: the total since the items were changed last, or since a failure showed it. */
  told?: ToldPrice;
  /** Time at which the form was first sent. */
  askedAt?: number;
  /** All versions that were sent, with their totals. After a lost answer, any of them may have created an order. */
  requests: SentOrder[];
};
const blank = (): WrittenOrder => ({ draft: emptyOrderForm(), requests: [] });

/** An order that was sent once may have been created. After a restart, the form would create it a second time. */
const unsent = z.object({ draft: orderDraft, requests: z.array(z.never()) });

/** Form for an order that a customer places by phone. */
export function NewOrderSheet({ visible, onClose }: NewOrderSheetProps) {
  const { language } = useI18n();
  const isStillHere = useIsStillHere();
  const copy = newOrderCopy[language];
  const { mutateAsync: create, isPending } = useCreateTenantOrder();
  const orders = useTenantOrders();
  const [{ draft, told, askedAt, requests }, setWritten] = useFormDraft('order by phone', blank, unsent);
  const { outcome, setOutcome, attempt } = useOutcome(copy.createTitle, explain);
  /** Whether the server has refused the order while fields were empty. */
  const [wasIncomplete, setWasIncomplete] = useState(false);

  const isFromHere = (order: TenantOrderRow) => requests.some((request) => isOrderOf(request, askedAt ?? 0)(order));
  const arrived = outcome && orders.data?.find(isFromHere);

  const change: ChangeDraft = (next) => setWritten((now) => ({ ...now, draft: next(now.draft) }));

  /** Says what the order lacks, as the caller is waiting. A server's own words may name no field. */
  function explain(refusal: unknown) {
    if (hasApiErrorCode(refusal, 'FORBIDDEN')) return undefined;
    const reason = reasonForPeople(refusal, language);
    // Not every server needs the phone number, so without it alone, its own reason counts.
    const lacksMore = emptyFields(draft).some(({ field }) => field !== 'recipientPhone');
    const missing = lacksMore || !reason ? missingFields() : undefined;
    setWasIncomplete(missing !== undefined);
    return missing ?? reason;
  }

  function missingFields(): string | undefined {
    const labels = emptyFields(draft).map((empty) =>
      'position' in empty ? `${lineTitle(empty.position, language)} · ${copy[empty.field]}` : copy[empty.field],
    );
    return labels.length > 0 ? `${copy.missing}: ${localeList(labels, language)}` : undefined;
  }

  // What has been filled in since is no longer missing.
  const failure = outcome && wasIncomplete ? missingFields() : outcome?.text;

  function leave() {
    if (isUntouched(draft)) close();
    else confirmDiscard(language, close);
  }

  function close() {
    setWritten(blank);
    setOutcome(undefined);
    onClose();
  }

  async function save(shownTotal: number) {
    setWasIncomplete(false);
    const unreadable = draft.items.map(unreadableField);
    const field = unreadable.find(Boolean);
    if (field) {
      // The field shows the error, too, but it may be far from the button.
      const fault = typedNumberFaults[language][field === 'qty' ? 'count' : 'amount'];
      setOutcome({
        text: `${lineTitle(unreadable.indexOf(field) + 1, language)} · ${copy[field]}: ${fault}`,
        isDone: false,
      });
      return;
    }
    const form = { draft, shownTotal, askedAt: askedAt ?? serverNow() };
    const request = { ...requestOf(draft), total: shownTotal };
    setWritten((now) => ({ ...now, askedAt: form.askedAt, requests: [...now.requests, request] }));
    let id: string | undefined;
    const isCreated = await attempt(async () => {
      ({ id } = await create(form));
    });
    if (!isCreated) return setWritten((now) => ({ ...now, told: undefined }));
    // The user may already be writing the next order.
    setWritten((now) => (now.askedAt === form.askedAt ? blank() : now));
    onClose();
    premiumToast(copy.createSuccess);
    if (id && isStillHere()) openOrder(id);
  }

  return (
    <FullScreenSheet visible={visible} title={copy.createTitle} onClose={leave} busy={isPending}>
      <NewOrderForm
        draft={draft}
        onChange={change}
        told={told}
        onTold={(price) => setWritten((now) => ({ ...now, told: price }))}
        failure={failure}
        onOpenArrived={arrived && (() => openOrder(arrived.id))}
        onSave={save}
      />
    </FullScreenSheet>
  );
}

const openOrder = (id: string) => openScreen({ pathname: '/(tenant)/orders/[id]', params: { id, tab: 'view' } });

type ChangeDraft = (next: (known: TenantOrderDraft) => TenantOrderDraft) => void;

type NewOrderFormProps = {
  draft: TenantOrderDraft;
  onChange: ChangeDraft;
  told: ToldPrice | undefined;
  onTold: (price: ToldPrice) => void;
  failure: string | undefined;
  /** Opens the order that the form has created, although the answer was lost. */
  onOpenArrived: (() => unknown) | undefined;
  /** Receives the total that the customer has been told, in hundredths. */
  onSave: (shownTotal: number) => unknown;
};

function NewOrderForm({ draft, onChange, told, onTold, failure, onOpenArrived, onSave }: NewOrderFormProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const { bottom } = useSafeAreaInsets();
  const copy = newOrderCopy[language];
  const merchants = useTenantMerchants();
  const nameOf = useMerchantNames();
  const catalog = useStoreCatalog(draft.merchantId);

  const store = merchants.data?.merchants.find(({ id }) => id === draft.merchantId);
  const rate = store?.deliveryRate;
  const currency = rate?.currency ?? DEFAULT_CURRENCY;
  const products = catalog.data ?? [];
  const preview = previewOf(draft, products, rate);
  const isTold = told?.items === draft.items;
  const isPriced = merchants.data !== undefined && catalog.data !== undefined;
  // Without one of its numbers, nobody knows what the order costs.
  const isReadable = !draft.items.some(unreadableField);
  const money = (cents: number) => formatMoney(isReadable ? readMinor(cents, currency) : undefined, language);
  // The server prices the delivery of a store without a rate, and may charge for it.
  const withFee = (cents: number) => (rate ? money(cents) : '-');

  // The total may change later, out of sight above the button.
  useEffect(() => {
    if (isPriced && !isTold) onTold({ items: draft.items, total: preview.total });
  });

  const change = (changed: Partial<TenantOrderDraft>) => onChange((known) => ({ ...known, ...changed }));
  const changeLine = (lineId: string) => (changed: Partial<TenantOrderDraftLine>) =>
    onChange((known) => ({
      ...known,
      items: known.items.map((line) => (line.id === lineId ? { ...line, ...changed } : line)),
    }));

  /** Clears the items, because another store sells other products. */
  function chooseStore(merchantId: string) {
    if (merchantId !== draft.merchantId) change({ merchantId, items: [emptyDraftItem()] });
  }

  const field = (name: FieldName) => ({
    value: draft[name],
    onChangeText: (text: string) => change({ [name]: text }),
  });
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];
  const grandTotal = (
    <Text style={[styles.total, { color: signals.success }]}>{`${copy.grandTotal}: ${withFee(preview.total)}`}</Text>
  );

  return (
    <>
      <SteadyScroll style={styles.form} contentContainerStyle={styles.content}>
        <Text style={quiet}>{copy.createSubtitle}</Text>
        <Section title={copy.store}>
          <ReadView
            read={merchants}
            failure={{ title: queryErrorCopy(language), retry: copy.retry }}
            isEmpty={({ merchants: stores }) => stores.length === 0}
            empty={<Text style={quiet}>{copy.selectStore}</Text>}
          >
            {({ merchants: stores }) => (
              <Picker
                hidesLabel
                label={copy.store}
                placeholder={copy.selectStore}
                options={stores.map(({ id, name }) => ({ id, label: name ? nameOf(id) : copy.store }))}
                value={draft.merchantId}
                onChange={chooseStore}
              />
            )}
          </ReadView>
        </Section>
        <Section title={copy.priority}>
          <TenantFilterGroup>
            {priorities.map((priority) => (
              <Chip
                key={priority}
                label={priorityLabels[language][priority]}
                selected={priority === draft.priority}
                onPress={() => change({ priority })}
              />
            ))}
          </TenantFilterGroup>
        </Section>
        <Section title={copy.customer}>
          <TextField label={copy.recipientName} {...field('customerName')} />
          <TextField label={copy.recipientPhone} {...field('customerPhone')} number="phone" />
          <TextField
            label={copy.recipientEmail}
            {...field('customerEmail')}
            keyboardType="email-address"
            autoCapitalize="none"
          />
        </Section>
        <Section title={copy.destination}>
          <TextField label={copy.deliveryAddress} {...field('address')} />
          <TextField label={copy.addressLine2} {...field('addressLine2')} />
          <FieldPair>
            <TextField label={copy.city} {...field('addressCity')} />
            <TextField label={copy.postalCode} {...field('addressZip')} />
          </FieldPair>
          <TextField label={copy.country} {...field('addressCountry')} />
          <Text style={[tenantPresentation.body, { color: theme.text }]}>{copy.readBack}</Text>
        </Section>
        <Section
          title={copy.orderItems}
          action={
            <Button
              kind="secondary"
              label={copy.addLine}
              onPress={() => {
                const mode = products.length > 0 ? 'catalog' : 'custom';
                change({ items: [...draft.items, emptyDraftItem(mode)] });
              }}
            />
          }
        >
          {draft.items.map((line, index) => (
            <NewOrderLine
              key={line.id}
              line={line}
              position={index + 1}
              catalog={draft.merchantId ? catalog : undefined}
              currency={currency}
              onChange={changeLine(line.id)}
              onRemove={
                draft.items.length > 1
                  ? () => change({ items: draft.items.filter(({ id }) => id !== line.id) })
                  : undefined
              }
            />
          ))}
        </Section>
        <Section>
          <TextField label={copy.notes} {...field('notes')} multiline />
          <Text style={[tenantPresentation.buttonText, { color: theme.text }]}>
            {`${copy.storePolicy}: ${rate ? rateLabel(rate, language) : copy.storePolicyFallback}`}
          </Text>
          <Text style={quiet}>{copy.storePolicyFallback}</Text>
          <Text style={quiet}>{`${copy.subtotal}: ${money(preview.subtotal)}`}</Text>
          <Text style={quiet}>{`${copy.deliveryFee}: ${withFee(preview.fee)}`}</Text>
          {grandTotal}
        </Section>
      </SteadyScroll>
      <View style={[styles.footer, { borderTopColor: theme.border, paddingBottom: Math.max(16, bottom) }]}>
        {failure && (
          <Text role="alert" style={[styles.failure, tenantPresentation.body, { color: signals.error }]}>
            {failure}
          </Text>
        )}
        {/* The failure covers the end of the form, and the total there may have changed. */}
        {failure ? (
          grandTotal
        ) : (
          <Text style={quiet}>{`${copy.callStore}${store?.phone ? `: ${inOwnDirection(store.phone)}` : '.'}`}</Text>
        )}
        {onOpenArrived && <Button kind="secondary" label={copy.viewOrder} onPress={onOpenArrived} />}
        <Button
          label={copy.save}
          // A failure may bring a new total, which must be on view for a moment before the next press counts.
          agreesTo={failure}
          onPress={() => onSave(isTold ? told.total : preview.total)}
        />
      </View>
    </>
  );
}

type FieldName = Exclude<keyof TenantOrderDraft, 'merchantId' | 'priority' | 'items'>;

function Section({ title, action, children }: { title?: string; action?: ReactNode; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <Card>
      {title && (
        <View style={styles.head}>
          <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
            {title}
          </Text>
          {action}
        </View>
      )}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  form: { flex: 1 },
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: 14, padding: 16 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  total: { ...font.bold, fontSize: 16, lineHeight: 26 },
  footer: { gap: 10, paddingTop: 12, paddingHorizontal: 16, borderTopWidth: 1 },
  failure: {
    padding: 12,
    backgroundColor: `${baseColors.error}14`,
    borderRadius: 14,
    overflow: 'hidden',
  },
});
