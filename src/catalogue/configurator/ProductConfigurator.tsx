/*
 * Lets a customer configure one product and hands the resulting line to the caller. The line is
 * kept in state here: the stepper and the choices change it through update functions, each render
 * works out the total and the validity from it, and the footer's button passes it to onConfirm.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import {
  boundedQuantity,
  newOrderRevisionDraftItem,
  type OrderRevisionDraftItem,
  toggleOrderRevisionSelection,
} from '@/customer/orders/revisionDraft';
import { randomUuid } from '@/platform/randomId';
import { formatMinorMoney } from '@/ui/money/money';
import type { CustomerProduct } from '../marketplace';
import { ChoiceChips } from './ChoiceChips';
import { ConfiguratorFooter } from './ConfiguratorFooter';
import { ConfiguratorHeader } from './ConfiguratorHeader';
import { priceDeltaText, productConfigurationPresentation } from './configuration';
import { configuratorCopy } from './configurator.copy';
import { type ConfiguratorColors, SHEET_PADDING } from './configuratorLook';
import { ProductFacts } from './ProductFacts';
import { QuantityStepper } from './QuantityStepper';

type ProductConfiguratorProps = {
  product: CustomerProduct;
  language: Language;
  colors: ConfiguratorColors;
  /**
   * Reaches the header, the stepper and the choices as `disabled`, and the footer under its own
   * name.
   */
  busy: boolean;
  onCancel: () => void;
  /**
   * Gets the line as it was at the last render, in which the button was enabled.
   */
  onConfirm: (item: OrderRevisionDraftItem) => unknown;
};

/** Lives as long as the sheet is open for one product, and with it the line. */
export function ProductConfigurator(props: ProductConfiguratorProps) {
  const { product, language, colors, busy, onCancel, onConfirm } = props;
  const text = configuratorCopy[language];
  // The initial value is given as a function so that it runs once, on mounting: the key with its
  // random part stays the same through all later renders. The line does not follow a change of
  // `product` either, so another product needs a new mount, for example through a React `key`.
  const [item, setItem] = useState(() => newOrderRevisionDraftItem(product, `${product.id}:${randomUuid()}`));
  // Worked out anew on each render instead of being stored, so neither value can lag behind the
  // line.
  const { totalMinor, valid } = productConfigurationPresentation(product, item);
  const look = { language, colors, disabled: busy };

  // `as const` keeps the two field names as literal types, which lets `item[field]` and
  // `text[field]` be checked by the compiler.
  const choiceGroups = [
    ...product.optionGroups.map((group) => ({ group, field: 'options' as const })),
    ...product.addOnGroups.map((group) => ({ group, field: 'addOns' as const })),
  ];

  // Header and footer lie outside the ScrollView, so the total and the buttons stay in view while
  // the choices scroll. Changes to the line start from the latest state, not from the rendered
  // `item`: two quick steps of +1 from 2 give 4, if the bounds allow it, where the rendered value
  // would give 3. Confirming needs both an available product and a valid line.
  return (
    <>
      <ConfiguratorHeader {...look} name={product.name} onClose={onCancel} />
      <ScrollView style={styles.body} contentContainerStyle={styles.content}>
        <ProductFacts product={product} language={language} colors={colors} />
        <QuantityStepper
          {...look}
          quantity={item.quantity}
          onStep={(step) => setItem((line) => ({ ...line, quantity: boundedQuantity(line.quantity + step) }))}
        />
        {product.variants.length > 0 && (
          <ChoiceChips
            {...look}
            heading={`${text.variant} - ${text.required}`}
            single
            choices={product.variants.map(({ id, name, unitPriceMinor }) => ({
              id,
              name,
              price: formatMinorMoney(String(unitPriceMinor), product.currency, language),
              chosen: id === item.variantId,
            }))}
            onChoose={(variantId) => setItem((line) => ({ ...line, variantId }))}
          />
        )}
        {choiceGroups.map(({ group, field }) => (
          <ChoiceChips
            {...look}
            key={`${field} ${group.id}`}
            heading={`${text[field]}: ${group.name} - ${group.minSelections > 0 ? text.required : text.optional}`}
            single={group.maxSelections === 1}
            choices={group.choices.map(({ id, name, priceDeltaMinor }) => ({
              id,
              name,
              price: priceDeltaText(priceDeltaMinor, product.currency, language),
              chosen: item[field].some((selection) => selection.groupId === group.id && selection.id === id),
            }))}
            onChoose={(id) => setItem((line) => toggleOrderRevisionSelection(line, field, group, id))}
          />
        ))}
      </ScrollView>
      <View style={[styles.footer, { borderTopColor: colors.border }]}>
        <ConfiguratorFooter
          language={language}
          colors={colors}
          busy={busy}
          total={formatMinorMoney(String(totalMinor), product.currency, language)}
          canConfirm={product.isAvailable && valid}
          onCancel={onCancel}
          onConfirm={() => onConfirm(item)}
        />
      </View>
    </>
  );
}

/**
 * `body` may shrink, so that many choices scroll instead of pushing the footer out. Content and
 * footer use the same side padding as the header, which keeps their edges in line.
 */
const styles = StyleSheet.create({
  body: { flexShrink: 1 },
  content: { gap: 20, padding: SHEET_PADDING },
  footer: { paddingHorizontal: SHEET_PADDING, paddingTop: 14, borderTopWidth: 1 },
});
