/*
 * Draws one dish of the basket as a card with its picture, price, choices and quantity buttons. It
 * keeps no state of its own: quantity and prices come in as props, and a press on plus or minus
 * only reports the change to the parent, whose next render shows the result. The server's quote,
 * where there is one, decides both the price and the note below it; without one, both fall back on
 * what the basket line itself knows.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { times } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import { CartLineChoices } from '../CartLineChoices';
import type { CustomerCartItem } from '../cart';
import type { CheckoutQuoteLine } from '../quote';
import { freeItemsText } from '../review/review.copy';
import { cartCopy } from './cartScreen.copy';

type CartLineProps = {
  line: CustomerCartItem;
  /**
   * Undefined as long as no quote covers this line; the price then comes from the basket line.
   */
  quoted: CheckoutQuoteLine | undefined;
  /** The price is being read again. */
  isPricing: boolean;
  /**
   * Receives the difference, not the new quantity. At quantity 1 the minus button still sends -1,
   * so the caller must handle a line that drops to zero.
   */
  onStep: (change: 1 | -1) => void;
};

export function CartLine({ line, quoted, isPricing, onStep }: CartLineProps) {
  const { palette, language } = useV2Look();
  const copy = cartCopy[language];
  const { name, quantity, storeId } = line;
  const small = [styles.small, { color: palette.muted }];
  // Must stay below `copy`, which `noteOn` reads: the function is hoisted, but the constant is
  // not.
  const note = noteOn();

  function price(): string {
    // The quoted total wins because it is net: with 800 quoted and 1000 on the line, 800 is shown.
    // Unit price times quantity is the last resort.
    const known = quoted?.netLineTotal ?? line.lineTotal ?? times(line.price, quantity);
    return known ? formatMoney(known, language) : copy.priceLater;
  }

  /**
   * Note below the price. None while the price is being read, because a short-lived note would move the buttons below
   * it.
   */
  function noteOn(): string | undefined {
    // Tested before `isPricing`, so a quote that is still passed in keeps its note during a new
    // read. A `freeQuantity` of 2 gives the text for two free items, 0 gives no note.
    if (quoted) return quoted.freeQuantity ? freeItemsText[language](quoted.freeQuantity) : undefined;
    return isPricing || line.price === undefined ? undefined : copy.beforeOffers;
  }

  // The dish name is part of the label so that a screen reader can tell the buttons of different
  // lines apart. At quantity 0 both buttons are disabled, so a line that is on its way out cannot
  // be stepped below zero or brought back.
  const step = (icon: IconName, label: string, change: 1 | -1) => (
    <ActionPressable
      label={`${label}: ${name}`}
      disabled={quantity === 0}
      onPress={() => onStep(change)}
      style={styles.step}
    >
      <Ionicons name={icon} size={20} color={palette.text} />
    </ActionPressable>
  );

  return (
    <V2Section style={quantity === 0 && styles.leaving}>
      <View style={styles.row}>
        <Picture
          uri={line.imageUrl}
          fallback={<Ionicons name="fast-food-outline" size={26} color={palette.muted} />}
          style={[styles.picture, { backgroundColor: palette.soft }]}
        />
        <View style={styles.texts}>
          <Text style={[styles.name, { color: palette.text }]}>{name}</Text>
          <Text style={small}>{line.merchantName || copy.store}</Text>
          <Text style={[styles.price, { color: palette.text }]}>{price()}</Text>
          {note && <Text style={small}>{note}</Text>}
        </View>
      </View>
      <CartLineChoices line={line} />
      <View style={[styles.actions, { borderTopColor: palette.border }]}>
        <ActionPressable
          label={`${copy.edit}: ${name}`}
          disabled={!storeId}
          onPress={() => openScreen({ pathname: '/(customer)/store/[storeId]', params: { storeId } })}
          style={styles.edit}
        >
          <Ionicons name="create-outline" size={17} color={palette.blue} />
          <Text style={[styles.editText, { color: palette.blue }]}>{copy.edit}</Text>
        </ActionPressable>
        <View style={[styles.stepper, { backgroundColor: palette.soft }]}>
          {step(quantity > 1 ? 'remove' : 'trash-outline', copy.fewer, -1)}
          <Text accessibilityLiveRegion="polite" style={[styles.quantity, { color: palette.text }]}>
            {quantity}
          </Text>
          {step('add', copy.more, 1)}
        </View>
      </View>
    </V2Section>
  );
}

/**
 * The stepper's radius of 22 is half the 44 of its buttons, which makes its ends round. The
 * quantity's `minWidth` keeps the buttons from shifting when a narrow number changes.
 */
const styles = StyleSheet.create({
  leaving: { opacity: 0.45 },
  row: { flexDirection: 'row', gap: 12 },
  picture: { width: 72, height: 72, borderRadius: 16 },
  texts: { flex: 1 },
  name: { ...font.bold, fontSize: 15, lineHeight: 24 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  price: { ...font.bold, marginTop: 2, fontSize: 14, lineHeight: 23 },
  actions: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 12,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  edit: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  editText: { ...font.bold, fontSize: 14, lineHeight: 22 },
  stepper: { flexDirection: 'row', alignItems: 'center', borderRadius: 22 },
  step: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  quantity: { ...font.bold, minWidth: 30, fontSize: 16, lineHeight: 25, textAlign: 'center' },
});
