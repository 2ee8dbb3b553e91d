import * as Haptics from 'expo-haptics';

const ignore = () => undefined;

/** Short vibrations that answer a touch. A phone that cannot vibrate stays still; nobody waits for it. */
export const haptics = {
  selection: (): void => void Haptics.selectionAsync().catch(ignore),
  impact: (): void => void Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium).catch(ignore),
  success: (): void => void Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success).catch(ignore),
  failure: (): void => void Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error).catch(ignore),
};
