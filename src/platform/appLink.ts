import { Linking } from 'react-native';

/** Opens a link to another app. Rejects when no installed app handles it. */
export async function openAppLink(link: string): Promise<void> {
  await Linking.openURL(link);
}
