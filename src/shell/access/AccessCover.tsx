/*
 * Draws an opaque layer over the whole parent and picks its content from the access decision. A
 * failed confirmation offers a retry, a choice of network and a new sign-in; a refusal offers only
 * the sign-in; what remains shows the launch screen. The component makes no decision itself: texts
 * arrive in the copy, and the callbacks leave both actions to the caller.
 */
import { StyleSheet, View } from 'react-native';
import { FadeIn } from '@/platform/FadeIn';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { GlobalLaunchScreen } from '@/ui/launch/LaunchCovers';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ChooseNetwork } from '../devices/ChooseNetwork';
import type { AuthGateCopy, RouteAccessDecision } from './routeAccess';

type AccessCoverProps = {
  /**
   * Leaving out 'allow' makes the caller check for it before rendering. A decision added to the
   * union later would show the launch screen, which gets no retry or sign-in button from here.
   */
  decision: Exclude<RouteAccessDecision, 'allow'>;
  copy: AuthGateCopy;
  onVerify: () => Promise<void>;
  onSignIn: () => Promise<void>;
};

/** Covers the navigator while the session may not see the current route. */
export function AccessCover({ decision, copy, onVerify, onSignIn }: AccessCoverProps) {
  const { theme } = useTheme();
  // The direction follows the language of the copy. Without "as const" the value would widen to
  // string, which the text style does not accept.
  const direction = { writingDirection: copy.rtl ? 'rtl' : 'ltr' } as const;
  const signIn = <Button label={copy.signIn} kind="secondary" onPress={onSignIn} />;

  return (
    <View aria-modal style={[StyleSheet.absoluteFill, { backgroundColor: theme.background }]}>
      {decision === 'recover' && (
        <Page width="form">
          <View style={styles.column}>
            <Text accessibilityRole="header" style={[styles.title, direction, { color: theme.text }]}>
              {copy.title}
            </Text>
            <Text style={[styles.body, direction, { color: theme.textSecondary }]}>{copy.body}</Text>
            <Button label={copy.retry} onPress={onVerify} />
            <ChooseNetwork />
            {signIn}
          </View>
        </Page>
      )}
      {decision === 'deny' && (
        // The refusal fades in slowly: in most cases the app is already moving to role selection, and the text would
        // only flash up.
        <FadeIn duration={1200}>
          <Page width="form">
            <View style={styles.column}>
              <Text accessibilityRole="header" style={[styles.title, direction, { color: theme.text }]}>
                {copy.denied}
              </Text>
              {signIn}
            </View>
          </Page>
        </FadeIn>
      )}
      {decision !== 'recover' && decision !== 'deny' && <GlobalLaunchScreen />}
    </View>
  );
}

/**
 * The font is spread first in each text style, so the sizes written after it win.
 */
const styles = StyleSheet.create({
  column: { flexGrow: 1, justifyContent: 'center', gap: 12 },
  title: { ...font.bold, fontSize: 22, lineHeight: 36, textAlign: 'center' },
  body: { marginBottom: 12, ...font.regular, fontSize: 15, lineHeight: 26, textAlign: 'center' },
});
