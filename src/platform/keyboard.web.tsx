import type { PropsWithChildren } from 'react';
import { ScrollView, View } from 'react-native';

// A browser makes room for its keyboard by itself, and scrolls to the field that is typed in.
export const KeyboardAvoidingView = View;
export const KeyboardAwareScrollView = ScrollView;
export const KeyboardProvider = ({ children }: PropsWithChildren) => children;
