import { I18nManager } from 'react-native';

/** The layout direction of the app. A change takes effect at the next start. */
export const layoutDirection = {
  isRightToLeft: (): boolean => I18nManager.isRTL,
  request: (rightToLeft: boolean): void => {
    I18nManager.allowRTL(rightToLeft);
    I18nManager.forceRTL(rightToLeft);
  },
};
