/*
 * Shows the general widgets for one language, many of them in several variants. One piece of
 * state, the chosen status, is shared by the choice chips and both filter groups, so a choice made
 * in one is seen in all three. The other widgets get their props from copy or fixed values. The
 * commerce flag alters only the backdrop of the ghost button here.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Language } from '@/core/market';
import { BackButton } from '@/ui/widgets/BackButton';
import { Badge } from '@/ui/widgets/Badge';
import { Button } from '@/ui/widgets/Button';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { EmptyState as CommerceEmptyState } from '@/ui/widgets/CommerceEmptyState';
import { CommerceFilterChip } from '@/ui/widgets/CommerceFilterChip';
import { useCommercePresentation } from '@/ui/widgets/commercePresentation';
import { EmptyState as DriverEmptyState } from '@/ui/widgets/DriverEmptyState';
import { DriverPageHeading } from '@/ui/widgets/DriverPageHeading';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { Skeleton, SkeletonCard } from '@/ui/widgets/Skeleton';
import { Sample } from '../Sample';

/**
 * The status texts serve twice: as keys of the filters and chips, so they must differ within a
 * language, and as badge labels, where their order must match badges.
 */
const copy = {
  ar: {
    title: 'المهام الحالية',
    subtitle: 'كل مهمة بترتيب الطريق، من المتجر إلى الزبون.',
    send: 'إرسال',
    status: ['بانتظار التأكيد', 'قيد التحضير', 'في الطريق', 'تم التسليم', 'ملغى'],
    none: 'لا توجد طلبات بعد',
    noneText: 'ستظهر الطلبات الجديدة هنا حالما تصل.',
    refresh: 'تحديث',
  },
  en: {
    title: 'Current missions',
    subtitle: 'Every mission in the order of its route, from the store to the customer.',
    send: 'Send',
    status: ['Awaiting confirmation', 'In preparation', 'On the way', 'Delivered', 'Cancelled'],
    none: 'No orders yet',
    noneText: 'New orders appear here as soon as they arrive.',
    refresh: 'Refresh',
  },
} satisfies Record<Language, object>;

/**
 * as const keeps the literal type of each entry where a plain array would widen to string, so the
 * type checker can hold the entries against the variants a widget accepts.
 */
const variants = ['primary', 'secondary', 'danger', 'ghost'] as const;
/**
 * Paired with text.status by index: 'neutral' goes with the first status and 'error' with the
 * fifth, Cancelled. An entry added here without a sixth status would get an empty label.
 */
const badges = ['neutral', 'warning', 'info', 'success', 'error'] as const;
const nothing = () => undefined;
const aWhile = () => new Promise((resolve) => setTimeout(resolve, 2000));

export function WidgetParts({ language }: { language: Language }) {
  const text = copy[language];
  // Outside commerce the ghost button gets a dark blue backdrop. For the other buttons the style
  // expression is false, which React Native ignores.
  const { commerce } = useCommercePresentation();
  // Holds the label itself, as labels are the keys. An indexed read can be undefined, hence the
  // fallback to an empty string for ChoiceChips.
  const [status, setStatus] = useState(text.status[0]);
  // Rebuilt on each render, so active follows status: a press on Delivered stores that label, and
  // then only the fourth item has active set to true.
  const filters = text.status.map((label) => ({
    key: label,
    label,
    active: label === status,
    onPress: () => setStatus(label),
  }));
  // Both empty states get these same props and differ only in component and icon. Their action
  // returns a promise that ends after two seconds and changes nothing.
  const emptyState = { title: text.none, description: text.noneText, actionLabel: text.refresh, onAction: aWhile };

  return (
    <>
      <Sample name="DriverPageHeading">
        <DriverPageHeading title={text.title} subtitle={text.subtitle} />
      </Sample>
      <Sample name="HomeThemeControl">
        <HomeThemeControl />
        <HomeThemeControl compact />
      </Sample>
      <Sample name="Button">
        {variants.map((variant) => (
          <View key={variant} style={variant === 'ghost' && !commerce && { backgroundColor: '#102B56' }}>
            <Button label={text.send} icon="send-outline" variant={variant} onPress={aWhile} />
          </View>
        ))}
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 10 }}>
          <Button label={text.send} size="sm" onPress={nothing} />
          <Button label={text.send} size="lg" onPress={nothing} disabled />
          <Button label={text.send} icon="send-outline" onPress={nothing} loading />
        </View>
      </Sample>
      <Sample name="ChoiceChips">
        <ChoiceChips
          label={text.title}
          choices={text.status.map((label) => ({ key: label, label }))}
          chosen={status ?? ''}
          onChoose={setStatus}
        />
      </Sample>
      <Sample name="BackButton">
        <View style={{ flexDirection: 'row', gap: 10 }}>
          <BackButton onPress={nothing} />
          <BackButton glyph="chevron" onPress={nothing} style={{ borderRadius: 23 }} />
        </View>
      </Sample>
      <Sample name="Badge">
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          {badges.map((variant, index) => (
            <Badge key={variant} label={text.status[index] ?? ''} variant={variant} />
          ))}
          <Badge label="دمشق" variant="primary" size="md" />
          <Badge label="NL-7A40" size="md" />
        </View>
      </Sample>
      <Sample name="CommerceFilterChip">
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          <CommerceFilterChip label={text.title} icon="list-outline" count={12} selected onPress={nothing} />
          <CommerceFilterChip label={text.refresh} icon="refresh" count={0} selected={false} onPress={nothing} />
        </View>
      </Sample>
      <Sample name="MerchantFilterGroup">
        <MerchantFilterGroup title={text.title} items={filters} />
        <MerchantFilterGroup items={filters} compact />
      </Sample>
      <Sample name="EmptyState (commerce)">
        <CommerceEmptyState icon="receipt-outline" {...emptyState} />
      </Sample>
      <Sample name="EmptyState (driver)">
        <DriverEmptyState icon="bicycle-outline" {...emptyState} />
      </Sample>
      <Sample name="Skeleton, SkeletonCard">
        <Skeleton />
        <SkeletonCard />
      </Sample>
    </>
  );
}
