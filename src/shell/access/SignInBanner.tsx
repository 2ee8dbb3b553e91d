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
  /** Asks the server again to confirm the stored session. False when there is no session to confirm. */
  onVerify: false | (() => Promise<void>);
};

/** Tells a user who has been signed out or held back why they see the signed-out screens. */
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
