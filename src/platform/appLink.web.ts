import { Linking } from 'react-native';

/** Only web pages: for the link of an app, a browser would open an empty page and report success. */
export async function openAppLink(link: string): Promise<void> {
  if (!link.startsWith('https:')) throw new Error(`A browser opens pages, not ${link}`);
  await Linking.openURL(link);
}
