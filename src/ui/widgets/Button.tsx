import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { borderRadius, fontSize, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { ActionPressable } from './ActionPressable';
import { type CommercePresentation, useCommercePresentation } from './commercePresentation';

type Variant = 'primary' | 'secondary' | 'danger' | 'ghost';

type ButtonProps = {
  label: string;
  /** A promise keeps the button loading until it has settled. */
  onPress?: () => unknown;
  variant?: Variant;
  icon?: IconName;
  loading?: boolean;
  disabled?: boolean;
  size?: 'sm' | 'md' | 'lg';
  style?: StyleProp<ViewStyle>;
};

export function Button({
  label,
  onPress = () => undefined,
  variant = 'primary',
  icon,
  loading,
  disabled,
  size = 'md',
  style,
}: ButtonProps) {
  const presentation = useCommercePresentation();
  const { fill, ink, outline } = (presentation.commerce ? commerceLook : baseLook)(variant, presentation);
  const colors = { backgroundColor: fill, borderColor: outline, borderWidth: outline ? 1 : 0 };

  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      busy={loading}
      disabled={disabled}
      style={[styles.button, presentation.commerce && styles.commerceButton, styles[size], colors, style]}
      pressedStyle={styles.pressed}
      blockedStyle={styles.blocked}
    >
      {({ busy }) => (
        <>
          {/* The hidden caption keeps its place, so that the button keeps its size. */}
          <View aria-hidden={busy} style={[styles.content, busy && styles.hidden]}>
            {icon && <Ionicons name={icon} size={18} color={ink} />}
            <Text style={[styles.label, size === 'sm' && styles.smallLabel, { color: ink }]}>{label}</Text>
          </View>
          {busy && <ActivityIndicator size="small" color={ink} style={StyleSheet.absoluteFill} />}
        </>
      )}
    </ActionPressable>
  );
}

type Look = { fill: string; ink: string; outline?: string };

function commerceLook(variant: Variant, { theme, brand }: CommercePresentation): Look {
  switch (variant) {
    case 'primary':
      return { fill: brand.primary, ink: brand.onPrimary };
    case 'secondary':
      return { fill: theme.surfaceSecondary, ink: theme.text, outline: theme.border };
    case 'danger':
      return { fill: brand.error, ink: brand.onPrimary };
    case 'ghost':
      return { fill: 'transparent', ink: theme.text };
  }
}

/** The same in both schemes. A ghost is meant for dark ground. */
function baseLook(variant: Variant): Look {
  const { primary, navy, navyMid, white, error } = baseColors;
  switch (variant) {
    case 'primary':
      return { fill: primary, ink: navy };
    case 'secondary':
      return { fill: navyMid, ink: white, outline: 'rgba(255,255,255,0.1)' };
    case 'danger':
      return { fill: 'rgba(255,71,87,0.15)', ink: error };
    case 'ghost':
      return { fill: 'transparent', ink: white };
  }
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.xl,
    borderRadius: borderRadius.lg,
  },
  commerceButton: { minHeight: 46, borderRadius: 16 },
  sm: { paddingVertical: spacing.sm },
  md: { paddingVertical: spacing.md },
  lg: { paddingVertical: spacing.lg },
  pressed: { transform: [{ scale: 0.98 }] },
  blocked: { opacity: 0.5 },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: spacing.sm },
  hidden: { opacity: 0 },
  label: { ...font.semibold, flexShrink: 1, fontSize: fontSize.md, lineHeight: 24, textAlign: 'center' },
  smallLabel: { fontSize: fontSize.sm, lineHeight: 21 },
});
