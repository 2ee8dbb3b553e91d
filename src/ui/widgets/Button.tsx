/*
 * Turns a variant, a size and the current presentation into a `look` for the shared button, which
 * does the drawing and handles the press. The presentation decides first between the brand's paint
 * and the base paint, and the variant then picks the colours within it.
 */
import { StyleSheet } from 'react-native';
import { Button as SharedButton, type ButtonProps as SharedProps } from '../controls/Button';
import type { ControlColors } from '../controls/look';
import { borderRadius, fontSize, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { type CommercePresentation, useCommercePresentation } from './commercePresentation';

type Variant = 'primary' | 'secondary' | 'danger' | 'ghost';

/**
 * `onPress` is optional here, unlike the rest of the picked props, which keep the types of the
 * shared button.
 */
type ButtonProps = Pick<SharedProps, 'label' | 'icon' | 'disabled' | 'agreesTo' | 'style'> & {
  onPress?: SharedProps['onPress'];
  variant?: Variant;
  /**
   * Passed on as `busy`. The look then fades the button to half its opacity and asks for a spinner
   * over the label.
   */
  loading?: boolean;
  size?: 'sm' | 'md' | 'lg';
};

/**
 * Button for parts that several workspaces share, such as the notification centre. It has the brand's look for
 * customers and stores, and the base look elsewhere.
 */
export function Button({
  onPress = () => undefined,
  variant = 'primary',
  loading,
  size = 'md',
  ...button
}: ButtonProps) {
  const presentation = useCommercePresentation();
  const { commerce } = presentation;
  // The variant is resolved here and not passed on. The same paint therefore fills the primary,
  // secondary and danger slots of the look, whichever of them the shared button uses.
  const paint = (commerce ? commercePaint : basePaint)(variant, presentation);
  return (
    <SharedButton
      {...button}
      onPress={onPress}
      busy={loading}
      look={{
        frame: { ...styles.button, ...(commerce && styles.commerceButton), ...styles[size] },
        label: size === 'sm' ? styles.smallLabel : styles.label,
        primary: paint,
        secondary: paint,
        danger: paint,
        pressed: styles.pressed,
        busy: styles.blocked,
        spinsOverLabel: true,
      }}
    />
  );
}

/**
 * "ghost" returns neither background nor border, only a text colour. There is no default case, so
 * under strict null checks a new variant has to be added here and in `basePaint` before the code
 * compiles.
 */
function commercePaint(variant: Variant, { theme, brand }: CommercePresentation): ControlColors {
  switch (variant) {
    case 'primary':
      return { background: brand.primary, text: brand.onPrimary };
    case 'secondary':
      return { background: theme.surfaceSecondary, text: theme.text, border: theme.border };
    case 'danger':
      return { background: brand.error, text: brand.onPrimary };
    case 'ghost':
      return { text: theme.text };
  }
}

/** Colours of the base look, which are the same in both colour schemes. "ghost" is meant for a dark background. */
function basePaint(variant: Variant): ControlColors {
  const { primary, navy, navyMid, white, error } = baseColors;
  switch (variant) {
    case 'primary':
      return { background: primary, text: navy };
    case 'secondary':
      return { background: navyMid, text: white, border: 'rgba(255,255,255,0.1)' };
    case 'danger':
      return { background: 'rgba(255,71,87,0.15)', text: error };
    case 'ghost':
      return { text: white };
  }
}

/**
 * The frame is spread in the order `button`, `commerceButton`, size, and later values win. With
 * the brand's look the radius is therefore 16, and even "sm" stays at least 46 high. The sizes
 * change only the vertical padding, and "md" and "lg" share one label style.
 */
const styles = StyleSheet.create({
  button: { paddingHorizontal: spacing.xl, borderRadius: borderRadius.lg },
  commerceButton: { minHeight: 46, borderRadius: 16 },
  sm: { paddingVertical: spacing.sm },
  md: { paddingVertical: spacing.md },
  lg: { paddingVertical: spacing.lg },
  pressed: { transform: [{ scale: 0.98 }] },
  blocked: { opacity: 0.5 },
  label: { ...font.semibold, fontSize: fontSize.md, lineHeight: 24 },
  smallLabel: { ...font.semibold, fontSize: fontSize.sm, lineHeight: 21 },
});
