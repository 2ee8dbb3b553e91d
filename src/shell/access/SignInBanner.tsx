import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { AuthGateCopy } from './routeAccess';

type SignInBannerProps = {
  reason: string;
  copy: AuthGateCopy;
  /** Where the stored session may turn out to be good. */
  onVerify: false | (() => Promise<void>);
};

/** Stands above the signed-out screens for somebody who has not signed out. */
export function SignInBanner({ reason, copy, onVerify }: SignInBannerProps) {
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();

  return (
    <View
      style={[styles.banner, { paddingTop: insets.top + 8, backgroundColor: theme.surface, borderColor: theme.border }]}
    >
      <Text style={[styles.title, { color: theme.text, writingDirection: copy.rtl ? 'rtl' : 'ltr' }]}>{reason}</Text>
      {onVerify && (
        <ActionPressable label={copy.retry} onPress={onVerify} style={styles.retry}>
          <Text style={[styles.retryLabel, { color: theme.tint }]}>{copy.retry}</Text>
        </ActionPressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    paddingHorizontal: 20,
    paddingBottom: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  title: { flexShrink: 1, ...font.medium, fontSize: 14, lineHeight: 22 },
  retry: { justifyContent: 'center' },
  retryLabel: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
