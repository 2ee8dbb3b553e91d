/*
 * Shows a centred message with a picture, a title and, if given, a body text and one button. The
 * styles come from the current look and theme unless the caller passes a look, which then replaces
 * them as a whole. Everything stands in a live region, so screen readers announce the message when
 * it appears or changes.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { localeArrow } from '../locale/locale';
import { useTheme } from '../theme/useTheme';
import { Button } from './Button';
import { LiveRegion } from './LiveRegion';
import { type ButtonLook, useLook } from './look';
import { Text } from './Text';

/**
 * Each part is required, because a given look is not merged with the default one.
 */
export type EmptyStateLook = {
  frame: ViewStyle;
  picture: ReactNode;
  title: TextStyle;
  body: TextStyle;
  button: ButtonLook;
};

export type EmptyStateProps = {
  icon: IconName;
  title: string;
  /**
   * An empty string counts as no body, so it leaves no blank line.
   */
  body?: string;
  /** Button below the text. Without an icon of its own, it shows an arrow. */
  action?: { label: string; onPress: () => unknown; icon?: IconName };
  /** Replaces the look of the workspace. */
  look?: EmptyStateLook;
};

/** Takes the place of a list that is empty or could not be read. */
export function EmptyState({ icon, title, body, action, look }: EmptyStateProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { card, button } = useLook();
  // `styles.card` is spread last, so its gap, padding and border width win over those of
  // `card.frame`. The two digits after the tint are its opacity in hex: 18 is 24 of 255, about 9%,
  // and 40 is 64 of 255, about 25%. This needs a tint written as # and six digits.
  const own = {
    frame: { ...card.frame, ...styles.card },
    picture: (
      <View style={[styles.plate, { backgroundColor: `${theme.tint}18`, borderColor: `${theme.tint}40` }]}>
        <Ionicons name={icon} size={30} color={theme.tint} />
      </View>
    ),
    title: card.title,
    body: card.subtitle,
    button,
  };
  // With a look from outside, `icon` is not drawn, since the picture comes from that look. The
  // button then has an icon only if the action names one.
  const shown = look ?? own;
  return (
    <LiveRegion style={[styles.centred, shown.frame]}>
      {shown.picture}
      <Text style={[styles.text, shown.title]}>{title}</Text>
      {body ? <Text style={[styles.text, shown.body]}>{body}</Text> : null}
      {action && (
        <Button
          label={action.label}
          onPress={action.onPress}
          endIcon={action.icon ?? (look ? undefined : localeArrow(language))}
          look={shown.button}
          style={!look && styles.action}
        />
      )}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center' },
  card: { gap: 8, paddingVertical: 32, borderWidth: 1 },
  plate: {
    width: 68,
    height: 68,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 12,
    borderWidth: 1,
    borderRadius: 20,
    transform: [{ rotate: '-8deg' }],
  },
  text: { textAlign: 'center' },
  action: { minWidth: 200, maxWidth: '100%', marginTop: 12 },
});
