/*
 * Draws the notice that stands in for an empty list of ratings and the foot that loads more of
 * them. Both take their state from props and keep none.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import type { ColorScheme } from '@/ui/theme/palettes';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { ratingsCopy } from './ratings.copy';

/**
 * `body` is optional because the notice about a filter without matches has only a title.
 */
type NoRatingsProps = { theme: ColorScheme; frame: ViewStyle; driver: boolean; title: string; body?: string };

/**
 * The driver's look comes entirely from `EmptyState`, so `theme` and `frame` have an effect only
 * in the other looks.
 */
export function NoRatings({ driver, title, body, theme, frame }: NoRatingsProps) {
  if (driver) return <EmptyState icon="chatbubble-outline" title={title} description={body} />;
  return (
    <View style={[styles.notice, frame]}>
      <Ionicons name="chatbubble-outline" size={34} color={theme.textTertiary} />
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      {body && <Text style={[styles.body, { color: theme.textSecondary }]}>{body}</Text>}
    </View>
  );
}

type LoadMoreProps = {
  language: Language;
  theme: ColorScheme;
  busy: boolean;
  failed: boolean;
  onPress: () => unknown;
};

/**
 * The failure is hidden while another attempt runs, even if `failed` is still true, and returns
 * only if the flag remains afterwards. The button stays in place throughout, so it also serves as
 * the retry.
 */
export function LoadMoreRatings({ language, theme, busy, failed, onPress }: LoadMoreProps) {
  const text = ratingsCopy[language];
  return (
    <View style={styles.more}>
      {failed && !busy && (
        <Text role="alert" style={[styles.body, { color: theme.text }]}>
          {text.failed}
        </Text>
      )}
      <Button kind="secondary" label={text.loadMore} busy={busy} onPress={onPress} />
    </View>
  );
}

/**
 * `body` styles both the empty notice and the failure message, so a change to it affects both.
 */
const styles = StyleSheet.create({
  notice: { alignItems: 'center', gap: 10, padding: 26 },
  title: { ...font.bold, fontSize: 16, lineHeight: 25, textAlign: 'center' },
  body: { ...font.regular, maxWidth: 320, fontSize: 13, lineHeight: 22, textAlign: 'center' },
  more: { alignItems: 'center', gap: 8, paddingTop: 16 },
});
