import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { borderRadius, fontSize, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

type Choice<Key extends string> = { key: Key; label: string; icon?: IconName };

type ChoiceChipsProps<Key extends string> = {
  /** What is chosen here, for screen readers. */
  label: string;
  choices: readonly Choice<Key>[];
  chosen: Key | undefined;
  disabled?: boolean;
  onChoose: (key: Key) => unknown;
};

/** One of a few, all in view, for a setting that takes effect at once. */
export function ChoiceChips<Key extends string>({ label, choices, chosen, disabled, onChoose }: ChoiceChipsProps<Key>) {
  const { theme } = useTheme();
  return (
    <View role="radiogroup" aria-label={label} style={styles.row}>
      {choices.map((choice) => {
        const isChosen = choice.key === chosen;
        const ink = isChosen ? theme.tint : theme.textSecondary;
        const look = isChosen
          ? { backgroundColor: `${theme.tint}18`, borderColor: theme.tint }
          : { backgroundColor: theme.card, borderColor: theme.border };
        return (
          <ActionPressable
            key={choice.key}
            role="radio"
            label={choice.label}
            checked={isChosen}
            disabled={disabled}
            onPress={() => onChoose(choice.key)}
            style={[styles.chip, look, disabled && styles.blocked]}
          >
            {choice.icon && <Ionicons name={choice.icon} size={18} color={ink} />}
            <Text style={[styles.label, { color: ink }]}>{choice.label}</Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    flexGrow: 1,
    minWidth: 88,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  blocked: { opacity: 0.5 },
  label: { ...font.semibold, fontSize: fontSize.sm, lineHeight: 21 },
});
