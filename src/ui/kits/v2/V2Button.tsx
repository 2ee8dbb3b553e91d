import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import type { IconName } from '../../dialogs/premiumDialog';
import { localeDirection } from '../../locale/locale';
import { commerceBrand } from '../../theme/commerceTokens';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import type { V2Palette } from './palette';

export type V2ButtonProps = {
  label: string;
  /** What a screen reader says, where the label alone does not tell what the button is for. */
  spokenLabel?: string;
  /** A promise keeps the button loading until it has settled. */
  onPress: () => unknown;
  icon?: IconName;
  kind?: 'primary' | 'secondary' | 'danger';
  /** For a button that stands for one of several options. */
  selected?: boolean;
  disabled?: boolean;
  loading?: boolean;
  palette: V2Palette;
  language: Language;
  style?: StyleProp<ViewStyle>;
};

export function V2Button({
  label,
  spokenLabel = label,
  onPress,
  icon,
  kind = 'primary',
  selected,
  disabled = false,
  loading = false,
  palette,
  language,
  style,
}: V2ButtonProps) {
  const { fill, outline, ink } = buttonColors(kind, palette);
  return (
    <ActionPressable
      label={spokenLabel}
      aria-selected={selected}
      onPress={onPress}
      disabled={disabled}
      busy={loading}
      style={[
        styles.button,
        palette.commerce && styles.commerceButton,
        { backgroundColor: fill, borderColor: outline },
        disabled && styles.disabled,
        style,
      ]}
    >
      {({ busy }) => (
        <>
          {busy && <ActivityIndicator size="small" color={ink} />}
          {!busy && icon && <Ionicons name={icon} size={18} color={ink} />}
          <Text style={[styles.label, { color: ink, writingDirection: localeDirection(language) }]}>{label}</Text>
        </>
      )}
    </ActionPressable>
  );
}

function buttonColors(kind: 'primary' | 'secondary' | 'danger', palette: V2Palette) {
  if (kind === 'secondary') return { fill: palette.card, outline: palette.border, ink: palette.text };
  // The palette's own red is for texts: on dark ground it is too light to be written on.
  const fill = kind === 'danger' ? commerceBrand.error : palette.blue;
  return { fill, outline: fill, ink: '#FFFFFF' };
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderRadius: 12,
    borderWidth: 1,
  },
  commerceButton: { minHeight: 50, borderRadius: 25 },
  disabled: { opacity: 0.5 },
  label: { ...font.bold, flexShrink: 1, fontSize: 13, lineHeight: 20, textAlign: 'center' },
});
