/*
 * Turns a product and an order line into groups of choices: the variants first, then the option
 * groups, then the add-on groups. The marks are read from `item`, and a press goes up as an update
 * function, so the line itself stays with the caller. An extra of exactly zero is listed without a
 * price.
 */
import { type OrderRevisionDraftItem, toggleOrderRevisionSelection } from '@/checkout/revision/revisionDraft';
import type { Language } from '@/core/market';
import { localeList } from '@/ui/locale/locale';
import { formatMoney, formatMoneyChange } from '@/ui/money/formatMoney';
import type { CustomerProduct, ProductChoiceGroup } from '../marketplace';
import { ChoiceGroup } from './ChoiceGroup';
import { atMost, configuratorCopy } from './configurator.copy';
import type { ConfiguratorColors } from './configuratorLook';

type ProductChoicesProps = {
  product: CustomerProduct;
  /**
   * Only read here. A choice is marked when the line holds its id, for options and add-ons
   * together with the id of its group.
   */
  item: OrderRevisionDraftItem;
  disabled: boolean;
  language: Language;
  colors: ConfiguratorColors;
  /** Receives an update function, which is applied to the latest line. */
  onChange: (change: (line: OrderRevisionDraftItem) => OrderRevisionDraftItem) => void;
};

/** All variants, options and extras of a product, with the choices of the line marked. */
export function ProductChoices({ product, item, language, onChange, ...look }: ProductChoicesProps) {
  const text = configuratorCopy[language];
  // `field` travels with each group because it selects the part of the line to read and change,
  // and the text of the heading. It is also part of the React key, so an option group and an
  // add-on group with the same id do not collide.
  const choiceGroups = [
    ...product.optionGroups.map((group) => ({ group, field: 'options' as const })),
    ...product.addOnGroups.map((group) => ({ group, field: 'addOns' as const })),
  ];

  /** Without the limit, a press on one extra too many would do nothing, and nothing would say why. */
  function rule({ minSelections, maxSelections, choices }: ProductChoiceGroup): string {
    // Of three choices, a maximum of 2 is announced. A maximum of 1 is not, as the group is then
    // shown as a single choice, and neither is 3, which cannot be exceeded.
    const isLimited = maxSelections > 1 && maxSelections < choices.length;
    const need = minSelections > 0 ? text.required : text.optional;
    return localeList([need, isLimited ? atMost[language](maxSelections) : undefined], language);
  }

  return (
    <>
      {product.variants.length > 0 && (
        <ChoiceGroup
          {...look}
          heading={`${text.variant} - ${text.required}`}
          single
          choices={product.variants.map(({ id, name, price }) => ({
            id,
            name,
            price: formatMoney(price, language),
            chosen: id === item.variantId,
          }))}
          onChoose={(variantId) => onChange((line) => ({ ...line, variantId }))}
        />
      )}
      {choiceGroups.map(({ group, field }) => (
        <ChoiceGroup
          {...look}
          key={`${field} ${group.id}`}
          heading={`${text[field]}: ${group.name} - ${rule(group)}`}
          single={group.maxSelections === 1}
          mayBeEmpty={group.minSelections === 0}
          choices={group.choices.map(({ id, name, extra }) => ({
            id,
            name,
            price: extra?.minor === 0n ? undefined : formatMoneyChange(extra, language),
            chosen: item[field].some((selection) => selection.groupId === group.id && selection.id === id),
          }))}
          onChoose={(id) => onChange((line) => toggleOrderRevisionSelection(line, field, group, id))}
        />
      ))}
    </>
  );
}
