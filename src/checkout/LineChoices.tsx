import { StyleSheet, View } from 'react-native';
import type { OrderItemSelection, OrderLineChoices } from '@/business/orders/customerOrders';
import { DottedText } from '@/ui/controls/DottedText';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';

type Choices = Pick<OrderLineChoices, 'variantName'> & {
  selectedOptions: Partial<Pick<OrderItemSelection, 'groupName' | 'name'>>[];
};

/** The size and the extras of a dish. By them, the customer tells two of the same dish apart. */
export function LineChoices({ line }: { line: Choices }) {
  const { palette } = useV2Look();
  const choices = choicesOf(line);
  if (choices.length === 0) return null;
  return (
    <View style={styles.frame}>
      <DottedText style={[styles.choices, { color: palette.muted }]}>{choices.join(' · ')}</DottedText>
    </View>
  );
}

/** The size, then the extras of each group: "Extras: Fries + Hummus". What has no name says nothing to her. */
function choicesOf({ variantName, selectedOptions }: Choices): string[] {
  const groups = new Map<string, string[]>();
  for (const { groupName = '', name } of selectedOptions) {
    if (name) groups.set(groupName, [...(groups.get(groupName) ?? []), inOwnDirection(name)]);
  }
  const extras = [...groups].map(([group, names]) => {
    const list = names.join('\u00a0+ ');
    return group ? `${inOwnDirection(group)}: ${list}` : list;
  });
  return variantName ? [inOwnDirection(variantName), ...extras] : extras;
}

const styles = StyleSheet.create({
  frame: { paddingVertical: 4 },
  choices: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
