import { Linking } from 'react-native';

/** For any other link a browser would open an empty page, whatever apps there are. */
export async function openAppLink(link: string): Promise<void> {
  if (!link.startsWith('https:')) throw new Error(`A browser opens pages, not ${link}`);
  await Linking.openURL(link);
}
