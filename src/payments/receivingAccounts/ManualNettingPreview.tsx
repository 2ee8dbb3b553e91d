/*
 * Compares, for one currency, what the platform and the signed-in operator owe each other. Nothing
 * is read until the user presses the button; compareDebts then delivers the three amounts together
 * with their time and checksum. The chosen currency and the state of the mutation decide what is
 * on the card: figures, a failure or neither.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { requireUser } from '@/core/session/guard';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { useSession } from '@/ui/reads/useSession';
import { CurrencyButtons } from '../CurrencyButtons';
import { type ManualCurrency, manualAmountLabel } from '../manualAmounts';
import { compareDebts } from './netting';

/**
 * The keys platformOwes, operatorOwes and comparable are also the names of the fields in the
 * result, as the card uses one name for both label and amount.
 */
const copies = copyByLanguage({
  title: { ar: 'الأرصدة المرحّلة المتقابلة · معاينة', en: 'Reciprocal posted balances · preview' },
  description: {
    ar: 'مقارنة للعرض فقط بين مستحقات هذا المستأجر المرحّلة على المنصة وذمم اشتراكه المرحّلة. تستثني نقد العهدة والفواتير غير المرحّلة والدفعات المحجوزة. لا تنفذ أي مقاصة.',
    en: 'Read-only comparison of posted platform amounts payable to this tenant and posted tenant subscription receivables. Excludes COD custody, unposted invoices and reserved payouts. No offset is executed.',
  },
  load: { ar: 'تحميل المقارنة', en: 'Load comparison' },
  platformOwes: { ar: 'مستحق للمستأجر على المنصة', en: 'Platform owes tenant' },
  operatorOwes: {
    ar: 'مستحق للمنصة على المستأجر (اشتراكات مرحّلة)',
    en: 'Tenant owes platform (posted subscriptions)',
  },
  comparable: { ar: 'المبلغ المتقابل للمقارنة (دون مقاصة)', en: 'Comparable reciprocal amount (no offset)' },
  anomaly: {
    ar: 'يتطلب الرصيد الدفتري السالب مراجعة مالية.',
    en: 'A negative ledger balance requires financial review.',
  },
  failed: { ar: 'المقارنة غير متاحة. أعد المحاولة.', en: 'Comparison unavailable. Retry.' },
});

/** Shows what the platform and an operator owe each other. It is read anew with every press of the button. */
export function ManualNettingPreview() {
  const { language } = useCodUI();
  const copy = copies[language];
  const operator = useSession('tenant');
  const [currency, setCurrency] = useState<ManualCurrency>('SYP');
  // A mutation, not a query, so that mounting the card reads nothing and no cached figures appear.
  // Each run begins without data, which takes the former figures away while the new ones load. An
  // error thrown by requireUser ends up in isError as well.
  const { data, isError, isPending, mutateAsync, reset } = useMutation({
    mutationFn: () => compareDebts(requireUser(operator), currency),
  });

  // The button swallows the rejection of mutateAsync, since isError already shows it; without the
  // catch it would be an unhandled rejection.
  return (
    <CodCard title={copy.title}>
      <CodText muted>{copy.description}</CodText>
      <View style={codStyles.row}>
        <CurrencyButtons
          value={currency}
          disabled={isPending}
          onChange={(code) => {
            setCurrency(code);
            // Drops figures and failure of the former currency. Otherwise amounts in SYP would
            // still stand there after a change to USD. No late answer can bring them back, as the
            // choice is disabled during a read.
            reset();
          }}
        />
        <CodButton secondary label={copy.load} busy={isPending} onPress={() => mutateAsync().catch(() => undefined)} />
      </View>
      {data && (
        <>
          {(['platformOwes', 'operatorOwes', 'comparable'] as const).map((name) => (
            <CodText key={name}>{`${copy[name]}: ${manualAmountLabel(data[name], language)}`}</CodText>
          ))}
          {data.hasAnomaly && <CodText error>{copy.anomaly}</CodText>}
          <CodText muted>{formatDate(data.asOf, 'dateAndTime', language)}</CodText>
          <CodText selectable muted>
            {inOwnDirection(data.checksum)}
          </CodText>
        </>
      )}
      {isError && <CodText error>{copy.failed}</CodText>}
    </CodCard>
  );
}
