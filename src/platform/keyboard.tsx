import type { ComponentType, Ref } from 'react';
import type { ScrollViewInstance, ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView as AwareScrollView, KeyboardEvents } from 'react-native-keyboard-controller';

export { KeyboardAvoidingView, KeyboardProvider } from 'react-native-keyboard-controller';

export type KeyboardAwareScrollViewProps = ScrollViewProps & {
  ref?: Ref<ScrollViewInstance>;
  /** The distance between the keyboard and the focused field. */
  bottomOffset?: number;
};

export const KeyboardAwareScrollView = AwareScrollView as ComponentType<KeyboardAwareScrollViewProps>;

/** Calls `listener` whenever the keyboard has closed, over a sheet as well. Returns a function that ends it. */
export function onKeyboardHidden(listener: () => void): () => void {
  const subscription = KeyboardEvents.addListener('keyboardDidHide', listener);
  return () => subscription.remove();
}
