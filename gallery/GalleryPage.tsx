/*
 * Shows the one kit that the `part` parameter of the route selects from `galleryParts`, and passes
 * it the current language.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { useTheme } from '@/ui/theme/useTheme';
import { galleryParts } from './parts';

/** All parts of one kit, in the look of the workspace that the address names. */
export function GalleryPage() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { part = '' } = useLocalSearchParams<{ part: string }>();
  // Without an entry this is undefined, and the page prints the requested name instead. The
  // capital matters: JSX takes a tag in lower case for a native element.
  const Parts = galleryParts[part]?.Parts;
  return (
    <SteadyScroll style={{ backgroundColor: theme.background }} contentContainerStyle={styles.content}>
      {Parts ? <Parts language={language} /> : <Text>{part}</Text>}
    </SteadyScroll>
  );
}

const styles = StyleSheet.create({ content: { padding: 20, gap: 28 } });
