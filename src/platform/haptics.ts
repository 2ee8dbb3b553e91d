import * as Haptics from 'expo-haptics';

const ignore = () => undefined;

/** Short vibrations as feedback to a touch. Phones without them do nothing. */
export const haptics = {
  selection: (): void => void Haptics.selectionAsync().catch(ignore),
  impact: (): void => void Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium).catch(ignore),
  success: (): void => void Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success).catch(ignore),
  failure: (): void => void Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error).catch(ignore),
};
