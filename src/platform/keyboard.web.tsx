import type { PropsWithChildren } from 'react';
import { ScrollView, View } from 'react-native';

// Browsers make room for their keyboard and scroll to the focused field by themselves.
export const KeyboardAvoidingView = View;
export const KeyboardAwareScrollView = ScrollView;
export const KeyboardProvider = ({ children }: PropsWithChildren) => children;

// What a browser's keyboard covers is no part of its window.
export const keyboardHeight = () => 0;
export const useIsKeyboardOpen = () => false;

// A browser's keyboard closes when its field is left.
export const onKeyboardHidden = (_listener: () => void) => () => undefined;
