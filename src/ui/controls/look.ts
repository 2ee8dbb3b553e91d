import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { commerceBrand } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { type AppTheme, useTheme } from '../theme/useTheme';

/** The colours of a control in one state. */
export type ControlColors = {
  text: string;
  background?: string;
  border?: string;
  /** Colour of the icon, if it differs from the text. */
  icon?: string;
};

/** White text on a filled background. */
export const filledWith = (color: string): ControlColors => ({
  text: baseColors.white,
  background: color,
  border: color,
});

export type ButtonKind = 'primary' | 'secondary' | 'danger';

export type ButtonLook = Record<ButtonKind, ControlColors> & {
  frame: ViewStyle;
  label: TextStyle;
  iconSize?: number;
  pressed?: ViewStyle;
  /** Applied while the button is disabled. */
  disabled?: ViewStyle;
  /** Applied while the action of the button runs. */
  busy?: ViewStyle;
  /** Whether the spinner covers the label, instead of standing beside it. */
  spinsOverLabel?: boolean;
};

export type FieldLook = {
  label: TextStyle;
  /** The box around the text. Its border turns red when the value has an error. */
  box: ViewStyle;
  text: TextStyle;
  placeholder: string;
  /** Border colour of the box while the field has the focus. */
  focused: string;
};

export type ChipLook = {
  frame: ViewStyle;
  label: TextStyle;
  chosen: ControlColors;
  other: ControlColors;
};

export type CardLook = {
  frame: ViewStyle;
  /** Around the title, for a frame without padding. */
  head?: ViewStyle;
  title: TextStyle;
  subtitle: TextStyle;
  /** Differences of a `small` card. */
  small?: { frame: ViewStyle; title: TextStyle };
};

export type Look = { button: ButtonLook; field: FieldLook; chip: ChipLook; card: CardLook };

type Shapes = {
  button: { frame: ViewStyle; label: TextStyle; iconSize?: number };
  field: { label: TextStyle; box: ViewStyle; text: TextStyle };
  chip: { frame: ViewStyle; label: TextStyle };
  card: CardLook;
  /** Background of primary buttons, and colour of buttons that delete or cancel. */
  accent: string;
  danger: string;
};

const small = { gap: 8, padding: 16, borderRadius: 19, shadowOpacity: 0, elevation: 0 };
const smallTitle = { ...font.semibold, fontSize: 13, lineHeight: 21 };

const soft = StyleSheet.create({
  shadow: { shadowOffset: { width: 0, height: 4 }, shadowOpacity: 0.07, shadowRadius: 10, elevation: 2 },
});

/** The workspaces of customers and stores. */
const commerce: Shapes = {
  button: {
    frame: { minHeight: 50, paddingHorizontal: 18, borderRadius: 25 },
    label: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  },
  field: {
    label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
    box: { minHeight: 50, borderRadius: 17 },
    text: { fontSize: 14 },
  },
  chip: {
    frame: { minHeight: 44, paddingHorizontal: 14, borderRadius: 18 },
    label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  },
  card: {
    frame: { ...soft.shadow, gap: 14, padding: 18, borderRadius: 24 },
    title: { ...font.bold, fontSize: 17, lineHeight: 26 },
    subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
  },
  accent: commerceBrand.primary,
  danger: commerceBrand.error,
};

/** The operator's workspace, which shows more on one page. */
const tenant: Shapes = {
  button: {
    frame: { minHeight: 50, paddingHorizontal: 18, borderRadius: 25 },
    label: { ...font.semibold, fontSize: 13, lineHeight: 22 },
  },
  field: {
    label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
    box: { minHeight: 52, borderRadius: 18 },
    text: { fontSize: 14 },
  },
  chip: {
    frame: { minHeight: 44, paddingHorizontal: 16, borderRadius: 22 },
    label: { ...font.semibold, fontSize: 13, lineHeight: 22 },
  },
  card: {
    frame: { ...soft.shadow, gap: 14, padding: 20, borderRadius: 26 },
    title: { ...font.bold, fontSize: 18, lineHeight: 28 },
    subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
  },
  accent: baseColors.customerLight.tint,
  danger: baseColors.error,
};

/** The driver's workspace: large enough to press with gloves, and to read in the sun. */
const driver: Shapes = {
  button: {
    frame: { minHeight: 56, paddingHorizontal: 12, borderWidth: 1.5, borderRadius: 20 },
    label: { ...font.bold, fontSize: 18, lineHeight: 28 },
    iconSize: 22,
  },
  field: {
    label: { ...font.semibold, fontSize: 16, lineHeight: 26 },
    box: { minHeight: 56, borderRadius: 17 },
    text: { fontSize: 17 },
  },
  chip: {
    frame: { minHeight: 48, paddingHorizontal: 16, borderRadius: 24 },
    label: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  },
  card: {
    frame: { ...soft.shadow, gap: 14, padding: 16, borderRadius: 26 },
    title: { ...font.bold, fontSize: 20, lineHeight: 32 },
    subtitle: { ...font.medium, fontSize: 16, lineHeight: 26 },
  },
  accent: baseColors.info,
  danger: baseColors.error,
};

/** Screens outside these workspaces: sign-in, sign-up, support and legal pages. */
const plain: Shapes = {
  button: {
    frame: { minHeight: 52, paddingHorizontal: 16, borderRadius: 16 },
    label: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  },
  field: {
    label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
    box: { minHeight: 54, borderRadius: 16 },
    text: { fontSize: 14 },
  },
  chip: {
    frame: { minHeight: 46, paddingHorizontal: 15, borderRadius: 15 },
    label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  },
  card: {
    frame: { gap: 16, padding: 20, borderRadius: 22 },
    title: { ...font.bold, fontSize: 17, lineHeight: 27 },
    subtitle: { ...font.regular, fontSize: 13, lineHeight: 21 },
  },
  accent: baseColors.customerLight.tint,
  danger: baseColors.error,
};

function shapesOf({ customerSurface, merchantSurface, tenantSurface, driverSurface }: AppTheme): Shapes {
  if (customerSurface || merchantSurface) return commerce;
  if (tenantSurface) return tenant;
  return driverSurface ? driver : plain;
}

/** The look of all shared controls in the current workspace and colour scheme. */
export function useLook(): Look {
  const appTheme = useTheme();
  return withThemeColors(shapesOf(appTheme), appTheme);
}

function withThemeColors({ button, field, chip, card, accent, danger }: Shapes, { theme, isDark }: AppTheme): Look {
  // The brand's red is too dark to read on a dark card.
  const warning = isDark ? baseColors.error : danger;
  return {
    button: {
      ...button,
      primary: filledWith(accent),
      secondary: { text: theme.text, background: theme.card, border: theme.border },
      danger: { text: warning, background: theme.card, border: warning },
    },
    field: {
      label: { ...field.label, color: theme.text },
      box: { ...field.box, backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
      text: { ...field.text, color: theme.text },
      placeholder: theme.textSecondary,
      focused: theme.tint,
    },
    chip: {
      ...chip,
      chosen: { text: theme.tint, background: `${theme.tint}18`, border: theme.tint },
      other: { text: theme.textSecondary, background: theme.card, border: theme.border },
    },
    card: {
      frame: { ...card.frame, backgroundColor: theme.card, borderColor: theme.cardBorder },
      title: { ...card.title, color: theme.text },
      subtitle: { ...card.subtitle, color: theme.textSecondary },
      small: { frame: small, title: { ...smallTitle, color: theme.textSecondary } },
    },
  };
}
