import { I18nManager } from 'react-native';

/** The direction in which the device lays the app out. A new one holds from the next start on. */
export const layoutDirection = {
  isRightToLeft: (): boolean => I18nManager.isRTL,
  request: (rightToLeft: boolean): void => {
    I18nManager.allowRTL(rightToLeft);
    I18nManager.forceRTL(rightToLeft);
  },
};
