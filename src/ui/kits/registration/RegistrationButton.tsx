import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps } from '../../controls/Button';
import { filledWith } from '../../controls/look';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { buttonRow, inButtonRow } from '../../widgets/buttonRow';

type RegistrationButtonProps = Pick<ButtonProps, 'label' | 'onPress' | 'disabled' | 'icon' | 'agreesTo'> & {
  loading?: boolean;
  secondary?: boolean;
};

/** Fills the width of a column, and takes an equal share of a row. */
export function RegistrationButton({ loading, secondary = false, ...button }: RegistrationButtonProps) {
  const { theme, colors } = useTheme();
  return (
    <Button
      {...button}
      kind={secondary ? 'secondary' : 'primary'}
      busy={loading}
      look={{
        frame: styles.button,
        label: styles.label,
        disabled: styles.disabled,
        primary: filledWith(theme.tint),
        secondary: { text: theme.text, border: theme.border, icon: theme.tint },
        danger: filledWith(colors.error),
      }}
    />
  );
}

type RegistrationActionsProps = {
  backLabel: string;
  nextLabel: string;
  onBack: () => unknown;
  onNext: () => unknown;
  loading?: boolean;
  disabled?: boolean;
};

export function RegistrationActions({
  backLabel,
  nextLabel,
  onBack,
  onNext,
  loading,
  disabled,
}: RegistrationActionsProps) {
  return (
    <View style={buttonRow}>
      <View style={inButtonRow(2)}>
        <RegistrationButton secondary label={backLabel} onPress={onBack} disabled={loading} />
      </View>
      <View style={inButtonRow(2)}>
        <RegistrationButton label={nextLabel} onPress={onNext} loading={loading} disabled={disabled} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  button: {
    // Buttons that shrink from the full width get equal shares of a row, and their labels can wrap.
    width: '100%',
    flexShrink: 1,
    minHeight: 52,
    // Two lines fit into the minimum height. A label that wraps to make room for the spinner then moves nothing around
    // it.
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 16,
  },
  disabled: { opacity: 0.45 },
  label: { ...font.bold, fontSize: 13, lineHeight: 21 },
});
