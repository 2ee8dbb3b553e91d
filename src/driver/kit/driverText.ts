import { StyleSheet } from 'react-native';
import { font } from '@/ui/theme/fonts';

/** Text sizes that can be read at arm's length, on a phone in its holder. */
export const driverText = StyleSheet.create({
  title: { ...font.bold, fontSize: 20, lineHeight: 32 },
  body: { ...font.medium, fontSize: 16, lineHeight: 26 },
  strong: { ...font.bold, fontSize: 16, lineHeight: 26 },
});
