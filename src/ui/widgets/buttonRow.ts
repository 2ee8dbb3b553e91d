import type { ViewStyle } from 'react-native';

/** Buttons side by side in equal shares. One whose label does not fit into its share gets more, or a line of its own. */
export const buttonRow: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 10 };

export function inButtonRow(buttons: number): ViewStyle {
  // What is left for the gaps is shared out again.
  return { flexGrow: 1, flexShrink: 1, flexBasis: 'auto', minWidth: `${90 / buttons}%`, maxWidth: '100%' };
}
