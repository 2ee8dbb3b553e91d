import type { ViewStyle } from 'react-native';

/** Style of a row of buttons with equal widths. A button with a longer label gets more room, or a line of its own. */
export const buttonRow: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 10 };

/**
 * The same for buttons of which one takes a step for good, such as "Accept" beside "Decline": a thumb that lands beside
 * one must not press the other.
 */
export const finalButtonRow: ViewStyle = { ...buttonRow, gap: 24 };

export function inButtonRow(buttons: number): ViewStyle {
  // The minimum widths add up to 90 %, which leaves room for the gaps.
  return { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', minWidth: `${90 / buttons}%`, maxWidth: '100%' };
}
