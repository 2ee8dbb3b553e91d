/*
 * Gives the geography screens their buttons: GeoButton turns a few flags into a kind of the shared
 * Button, and useGeoButtonLook builds the colours and shape for each kind from the current theme.
 * GeoPager takes the same look, so a change here also shows in the paging controls.
 */
import { StyleSheet } from 'react-native';
import { Button, type ButtonProps } from '@/ui/controls/Button';
import { type ButtonLook, filledWith } from '@/ui/controls/look';
import { font } from '@/ui/theme/fonts';
import { inkOnTint } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { GEO_DANGER, geoStyles } from './geoStyles';

type GeoButtonProps = Omit<ButtonProps, 'kind' | 'look'> & {
  primary?: boolean;
  danger?: boolean;
  /** For a choice: filled like a primary button while it is the chosen one. */
  selected?: boolean;
};

export function GeoButton({ primary = false, danger = false, ...button }: GeoButtonProps) {
  // Being primary or selected outranks danger: a button with both `danger` and `selected` is
  // filled with the tint and loses its red text.
  const kind = primary || button.selected ? 'primary' : danger ? 'danger' : 'secondary';
  return <Button {...button} kind={kind} look={useGeoButtonLook()} />;
}

export function useGeoButtonLook(): ButtonLook {
  const { theme } = useTheme();
  // Secondary and danger buttons share this ground and border, so the colour of the text alone
  // tells them apart.
  const plain = { background: theme.surfaceSecondary, border: theme.border };
  return {
    frame: geoStyles.button,
    label: styles.label,
    primary: { ...filledWith(theme.tint), text: inkOnTint(theme) },
    secondary: { ...plain, text: theme.text },
    danger: { ...plain, text: GEO_DANGER },
    disabled: styles.disabled,
    pressed: styles.pressed,
  };
}

const styles = StyleSheet.create({
  disabled: { opacity: 0.42 },
  pressed: { opacity: 0.7 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 20 },
});
