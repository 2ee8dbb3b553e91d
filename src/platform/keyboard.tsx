import type { ComponentType, Ref } from 'react';
import type { ScrollViewInstance, ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView as AwareScrollView } from 'react-native-keyboard-controller';

/** Screens that make room for the keyboard. */
export { KeyboardAvoidingView, KeyboardProvider } from 'react-native-keyboard-controller';

export type KeyboardAwareScrollViewProps = ScrollViewProps & {
  ref?: Ref<ScrollViewInstance>;
  /** Between the keyboard and the field that somebody types in. */
  bottomOffset?: number;
};

export const KeyboardAwareScrollView = AwareScrollView as ComponentType<KeyboardAwareScrollViewProps>;
