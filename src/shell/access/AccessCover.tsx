import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FadeIn } from '@/platform/FadeIn';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { GlobalLaunchScreen } from '@/ui/launch/LaunchCovers';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import type { AuthGateCopy, RouteAccessDecision } from './routeAccess';

type AccessCoverProps = {
  decision: Exclude<RouteAccessDecision, 'allow'>;
  copy: AuthGateCopy;
  onVerify: () => Promise<void>;
  onSignIn: () => Promise<void>;
};

/** Lies over the navigator while the route below it may not be seen. */
export function AccessCover({ decision, copy, onVerify, onSignIn }: AccessCoverProps) {
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();
  const page = [styles.page, { paddingTop: insets.top + 24, paddingBottom: insets.bottom + 24 }];
  const direction = { writingDirection: copy.rtl ? 'rtl' : 'ltr' } as const;
  const signIn = <Button label={copy.signIn} kind="secondary" onPress={onSignIn} />;

  return (
    <View aria-modal style={[StyleSheet.absoluteFill, { backgroundColor: theme.background }]}>
      {decision === 'recover' && (
        <SteadyScroll contentContainerStyle={page}>
          <View style={styles.column}>
            <Text accessibilityRole="header" style={[styles.title, direction, { color: theme.text }]}>
              {copy.title}
            </Text>
            <Text style={[styles.body, direction, { color: theme.textSecondary }]}>{copy.body}</Text>
            <Button label={copy.retry} onPress={onVerify} />
            {signIn}
          </View>
        </SteadyScroll>
      )}
      {decision === 'deny' && (
        // Mostly the person is on the way to role selection already: a slow fade keeps the refusal from flashing up.
        <FadeIn duration={1200}>
          <SteadyScroll contentContainerStyle={page}>
            <View style={styles.column}>
              <Text accessibilityRole="header" style={[styles.title, direction, { color: theme.text }]}>
                {copy.denied}
              </Text>
              {signIn}
            </View>
          </SteadyScroll>
        </FadeIn>
      )}
      {decision !== 'recover' && decision !== 'deny' && <GlobalLaunchScreen />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingHorizontal: 24, alignItems: 'center', justifyContent: 'center' },
  column: { width: '100%', maxWidth: 560, gap: 12 },
  title: { ...font.bold, fontSize: 22, lineHeight: 36, textAlign: 'center' },
  body: { marginBottom: 12, ...font.regular, fontSize: 15, lineHeight: 26, textAlign: 'center' },
});
