import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { ConfiguratorColors } from './configuratorLook';

type Choice = { id: string; name: string; price?: string; chosen: boolean };

type ChoiceGroupProps = {
  heading: string;
  choices: Choice[];
  /** Only one choice can be chosen at a time. */
  single: boolean;
  /** Whether a press on the chosen one takes it back. */
  mayBeEmpty?: boolean;
  disabled: boolean;
  colors: ConfiguratorColors;
  onChoose: (id: string) => void;
};

/** Choices of one kind for a product, such as its sizes or extras, each with its price. */
export function ChoiceGroup({ heading, choices, single, mayBeEmpty, disabled, colors, onChoose }: ChoiceGroupProps) {
  // The colour alone does not show in the sun, or on a grey screen. A radio button would say that one has to stay chosen.
  const mark =
    single && !mayBeEmpty
      ? ({ on: 'radio-button-on', off: 'radio-button-off' } as const)
      : ({ on: 'checkbox', off: 'square-outline' } as const);
  return (
    <View role={single ? 'radiogroup' : 'group'} aria-label={heading} style={styles.group}>
      <Text role="heading" style={[styles.heading, { color: colors.text }]}>
        {heading}
      </Text>
      <View style={styles.chips}>
        {choices.map(({ id, name, price, chosen }) => (
          <ActionPressable
            key={id}
            role={single ? 'radio' : 'checkbox'}
            label={price ? `${name}, ${price}` : name}
            aria-selected={chosen}
            checked={chosen}
            disabled={disabled}
            onPress={() => onChoose(id)}
            style={[
              styles.chip,
              chosen
                ? { borderColor: colors.primary, backgroundColor: `${colors.primary}1C` }
                : { borderColor: colors.border, backgroundColor: colors.card },
            ]}
          >
            <Ionicons name={chosen ? mark.on : mark.off} size={18} color={chosen ? colors.primary : colors.muted} />
            <View style={styles.texts}>
              <Text style={[styles.name, { color: chosen ? colors.primary : colors.text }]}>{name}</Text>
              {price && <Text style={[styles.price, { color: colors.muted }]}>{price}</Text>}
            </View>
          </ActionPressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: 10 },
  heading: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 16,
  },
  texts: { flexShrink: 1 },
  name: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  price: { ...font.regular, fontSize: 12, lineHeight: 19 },
});
