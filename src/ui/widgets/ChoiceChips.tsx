/*
 * Shows the options as a group of radio chips and reports the key of the one pressed. It holds no
 * state, so the selection moves only when the parent passes a new `chosen`.
 */
import { StyleSheet, View } from 'react-native';
import { Chip } from '../controls/Chip';
import type { IconName } from '../dialogs/premiumDialog';

type Choice<Key extends string> = { key: Key; label: string; icon?: IconName };

type ChoiceChipsProps<Key extends string> = {
  /** Says what is chosen here, for screen readers. */
  label: string;
  choices: readonly Choice<Key>[];
  /**
   * With undefined, or a key that is not among the choices, no chip is selected.
   */
  chosen: Key | undefined;
  disabled?: boolean;
  onChoose: (key: Key) => unknown;
};

/** Chips for a setting with a few options, which takes effect at once. */
export function ChoiceChips<Key extends string>({ label, choices, chosen, disabled, onChoose }: ChoiceChipsProps<Key>) {
  // React keeps `key` for itself, so it is taken out of the choice and handed to `onChoose`
  // through the closure.
  return (
    <View role="radiogroup" aria-label={label} style={styles.row}>
      {choices.map(({ key, ...choice }) => (
        <Chip
          {...choice}
          key={key}
          role="radio"
          selected={key === chosen}
          disabled={disabled}
          onPress={() => onChoose(key)}
          style={styles.chip}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: { flexGrow: 1, minWidth: 88 },
});
