/*
 * Sets out the v2 kit for one language, from header and steps to payout cards and payment brands.
 * Texts come from copy, and amounts pass through price, which turns minor units into formatted
 * text before a component sees them. Components with several looks appear repeatedly with other
 * props, so the looks can be compared within one Sample. Nothing here keeps state: the press
 * handlers either do nothing or wait two seconds.
 */
import { View } from 'react-native';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { MobileV2Header } from '@/ui/kits/v2/MobileV2Header';
import { PaymentBrand } from '@/ui/kits/v2/PaymentBrand';
import { ProviderDestinationCard } from '@/ui/kits/v2/ProviderDestinationCard';
import { StepRail } from '@/ui/kits/v2/StepRail';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { MetricTile, V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { DataRow, StatusLine } from '@/ui/kits/v2/V2Rows';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { formatMoney } from '@/ui/money/formatMoney';
import { Sample } from '../Sample';

/**
 * satisfies checks that both languages are present, not that they hold the same texts. That check
 * comes from copy[language], a union of the two shapes: a text used below but missing in one
 * language fails to compile.
 */
const copy = {
  ar: {
    title: 'السلة وطريقة الدفع',
    subtitle: 'متجر الياسمين، دمشق',
    earnings: 'أرباح هذا الأسبوع',
    updated: 'آخر تحديث قبل خمس دقائق',
    orders: 'الطلبات المسلّمة',
    waiting: 'بانتظار التسوية',
    hint: 'تُحوّل يوم الخميس',
    all: 'عرض الكل',
    phone: 'الهاتف',
    change: 'مقارنة بالأسبوع الماضي',
    driver: 'السائق',
    driverName: 'عبد الرحمن الخطيب الحلبي',
    products: 'المنتجات',
    delivery: 'رسوم التوصيل',
    total: 'المجموع',
    confirm: 'تأكيد الطلب',
    edit: 'تعديل',
    cancel: 'إلغاء الطلب',
    notice: 'تم حفظ عنوانك',
    body: 'سيصل السائق إلى هذا العنوان. يمكنك تغييره قبل تأكيد الطلب.',
  },
  en: {
    title: 'Cart and payment',
    subtitle: 'Yasmin Store, Damascus',
    earnings: "This week's earnings",
    updated: 'Updated five minutes ago',
    orders: 'Delivered orders',
    waiting: 'Waiting for settlement',
    hint: 'Paid out on Thursday',
    all: 'Show all',
    phone: 'Phone',
    change: 'Compared with last week',
    driver: 'Driver',
    driverName: 'Abdulrahman al-Khatib al-Halabi',
    products: 'Products',
    delivery: 'Delivery fee',
    total: 'Total',
    confirm: 'Confirm order',
    edit: 'Edit',
    cancel: 'Cancel order',
    notice: 'Your address is saved',
    body: 'The driver comes to this address. You can change it until you confirm the order.',
  },
} satisfies Record<Language, object>;

const nothing = () => undefined;
/**
 * The promise stays open for 2,000 ms, so the first confirm button has an action that is still
 * running after the press, whereas nothing returns at once.
 */
const aWhile = () => new Promise((resolve) => setTimeout(resolve, 2000));

export function V2Parts({ language }: { language: Language }) {
  // MetricTile is given its colour as a prop, which is why the palette is needed here; the other
  // components are passed none.
  const { palette } = useV2Look();
  const text = copy[language];
  // Takes a string of digits in minor units, reads it as SYP and formats it. The order rows below
  // must add up by hand: 12500000 for products and 1500000 for delivery give the total of
  // 14000000.
  const price = (minor: string) => formatMoney(readMinor(minor, 'SYP'), language);

  // The repeated components cover absent props and extreme values: a header without a subtitle,
  // notices without a body, a hero with a zero amount. The destination cards go from an account
  // with payout details, through two that have just exists and provider, to no account at all.
  // Among the row values are a negative percentage and a long name joined to a phone number, where
  // direction and wrapping matter in Arabic.
  return (
    <>
      <Sample name="MobileV2Header">
        <MobileV2Header title={text.title} subtitle={text.subtitle} notificationRoute="/" />
        <MobileV2Header title={text.title} hideBack />
      </Sample>
      <Sample name="StepRail">
        <StepRail step={2} />
      </Sample>
      <Sample name="V2Hero">
        <V2Hero eyebrow={text.earnings} amount={price('1284500000')} subtitle={text.updated} />
        <V2Hero eyebrow={text.earnings} amount={price('0')} icon="cash-outline" compact />
      </Sample>
      <Sample name="MetricTile">
        <View style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
          <MetricTile label={text.orders} value="128" color={palette.green} icon="bag-check-outline" />
          <MetricTile label={text.waiting} value={price('84500000')} hint={text.hint} color={palette.amber} />
        </View>
      </Sample>
      <Sample name="V2Section, SectionLink, DataRow, StatusLine">
        <V2Section
          title={text.title}
          subtitle={text.subtitle}
          action={<SectionLink label={text.all} onPress={nothing} />}
        >
          <StatusLine label={text.orders} value="128" icon="bicycle-outline" />
          <StatusLine label={text.phone} value="+963 933 123 456" icon="call-outline" />
          <DataRow label={text.change} value="-12.5%" />
          <DataRow label={text.driver} value={`${text.driverName} +963 933 123 456`} />
          <DataRow label={text.products} value={price('12500000')} onPress={nothing} />
          <DataRow label={text.delivery} value={price('1500000')} />
          <DataRow label={text.total} value={price('14000000')} last />
        </V2Section>
      </Sample>
      <Sample name="V2Button">
        <V2Button label={text.confirm} icon="checkmark" onPress={aWhile} />
        <V2Button label={text.confirm} icon="checkmark" onPress={nothing} loading />
        <V2Button label={text.edit} kind="secondary" onPress={nothing} />
        <V2Button label={text.cancel} kind="danger" onPress={nothing} />
        <V2Button label={text.confirm} onPress={nothing} disabled />
      </Sample>
      <Sample name="V2Notice">
        <V2Notice title={text.notice} body={text.body} />
        <V2Notice title={text.notice} body={text.body} tone="warning" />
        <V2Notice title={text.notice} tone="danger" />
        <V2Notice title={text.notice} tone="info" />
      </Sample>
      <Sample name="ProviderDestinationCard">
        <ProviderDestinationCard
          account={{
            exists: true,
            provider: 'stripe_connect',
            primaryCurrencies: ['SYP'],
            payoutReady: true,
            payoutsEnabled: true,
            maskedDestination: '•••• 4821',
            mode: 'live',
          }}
          currency="SYP"
          onPress={nothing}
        />
        <ProviderDestinationCard account={{ exists: true, provider: 'paypal' }} currency="SYP" />
        <ProviderDestinationCard account={{ exists: true, provider: 'local_bank' }} currency="SYP" />
        <ProviderDestinationCard currency="SYP" onPress={nothing} />
      </Sample>
      <Sample name="PaymentBrand">
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 10 }}>
          {['cash', 'sham', 'card', 'bancontact', 'apple', 'google', 'paypal'].map((type) => (
            <PaymentBrand key={type} type={type} />
          ))}
        </View>
      </Sample>
    </>
  );
}
