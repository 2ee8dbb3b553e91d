/*
 * Provides the search field of the place browser and the link to the source of its data. Neither
 * part keeps state: the text of the search and the failure of the link both belong to the parent,
 * which passes them in and hears of changes through callbacks.
 */
import { Linking, StyleSheet, View } from 'react-native';
import { build } from '@/platform/build';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { placeBrowserCopy } from './placeBrowser.copy';

export function PlaceSearch({ value, onChange }: { value: string; onChange: (text: string) => void }) {
  const { language } = useI18n();
  const text = placeBrowserCopy[language];
  return (
    <SearchField text={value} onChange={onChange} label={text.search} placeholder={text.searchHint} maxLength={160} />
  );
}

type PlaceSourceProps = { hasFailed: boolean; onFailed: () => void };

/** Who made the directory, as its licence asks. */
export function PlaceSource({ hasFailed, onFailed }: PlaceSourceProps) {
  // When the link cannot be opened, the rejected promise calls onFailed, and the notice appears
  // once the parent passes hasFailed back. Nothing here takes the notice away again.
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = placeBrowserCopy[language];
  const look = [styles.source, { color: theme.textSecondary }];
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

/**
 * The link's 24 and its hit slop of 10 above and 10 below make 44 to press.
 */
const styles = StyleSheet.create({
  // With its hit slop as tall as other targets, without a gap above and below the small print.
  sourceLink: { minHeight: 24, justifyContent: 'center' },
  source: { ...font.regular, fontSize: 11, lineHeight: 18 },
});
