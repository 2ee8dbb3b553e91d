/*
 * Draws the gallery's start page from `galleryParts`: each entry becomes a row with the part's
 * name and one link per area. A link has the form `/area/part`, so the area has to match a route
 * folder such as `tenant`, and the part fills its `[part]` segment.
 */
import { Link } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { galleryParts } from '../parts';

/** Index of all shared parts, with a link for each workspace, and with switches for language and colour scheme. */
export default function GalleryIndex() {
  // The button names the language that a press leads to, not the current one: under `ar` it reads
  // "English" and sets `en`, and under anything else it sets `ar`.
  const { language, setLanguage } = useI18n();
  const { theme } = useTheme();
  return (
    <SteadyScroll style={{ backgroundColor: theme.background }} contentContainerStyle={styles.content}>
      <ThemePreferenceSelector />
      <ActionPressable label="language" onPress={() => setLanguage(language === 'ar' ? 'en' : 'ar')}>
        <Text style={[styles.link, { color: theme.tint }]}>{language === 'ar' ? 'English' : 'العربية'}</Text>
      </ActionPressable>
      {Object.entries(galleryParts).map(([part, { areas }]) => (
        <View key={part} style={styles.row}>
          <Text style={[styles.link, { color: theme.text }]}>{part}</Text>
          {areas.map((area) => (
            <Link key={area} href={`/${area}/${part}`} style={[styles.link, { color: theme.tint }]}>
              {area}
            </Link>
          ))}
        </View>
      ))}
    </SteadyScroll>
  );
}

/**
 * `font.medium` is spread first, so the size and line height given here win over its own.
 */
const styles = StyleSheet.create({
  content: { padding: 20, gap: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  link: { ...font.medium, fontSize: 15, lineHeight: 24, paddingVertical: 10 },
});
