import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { ActionPressable } from '../widgets/ActionPressable';
import { type ButtonKind, type ButtonLook, useLook } from './look';
import { Text } from './Text';

export type ButtonProps = {
  label: string;
  /** Text for screen readers, where a list has the same button in every row. */
  spokenLabel?: string;
  /** While a returned promise runs, the button is busy and cannot be pressed. */
  onPress: () => unknown;
  kind?: ButtonKind;
  /** Icon before the label. A spinner replaces it while the button is busy. */
  icon?: IconName;
  /** Icon after the label, such as an arrow. */
  endIcon?: IconName;
  /** For a button that is one of several options. */
  selected?: boolean;
  /** For a button that unfolds the content below it. */
  expanded?: boolean;
  disabled?: boolean;
  /** Shows the button as busy while the screen does something else than `onPress`. */
  busy?: boolean;
  /** Terms of a button that spends money: see `ActionPressable`. */
  agreesTo?: string;
  style?: StyleProp<ViewStyle>;
  /** Replaces the look of the workspace. */
  look?: ButtonLook;
};

export function Button({
  label,
  spokenLabel = label,
  onPress,
  kind = 'primary',
  icon,
  endIcon,
  selected,
  expanded,
  disabled = false,
  busy = false,
  agreesTo,
  style,
  look,
}: ButtonProps) {
  const { button } = useLook();
  const shown = look ?? button;
  const { text: textColor, background, border = 'transparent', icon: ownIconColor = textColor } = shown[kind];
  const iconSize = shown.iconSize ?? 18;
  return (
    <ActionPressable
      label={spokenLabel}
      aria-selected={selected}
      aria-expanded={expanded}
      onPress={onPress}
      disabled={disabled}
      busy={busy}
      agreesTo={agreesTo}
      style={[
        styles.frame,
        shown.frame,
        { backgroundColor: background, borderColor: border },
        disabled && (shown.disabled ?? styles.disabled),
        style,
      ]}
      pressedStyle={shown.pressed}
      blockedStyle={!disabled && shown.busy}
    >
      {({ busy: isBusy }) => {
        const isCovered = isBusy && shown.spinsOverLabel;
        const iconColor = isCovered ? 'transparent' : ownIconColor;
        const showsIcons = !isBusy || isCovered;
        return (
          <>
            {isBusy && (
              <ActivityIndicator size="small" color={ownIconColor} style={isCovered && StyleSheet.absoluteFill} />
            )}
            {icon && showsIcons && <Ionicons name={icon} size={iconSize} color={iconColor} />}
            <Text style={[styles.label, shown.label, { color: isCovered ? 'transparent' : textColor }]}>{label}</Text>
            {endIcon && showsIcons && <Ionicons name={endIcon} size={iconSize} color={iconColor} />}
          </>
        );
      }}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  frame: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingVertical: 6,
    borderWidth: 1,
  },
  disabled: { opacity: 0.5 },
  label: { flexShrink: 1, textAlign: 'center' },
});
