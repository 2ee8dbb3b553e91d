import { StyleSheet, View } from 'react-native';
import { hasOfferedChoices, withOfferedChoices } from '@/catalogue/configurator/configuration';
import { configuratorCopy } from '@/catalogue/configurator/configurator.copy';
import { ProductChoices } from '@/catalogue/configurator/ProductChoices';
import { QuantityStepper } from '@/catalogue/configurator/QuantityStepper';
import type { CustomerProduct } from '@/catalogue/marketplace';
import { boundedQuantity, type OrderRevisionDraftItem, steppedQuantity } from '@/checkout/revision/revisionDraft';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { revisionCopy } from './revision.copy';

type RevisionLineProps = {
  line: OrderRevisionDraftItem;
  position: number;
  /** Undefined when the store no longer offers the product: its choices are not shown then. */
  product: CustomerProduct | undefined;
  /** The server would refuse this line, because its product is no longer sold. */
  isGone: boolean;
  /** Whether the order can still be changed. */
  isOpen: boolean;
  disabled: boolean;
  /** False for the last line, because an order needs at least one product. */
  canRemove: boolean;
  onChange: (change: (line: OrderRevisionDraftItem) => OrderRevisionDraftItem) => void;
  onRemove: () => void;
};

export function RevisionLine(props: RevisionLineProps) {
  const { line, position, product, isGone, isOpen, disabled, canRemove, onChange, onRemove } = props;
  const { language, palette } = useV2Look();
  const copy = revisionCopy[language];
  const name = product?.name ?? line.productName;
  const look = { language, disabled, colors: { ...palette, primary: palette.blue } };

  return (
    <View style={[styles.card, { borderColor: palette.border }]}>
      <View style={styles.head}>
        <View style={styles.names}>
          <Text style={[styles.name, { color: palette.text }]}>{name}</Text>
          <Text style={[styles.id, { color: palette.muted }]}>{inOwnDirection(line.productId)}</Text>
        </View>
        <V2Button
          kind="secondary"
          icon="trash-outline"
          label={copy.remove}
          spokenLabel={`${copy.remove}: ${name}`}
          disabled={disabled || !canRemove}
          // After a removal, the next line moves under the finger. Its button needs a moment in view before it can be
          // pressed.
          agreesTo={`${position} ${line.key}`}
          onPress={onRemove}
        />
      </View>
      <QuantityStepper
        {...look}
        quantity={line.quantity}
        onStep={(step) =>
          onChange((now) => ({ ...now, quantity: boundedQuantity(steppedQuantity(now.quantity, step)) }))
        }
      />
      {isGone && <V2Notice tone="warning" title={configuratorCopy[language].unavailable} />}
      {isOpen && product && !hasOfferedChoices(line, product) && (
        <V2Notice tone="warning" title={configuratorCopy[language].ranOut} />
      )}
      {product && (
        <ProductChoices
          {...look}
          product={product}
          item={line}
          onChange={(change) => onChange((now) => change(withOfferedChoices(now, product)))}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 14, padding: 14, borderWidth: 1, borderRadius: 18 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  names: { flex: 1 },
  name: { ...font.bold, fontSize: 15, lineHeight: 24 },
  id: { ...font.regular, fontSize: 12, lineHeight: 19 },
});
