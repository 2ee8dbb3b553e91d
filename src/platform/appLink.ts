import { Linking } from 'react-native';

/** Opens a link that another app answers to. Rejects when none does. */
export async function openAppLink(link: string): Promise<void> {
  await Linking.openURL(link);
}
