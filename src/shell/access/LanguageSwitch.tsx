/*
 * Shows the languages as a row of radio options inside one pill and reports the one that is
 * pressed. It keeps no choice of its own: the highlight follows the language passed in, so it
 * moves only when the parent answers onChange by passing the new value.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

/** Each language is written in itself, so that users find theirs without reading the other one. */
const options: readonly { language: Language; label: string }[] = [
  { language: 'ar', label: 'العربية' },
  { language: 'en', label: 'English' },
];

/**
 * The parent has to store the language it gets from onChange. If it ignores the call, the old
 * option stays marked.
 */
export function LanguageSwitch(props: { language: Language; onChange: (language: Language) => void }) {
  const { theme } = useTheme();

  return (
    <View
      accessibilityRole="radiogroup"
      style={[styles.pill, { backgroundColor: theme.surfaceSecondary, borderColor: theme.cardBorder }]}
    >
      {options.map(({ language, label }) => {
        // Drives both the state told to screen readers and the colours, so the two can't disagree.
        const selected = language === props.language;
        return (
          <ActionPressable
            key={language}
            role="radio"
            label={label}
            checked={selected}
            onPress={() => props.onChange(language)}
            style={[styles.option, selected && { backgroundColor: theme.card }]}
          >
            <Text style={[styles.label, { color: selected ? theme.tint : theme.textSecondary }]}>{label}</Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { flexShrink: 1, padding: 2, borderWidth: 1, borderRadius: 25, flexDirection: 'row' },
  option: {
    flexShrink: 1,
    minWidth: 84,
    paddingHorizontal: 16,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { ...font.semibold, fontSize: 14, lineHeight: 24, textAlign: 'center' },
});
