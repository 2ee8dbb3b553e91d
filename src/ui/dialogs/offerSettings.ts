import type { Language } from '@/core/market';
import { premiumDialogCopy } from './dialogCopy';
import { type IconName, premiumAlert } from './premiumDialog';

type Obstacle = {
  title: string;
  message?: string;
  icon?: IconName;
  /** Opens the settings that help. Missing where none do, or where the app cannot open them. */
  settings?: () => Promise<void>;
};

/** Says what the phone prevents, with a button to the settings that help. */
export function offerSettings(
  language: Language,
  { title, message, icon = 'location-outline', settings }: Obstacle,
): void {
  const { cancel, openSettings } = premiumDialogCopy[language];
  const buttons = settings && [
    { text: cancel, style: 'cancel' as const },
    { text: openSettings, onPress: settings },
  ];
  premiumAlert(title, message, buttons, { variant: 'warning', icon });
}
