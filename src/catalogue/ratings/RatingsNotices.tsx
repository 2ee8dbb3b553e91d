import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { font } from '@/ui/theme/fonts';
import type { ColorScheme } from '@/ui/theme/palettes';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { copyFor } from './orderRating.copy';
import { ratingsCopy } from './ratings.copy';

type Look = { language: Language; theme: ColorScheme; frame: ViewStyle };

export function RatingsFailure({ onRetry, ...look }: Look & { onRetry: () => unknown }) {
  return (
    <Notice {...look} icon="cloud-offline-outline" title={copyFor(look.language).retry}>
      <ActionButton {...look} label={ratingsCopy[look.language].retry} onPress={onRetry} />
    </Notice>
  );
}

export function NoRatings({ driver, title, body, ...look }: Look & { driver: boolean; title: string; body: string }) {
  if (driver) return <EmptyState icon="chatbubble-outline" title={title} description={body} />;
  return (
    <Notice {...look} icon="chatbubble-outline" title={title}>
      <Text style={[styles.body, { color: look.theme.textSecondary }]}>{body}</Text>
    </Notice>
  );
}

export function LoadMoreRatings({ busy, onPress, ...look }: Look & { busy: boolean; onPress: () => unknown }) {
  return (
    <View style={styles.more}>
      <ActionButton {...look} label={ratingsCopy[look.language].loadMore} busy={busy} onPress={onPress} />
    </View>
  );
}

type NoticeProps = Look & { icon: IconName; title: string; children: React.ReactNode };

function Notice({ theme, frame, icon, title, children }: NoticeProps) {
  return (
    <View style={[styles.notice, frame]}>
      <Ionicons name={icon} size={34} color={theme.textTertiary} />
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      {children}
    </View>
  );
}

type ActionButtonProps = Look & { label: string; busy?: boolean; onPress: () => unknown };

function ActionButton({ theme, label, busy, onPress }: ActionButtonProps) {
  return (
    <ActionPressable label={label} busy={busy} onPress={onPress} style={[styles.button, { borderColor: theme.tint }]}>
      {(state) =>
        state.busy ? (
          <ActivityIndicator size="small" color={theme.tint} />
        ) : (
          <Text style={[styles.label, { color: theme.tint }]}>{label}</Text>
        )
      }
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', gap: 10, padding: 26 },
  title: { ...font.bold, fontSize: 16, lineHeight: 25, textAlign: 'center' },
  body: { ...font.regular, maxWidth: 320, fontSize: 13, lineHeight: 22, textAlign: 'center' },
  more: { alignItems: 'center', paddingTop: 16 },
  button: {
    minWidth: 150,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 22,
    borderWidth: 1,
    borderRadius: 22,
  },
  label: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
