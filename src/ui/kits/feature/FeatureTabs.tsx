/*
 * Draws a wrapping row of tabs and reports the id of the one pressed. It keeps no state: the
 * caller holds the value and has to pass the new one back after onChange, or the highlight stays
 * where it was.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import type { IconName } from '../../dialogs/premiumDialog';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';

/**
 * Id ties the three props together, so that a value outside the caller's union of ids fails to
 * compile. Ids must be unique, because they also serve as React keys.
 */
type FeatureTabsProps<Id extends string> = {
  value: Id;
  onChange: (id: Id) => void;
  tabs: readonly { id: Id; label: string; icon?: IconName }[];
};

export function FeatureTabs<Id extends string>({ value, onChange, tabs }: FeatureTabsProps<Id>) {
  const { theme } = useTheme();
  // Unselected tabs have a transparent border of the same width, so selecting one changes colours
  // and moves nothing.
  const selectedLook = { backgroundColor: theme.card, borderColor: theme.cardBorder };

  return (
    <View role="tablist" style={[styles.tabs, { backgroundColor: theme.surfaceSecondary }]}>
      {tabs.map(({ id, label, icon }) => {
        // The selected tab stays pressable and passes its id to onChange again, so callers must
        // cope with a repeated id.
        const isSelected = id === value;
        const color = isSelected ? theme.tint : theme.textSecondary;
        return (
          <ActionPressable
            key={id}
            role="tab"
            label={label}
            aria-selected={isSelected}
            onPress={() => onChange(id)}
            style={[styles.tab, isSelected && selectedLook]}
          >
            {icon && <Ionicons name={icon} size={19} color={color} />}
            <Text style={[styles.label, { color }]}>{label}</Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

/**
 * Three bases of 28% make 84% and leave room for the gaps, while a fourth would make 112% and
 * wraps. flexGrow then shares out the rest, so two tabs alone in a line take half each.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: 5, padding: 5, borderRadius: 20 },
  // At most three tabs share a line.
  tab: {
    flexBasis: '28%',
    flexGrow: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 16,
  },
  label: { ...font.semibold, fontSize: 13, lineHeight: 22, textAlign: 'center' },
});
