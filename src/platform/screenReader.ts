import { AccessibilityInfo, type HostInstance } from 'react-native';

export const screenReader = {
  announce: (text: string): void => AccessibilityInfo.announceForAccessibility(text),
  focus: (element: HostInstance): void => AccessibilityInfo.sendAccessibilityEvent(element, 'focus'),
};
