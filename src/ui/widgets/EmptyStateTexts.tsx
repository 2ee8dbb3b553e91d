/*
 * Renders the title, the optional description and the optional button of an empty state, styled by
 * the look it is given. It returns a fragment, so the parts become direct children of the caller's
 * container and follow its gap and alignment.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { ActionPressable } from './ActionPressable';

export type EmptyStateProps = {
  icon: IconName;
  title: string;
  description?: string;
  /** The button shows when it has both a caption and an action. */
  actionLabel?: string;
  /**
   * Typed to return unknown so that async handlers fit as well.
   */
  onAction?: () => unknown;
};

/**
 * The icon is left out because the caller draws it above these texts.
 */
type EmptyStateTextsProps = Omit<EmptyStateProps, 'icon'> & {
  look: {
    title: StyleProp<TextStyle>;
    description: StyleProp<TextStyle>;
    action: StyleProp<ViewStyle>;
    caption: TextStyle;
  };
};

/** What the empty states of both looks say below their icon. */
export function EmptyStateTexts({ title, description, actionLabel, onAction, look }: EmptyStateTextsProps) {
  // In the texts the centring comes last and cannot be overridden by the look. For the button the
  // look comes last, so it can replace the alignment. An empty description or caption counts as
  // absent.
  return (
    <>
      <Text style={[look.title, styles.centred]}>{title}</Text>
      {description ? <Text style={[look.description, styles.centred]}>{description}</Text> : null}
      {actionLabel && onAction ? (
        <ActionPressable
          label={actionLabel}
          onPress={onAction}
          style={[styles.action, look.action]}
          pressedStyle={styles.pressed}
          blockedStyle={styles.pressed}
        >
          <Text style={[look.caption, styles.centred]}>{actionLabel}</Text>
        </ActionPressable>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  action: { alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.8 },
});
