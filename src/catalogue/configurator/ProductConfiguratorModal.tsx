import { useState } from 'react';
import {
  boundedQuantity,
  newOrderRevisionDraftItem,
  type OrderRevisionDraftItem,
} from '@/checkout/revision/revisionDraft';
import type { Language } from '@/core/market';
import { randomUuid } from '@/platform/randomId';
import { Sheet } from '@/ui/controls/Sheet';
import { formatMoney } from '@/ui/money/formatMoney';
import type { CustomerProduct } from '../marketplace';
import { ConfiguratorFooter } from './ConfiguratorFooter';
import {
  hasOfferedChoices,
  hasOfferedSize,
  productConfigurationPresentation,
  withOfferedChoices,
} from './configuration';
import { configuratorCopy } from './configurator.copy';
import type { ConfiguratorColors } from './configuratorLook';
import { ProductChoices } from './ProductChoices';
import { ProductFacts } from './ProductFacts';
import { QuantityStepper } from './QuantityStepper';

type ConfiguratorProps = {
  product: CustomerProduct;
  language: Language;
  colors: ConfiguratorColors;
  /** Why the store takes no order for the product now. */
  obstacle?: string;
  /** The confirmed line is being sent. Until then the sheet cannot be changed, confirmed again or closed. */
  busy?: boolean;
  /** The sheet stays open until the caller hides it. */
  onCancel: () => void;
  onConfirm: (item: OrderRevisionDraftItem) => unknown;
};

type ProductConfiguratorModalProps = Omit<ConfiguratorProps, 'product'> & {
  visible: boolean;
  product: CustomerProduct | null;
};

/** Sheet in which the customer configures a product for the basket or for an order. */
export function ProductConfiguratorModal({ visible, product, ...props }: ProductConfiguratorModalProps) {
  return visible && product && <Configurator key={product.id} product={product} {...props} />;
}

/** Mounted anew for each product and each opening, so that every line starts fresh. */
function Configurator({ product, language, colors, obstacle, busy = false, onCancel, onConfirm }: ConfiguratorProps) {
  const text = configuratorCopy[language];
  const [line, setLine] = useState(() => newOrderRevisionDraftItem(product, `${product.id}:${randomUuid()}`));
  const item = withOfferedChoices(line, product);
  const { total, valid } = productConfigurationPresentation(product, item);
  const look = { language, colors, disabled: busy };
  const reason = product.isAvailable ? obstacle : text.unavailable;

  return (
    <Sheet
      visible
      eyebrow={text.title}
      title={product.name}
      busy={busy}
      onClose={onCancel}
      footer={
        <ConfiguratorFooter
          language={language}
          colors={colors}
          busy={busy}
          total={formatMoney(total, language)}
          warning={reason ?? (hasOfferedChoices(line, product) ? undefined : text.ranOut)}
          canConfirm={valid && reason === undefined && hasOfferedSize(line, product)}
          onCancel={onCancel}
          onConfirm={() => onConfirm(item)}
        />
      }
    >
      <ProductFacts product={product} language={language} colors={colors} />
      <QuantityStepper
        {...look}
        quantity={item.quantity}
        onStep={(step) => setLine((now) => ({ ...now, quantity: boundedQuantity(now.quantity + step) }))}
      />
      <ProductChoices
        {...look}
        product={product}
        item={item}
        onChange={(change) => setLine((now) => change(withOfferedChoices(now, product)))}
      />
    </Sheet>
  );
}
