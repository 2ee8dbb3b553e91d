/*
 * Shows the kit for cash on delivery with fixed sample texts and amounts. `CodParts` picks the
 * texts for the language and holds the state of the parts that can be tried out: the amount, the
 * switch, the choice, the pager and the sheet. The other fields have a fixed value and a handler
 * that does nothing, so typing does not change what they are given.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Language } from '@/core/market';
import { money } from '@/core/money';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { codStyles } from '@/ui/kits/cod/useCodUI';
import { Sample } from '../Sample';

/**
 * `satisfies` demands an entry for each language but keeps the exact shape of the texts, so that
 * `text.cities` below is known to be a list of strings.
 */
const copy = {
  ar: {
    title: 'عهدة النقد',
    held: 'النقد لدى السائق',
    due: 'المستحق للشركة',
    note: 'يُحتسب المبلغ بعد كل عملية تسليم.',
    error: 'المبلغ أكبر من الرصيد المتاح.',
    amount: 'المبلغ',
    reason: 'السبب',
    pin: 'رمز التأكيد',
    account: 'رقم الحساب',
    urgent: 'إشعار السائق فورًا',
    city: 'المحافظة',
    open: 'تسجيل دفعة',
    cities: ['كل المحافظات', 'دمشق', 'ريف دمشق', 'حلب', 'حمص', 'حماة', 'اللاذقية', 'طرطوس', 'درعا', 'السويداء'],
  },
  en: {
    title: 'Cash in custody',
    held: 'Cash held by the driver',
    due: 'Due to the company',
    note: 'The amount is counted after every delivery.',
    error: 'The amount is larger than the balance.',
    amount: 'Amount',
    reason: 'Reason',
    pin: 'Confirmation code',
    account: 'Account number',
    urgent: 'Notify the driver at once',
    city: 'Governorate',
    open: 'Record a payment',
    cities: ['All governorates', 'Damascus', 'Rif Dimashq', 'Aleppo', 'Homs', 'Hama', 'Latakia', 'Tartus', 'Daraa'],
  },
} satisfies Record<Language, object>;

/**
 * The money samples cover a large amount, a small one, zero in another currency, and `undefined`
 * for an amount that is not there. Amounts are written as bigint, hence the `n`.
 */
export function CodParts({ language }: { language: Language }) {
  const text = copy[language];
  const [amount, setAmount] = useState('');
  const [isUrgent, setIsUrgent] = useState(true);
  const [city, setCity] = useState('');
  const [page, setPage] = useState(1);
  // Says both whether the sheet is open and in which form. While it is undefined the sheet is not
  // rendered at all, so closing it removes it from the tree at once.
  const [sheet, setSheet] = useState<'tall' | 'compact'>();
  // The ids are positions in the list, written as strings: Damascus is '1' and Aleppo '3' in both
  // languages. The first entry, which stands for all governorates, does not use its position. A
  // new city belongs at the end, or the ids after it shift.
  const cities = text.cities.map((name, index) => ({ id: index === 0 ? '' : String(index), name }));
  // One element, placed both on the page and in the sheet. Both places are bound to `amount`, so
  // what is typed in the sheet also stands in the field on the page.
  const field = <CodField label={text.amount} value={amount} onChange={setAmount} numeric placeholder="0" />;

  return (
    <>
      <Sample name="CodCard, CodMoney, CodText">
        <CodCard title={text.title}>
          <View style={codStyles.row}>
            <CodMoney label={text.held} amount={money(1284500000n, 'SYP')} />
            <CodMoney label={text.due} amount={undefined} />
          </View>
          <CodText muted>{text.note}</CodText>
          <CodText error>{text.error}</CodText>
        </CodCard>
        <CodCard compact>
          <CodMoney compact label={text.held} amount={money(84500000n, 'SYP')} />
          <CodMoney compact label={text.due} amount={money(0n, 'USD')} />
        </CodCard>
      </Sample>
      <Sample name="CodField, CodToggle, CodChoice">
        {field}
        <CodField label={text.pin} value="1234" onChange={() => undefined} secure disabled />
        <CodField label={text.account} value="SY12 0034-5678 9012" onChange={() => undefined} />
        <CodField label={text.reason} value={text.note} onChange={() => undefined} multiline />
        <CodToggle label={text.urgent} value={isUrgent} onChange={setIsUrgent} />
        <CodChoice label={text.city} value={city} options={cities} onChange={setCity} />
      </Sample>
      <Sample name="CodPager">
        <CodPager page={page} total={45} onPage={setPage} />
      </Sample>
      <Sample name="CodSheet">
        <CodButton label={text.open} onPress={() => setSheet('tall')} />
        <CodButton label={`${text.open} (compact)`} secondary onPress={() => setSheet('compact')} />
        {sheet && (
          <CodSheet title={text.open} compact={sheet === 'compact'} onClose={() => setSheet(undefined)}>
            {field}
            <CodButton label={text.open} onPress={() => setSheet(undefined)} />
          </CodSheet>
        )}
      </Sample>
    </>
  );
}
