import type { ComponentType, Ref } from 'react';
import type { ScrollViewInstance, ScrollViewProps } from 'react-native';
import {
  KeyboardAwareScrollView as AwareScrollView,
  KeyboardController,
  KeyboardEvents,
  useKeyboardState,
} from 'react-native-keyboard-controller';

export { KeyboardAvoidingView, KeyboardProvider } from 'react-native-keyboard-controller';

export type KeyboardAwareScrollViewProps = ScrollViewProps & {
  ref?: Ref<ScrollViewInstance>;
  /** The distance between the keyboard and the focused field. */
  bottomOffset?: number;
  /** Leaves the page where it is when the keyboard closes. */
  disableScrollOnKeyboardHide?: boolean;
};

export const KeyboardAwareScrollView = AwareScrollView as ComponentType<KeyboardAwareScrollViewProps>;

/** The height that the open keyboard covers at the bottom of the window, or 0. */
export const keyboardHeight = () => KeyboardController.state().height;

/** Whether the keyboard is open, over a sheet as well. */
export const useIsKeyboardOpen = () => useKeyboardState(({ isVisible }) => isVisible);

/** Calls `listener` whenever the keyboard has closed, over a sheet as well. Returns a function that ends it. */
export function onKeyboardHidden(listener: () => void): () => void {
  const subscription = KeyboardEvents.addListener('keyboardDidHide', listener);
  return () => subscription.remove();
}
