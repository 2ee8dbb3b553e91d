/*
 * Signs a person in at the portal named by the route and leads them on. While the request runs, a
 * launch cover hides the form, which stays mounted underneath and comes back with its contents if
 * the sign-in fails. The failure is kept as the raw error; the sentences are worked out from it on
 * each render, so they follow the language. After a success the returned session decides where the
 * support portal leads, while other portals go to the root route.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { hasApiErrorCode, hasStatus } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { pause } from '@/core/pause';
import { type MobileRole, needsPassword, supportLoginDestination } from '@/core/session/record';
import { signedInSession } from '@/core/session/revision';
import { haptics } from '@/platform/haptics';
import { StorageError } from '@/platform/storage';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { RoleLaunchScreen } from '@/ui/launch/LaunchCovers';
import { openScreen } from '@/ui/openScreen';
import { fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { forgetFormsOfOthers } from '../registration/form/keptForms';
import { AuthField, emailInput } from './AuthField';
import { AuthFailure, AuthForm } from './AuthForm';
import { AuthLegalLinks } from './AuthLegalLinks';
import { AuthPage } from './AuthPage';
import { signUpRoute } from './signUpRoutes';

/** Shortest time for the cover, so that it does not only flash up. */
const LEAST_COVER_MS = 1200;

/** For an approved applicant, whose session was made without a password and lacks the token that a workspace needs. */
const approved: Record<Language, string> = {
  ar: 'تمت الموافقة على طلبك. أدخل كلمة المرور مرة واحدة لتبدأ العمل.',
  en: 'Your application has been approved. Enter your password once to start working.',
};

/**
 * Shown below the usual sentence about a failed sign-in, which by itself would make people doubt a
 * password nobody has looked at.
 */
const notReached: Record<Language, string> = {
  ar: 'تعذّر الوصول إلى الخادم، فلم يُتحقَّق من كلمة المرور. حاول مرة أخرى بعد قليل.',
  en: 'The server could not be reached, so your password was not checked. Try again in a moment.',
};

/** The portal that was chosen, for users who have tried the right password at the wrong one. */
const signingInAs: Partial<Record<string, Record<Language, string>>> = {
  customer: { ar: 'أنت تسجّل الدخول بصفة عميل.', en: 'You are signing in as a customer.' },
  driver: { ar: 'أنت تسجّل الدخول بصفة سائق.', en: 'You are signing in as a driver.' },
  merchant: { ar: 'أنت تسجّل الدخول بصفة تاجر.', en: 'You are signing in as a merchant.' },
  tenant: { ar: 'أنت تسجّل الدخول بصفة مستأجر.', en: 'You are signing in as a tenant.' },
  support: { ar: 'أنت تسجّل الدخول إلى الدعم.', en: 'You are signing in to support.' },
  superadmin: { ar: 'أنت تسجّل الدخول بصفة المشرف العام.', en: 'You are signing in as the super admin.' },
} satisfies Record<MobileRole, Record<Language, string>>;

/** What the usual sentence about a failed sign-in leaves out. */
function hintAt(failure: unknown, portal: string, language: Language): string | undefined {
  // Comes first, since no other hint helps until the wait is over; the portal may well be the
  // right one.
  if (hasStatus(failure, 429)) return registrationCopy(language).tooManyAttempts;
  // Covers failures in which nothing was decided about the password, so the portal is not
  // mentioned.
  if (hasApiErrorCode(failure, 'NETWORK', 'TIMEOUT', 'SERVER')) return notReached[language];
  // The portal is free text from the route, so a value without an entry gives no hint. A merchant
  // refused at the driver portal reads "You are signing in as a driver."
  return hasApiErrorCode(failure, 'UNAUTHORIZED', 'FORBIDDEN') ? signingInAs[portal]?.[language] : undefined;
}

/** One sign-in for every portal; the portal comes with the route. */
export function LoginScreen() {
  const { t, language } = useI18n();
  const { theme } = useTheme();
  const router = useRouter();
  const params = useLocalSearchParams<{ role?: string; email?: string }>();
  // An empty role counts as none and becomes customer. The same value goes to the login, the
  // cover, the hint, the link for a forgotten password and the sign-up prompt, which keeps them in
  // step.
  const portal = params.role || 'customer';

  // There may already be a user here: one whose session still needs a password gets the approval
  // text in place of the usual subtitle.
  const { login, user } = useAuth();
  // The email from the route only fills the field at the start; a later change of the parameter
  // does not overwrite what was typed.
  const [email, setEmail] = useState(params.email ?? '');
  const [password, setPassword] = useState('');
  // Holds whatever was thrown, with undefined for no failure. Keeping the error and not a text
  // lets the form tell a full storage from a refused sign-in.
  const [failure, setFailure] = useState<unknown>();
  // Asks only for something in both fields; whether it is right is for the server to say.
  const complete = email !== '' && password !== '';
  const hint = hintAt(failure, portal, language);

  const signIn = useSinglePress(async () => {
    haptics.impact();
    Keyboard.dismiss();
    // Without this, the old failure would still be there when the cover lifts after a success that
    // does not leave the screen.
    setFailure(undefined);
    // Both start together and both are waited for: a login of 300 ms ends the cover at 1200, one
    // of 3000 ms at 3000. Promise.all would reject at once on a failed login and cut the cover
    // short. Only the first outcome is read, as the pause has nothing to tell.
    const [outcome] = await Promise.allSettled([login(email, password, portal), pause(LEAST_COVER_MS)]);
    if (outcome.status === 'rejected') {
      // Ending here gives the form back: once the press is over, the cover goes and the sentences
      // show.
      setFailure(outcome.reason);
      return;
    }
    // Not waited for, so that clearing kept forms does not hold up the way into the app.
    void forgetFormsOfOthers(outcome.value);
    // The operator of a blocked tablet may have ended the session while the cover was on view.
    if (!signedInSession()) return;
    // Replaces the sign-in, so that going back does not return to it. The support portal is open
    // to different kinds of account, so its destination depends on the session that came back and
    // not on the portal.
    router.replace(portal === 'support' ? supportLoginDestination(outcome.value) : '/');
  });

  // Shared by the button and the keyboard's submit key. The check matters for the key, which works
  // even while the button is disabled.
  function submit() {
    if (complete) void signIn.onPress();
  }

  // The form stays as it is behind the cover, down to a password that was made visible.
  return (
    <>
      <View style={signIn.busy ? styles.covered : styles.page}>
        <AuthPage foot={<AuthLegalLinks />}>
          <View>
            <Text accessibilityRole="header" style={[styles.title, { color: theme.text }]}>
              {t('auth.loginTitle')}
            </Text>
            <Text style={[styles.subtitle, { color: theme.textSecondary }]}>
              {user && needsPassword(user) ? approved[language] : t('auth.loginSubtitle')}
            </Text>
          </View>

          <AuthForm>
            <AuthField {...emailInput} label={t('common.email')} value={email} onChangeText={setEmail} />
            <AuthField
              icon="lock-closed-outline"
              label={t('common.password')}
              value={password}
              onChangeText={setPassword}
              secureTextEntry
              autoComplete="current-password"
              textContentType="password"
              onSubmit={submit}
            />
            <ActionPressable
              role="link"
              label={t('auth.forgotPassword')}
              onPress={() => openScreen({ pathname: '/(auth)/forgot-password', params: { role: portal } })}
              style={styles.forgot}
            >
              <Text style={[styles.link, { color: theme.tint }]}>{t('auth.forgotPassword')}</Text>
            </ActionPressable>
            <Button label={t('auth.login')} disabled={!complete} onPress={submit} />
            {failure instanceof StorageError ? (
              <AuthFailure message={registrationCopy(language).storageFull} />
            ) : failure !== undefined ? (
              <AuthFailure message={t('auth.loginFailed')} />
            ) : null}
            {hint && <AuthFailure message={hint} />}
          </AuthForm>

          <SignUpPrompt portal={portal} />
        </AuthPage>
      </View>
      {signIn.busy && <RoleLaunchScreen role={portal} />}
    </>
  );
}

/**
 * Offers a new account only where the portal has a sign-up route; for others, such as support,
 * nothing is drawn, not even the question.
 */
function SignUpPrompt({ portal }: { portal: string }) {
  const { t } = useI18n();
  const { theme } = useTheme();
  const route = signUpRoute(portal);
  if (!route) return null;

  // A tenant asks for an account and does not simply create one, so the link is worded
  // differently.
  const label = t(portal === 'tenant' ? 'auth.requestAccount' : 'auth.signup');

  return (
    <View style={styles.signUp}>
      <Text style={[styles.prompt, { color: theme.textSecondary }]}>{t('auth.noAccount')}</Text>
      <ActionPressable role="link" label={label} onPress={() => openScreen(route)} style={styles.signUpLink}>
        <Text style={[styles.link, { color: theme.tint }]}>{label}</Text>
      </ActionPressable>
    </View>
  );
}

/**
 * The covered style hides the form with display none and does not unmount it; unmounting would
 * lose the state that its fields keep for themselves, such as a password made visible.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  covered: { display: 'none' },
  title: { ...font.bold, fontSize: fontSize.xxxl, lineHeight: 48 },
  subtitle: { ...font.regular, fontSize: fontSize.md, lineHeight: 24 },
  forgot: { alignSelf: 'flex-start', justifyContent: 'center' },
  link: { ...font.semibold, fontSize: fontSize.sm, lineHeight: 20 },
  signUp: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: spacing.sm,
  },
  prompt: { ...font.regular, fontSize: fontSize.sm, lineHeight: 20 },
  signUpLink: { justifyContent: 'center' },
});
