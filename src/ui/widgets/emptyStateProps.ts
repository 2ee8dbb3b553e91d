import type { EmptyStateProps as SharedProps } from '../controls/EmptyState';

export type EmptyStateProps = Pick<SharedProps, 'icon' | 'title'> & {
  description?: string;
  /** Label of the button, which is shown only together with `onAction`. */
  actionLabel?: string;
  onAction?: () => unknown;
};

export function toSharedProps({ description, actionLabel, onAction, ...state }: EmptyStateProps): SharedProps {
  const action = actionLabel && onAction ? { label: actionLabel, onPress: onAction } : undefined;
  return { ...state, body: description, action };
}
