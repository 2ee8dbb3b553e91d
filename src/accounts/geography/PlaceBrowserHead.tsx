import Ionicons from '@expo/vector-icons/Ionicons';
import { Linking, StyleSheet, Text, TextInput, View } from 'react-native';
import { build } from '@/platform/build';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { geoStyles } from './kit/geoStyles';
import { placeBrowserCopy } from './placeBrowser.copy';

export function PlaceSearch({ value, onChange }: { value: string; onChange: (text: string) => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = placeBrowserCopy[language];
  return (
    <View style={styles.searchBox}>
      <TextInput
        aria-label={text.search}
        placeholder={text.searchHint}
        placeholderTextColor={theme.textTertiary}
        value={value}
        onChangeText={onChange}
        maxLength={160}
        autoCorrect={false}
        returnKeyType="search"
        style={[
          geoStyles.input,
          localeText(language),
          styles.search,
          { color: theme.text, backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
        ]}
      />
      <Ionicons name="search" size={19} color={theme.textTertiary} style={styles.searchIcon} />
    </View>
  );
}

type PlaceSourceProps = { hasFailed: boolean; onFailed: () => void };

/** Who made the directory, as its licence asks. */
export function PlaceSource({ hasFailed, onFailed }: PlaceSourceProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = placeBrowserCopy[language];
  const look = [localeText(language), styles.source, { color: theme.textSecondary }];
  return (
    <View>
      <ActionPressable
        role="link"
        label={text.source}
        hitSlop={10}
        onPress={() => Linking.openURL(`${build.placeDataOrigin}/dataset/cod-ab-syr`).catch(onFailed)}
        style={styles.sourceLink}
      >
        <Text style={look}>{text.source}</Text>
      </ActionPressable>
      {hasFailed && <Text style={look}>{text.sourceFailed}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  searchBox: { justifyContent: 'center' },
  search: { paddingStart: 44 },
  searchIcon: { position: 'absolute', start: 15, pointerEvents: 'none' },
  // With its hit slop as tall as other targets, without a gap above and below the small print.
  sourceLink: { minHeight: 24, justifyContent: 'center' },
  source: { ...font.regular, fontSize: 11, lineHeight: 18 },
});
