/*
 * Asks the server to send reset instructions and then leads back to the sign-in of the same
 * portal. A request ends in one of two ways: a failure the person can act on, which leaves the
 * form as it is, or the success dialog, which also covers refusals by the server. Because the
 * answer can come after the person has left, both endings ask isStillHere before they touch the
 * screen or the route.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { ApiError, hasStatus, safeStatusMessage } from '@/core/apiError';
import { isEmail } from '@/core/email';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { borderRadius, fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { AuthField, emailInput } from './AuthField';
import { AuthFailure, AuthForm } from './AuthForm';
import { AuthPage } from './AuthPage';
import { requestPasswordReset } from './passwordReset.api';

const copy = copyByLanguage({
  title: { ar: 'إعادة تعيين كلمة المرور', en: 'Reset your password' },
  body: {
    ar: 'أدخل البريد الإلكتروني لحسابك. إن كان الحساب موجودًا، فسنرسل إليك تعليمات آمنة لإعادة التعيين.',
    en: 'Enter your account email. If it exists, we’ll send secure reset instructions.',
  },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  send: { ar: 'إرسال التعليمات', en: 'Send instructions' },
  success: { ar: 'تحقق من بريدك الوارد لمعرفة الخطوة التالية.', en: 'Check your inbox for the next step.' },
});

/**
 * Statuses that come before the server has looked at the address: too many requests, or a gateway without its server.
 */
const NOT_ASKED = [429, 502, 503, 504];

export function ForgotPasswordScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const texts = copy[language];
  const router = useRouter();
  // Called when an answer arrives or the dialog is closed, not while rendering, so it tells how
  // things stand at that moment.
  const isStillHere = useIsStillHere();
  const { role } = useLocalSearchParams<{ role?: string }>();

  const [email, setEmail] = useState('');
  const [failure, setFailure] = useState<string>();
  // Guards both ways of sending: the button is disabled by it, and the keyboard's submit key,
  // which the button cannot stop, checks it again.
  const valid = isEmail(email);

  const send = useSinglePress(async () => {
    Keyboard.dismiss();
    // Clears the last failure before the new request, so that an old sentence does not stand
    // beside the busy button.
    setFailure(undefined);
    try {
      await requestPasswordReset(email, language);
    } catch (error) {
      // A refusal looks like a success, so that nobody can find out which addresses have an account.
      const hasAnswered = error instanceof ApiError && error.status !== undefined && !hasStatus(error, ...NOT_ASKED);
      // A 404 or a 500 has a status outside NOT_ASKED, so it counts as answered and falls through
      // to the success dialog. A 503, an error without a status and anything that is not an
      // ApiError end here as a failure.
      if (!hasAnswered) {
        // Too many attempts have a sentence of their own that says to wait. For the rest, the
        // general message for status 0 steps in when errorText has nothing to say.
        const reason = hasStatus(error, 429)
          ? registrationCopy(language).tooManyAttempts
          : (errorText(error, language) ?? safeStatusMessage(0, language));
        // Whoever has gone back to the sign-in would wait for a message that never comes.
        if (isStillHere()) setFailure(reason);
        else premiumAlert(texts.title, reason, undefined, { variant: 'error' });
        // Without this return the success dialog would follow the failure.
        return;
      }
    }
    // Uses || and not ??, so that an empty role, as in "?role=", also becomes customer.
    const signIn = { pathname: '/(auth)/login', params: { role: role || 'customer' } } as const;
    // The dialog can outlast the screen, so the check is made again when OK is pressed; otherwise
    // it would replace whatever screen the person has moved on to. Replacing also keeps the
    // finished form out of the way back.
    const leave = () => isStillHere() && router.replace(signIn);
    premiumAlert(texts.title, texts.success, [{ text: 'OK', onPress: leave }], { variant: 'success' });
  });

  return (
    <AuthPage>
      <AuthForm>
        <View style={[styles.icon, { backgroundColor: `${theme.tint}18` }]}>
          <Ionicons name="key-outline" size={26} color={theme.tint} />
        </View>
        <Text accessibilityRole="header" style={[styles.title, { color: theme.text }]}>
          {texts.title}
        </Text>
        <Text style={[styles.body, { color: theme.textSecondary }]}>{texts.body}</Text>
        <AuthField
          {...emailInput}
          label={texts.email}
          value={email}
          onChangeText={setEmail}
          onSubmit={() => valid && send.onPress()}
        />
        <Button label={texts.send} disabled={!valid} busy={send.busy} onPress={send.onPress} />
        {failure && <AuthFailure message={failure} />}
      </AuthForm>
    </AuthPage>
  );
}

const styles = StyleSheet.create({
  icon: { alignItems: 'center', justifyContent: 'center', width: 56, height: 56, borderRadius: borderRadius.lg },
  title: { ...font.bold, fontSize: fontSize.xxl, lineHeight: 36 },
  body: { marginBottom: spacing.sm, ...font.regular, fontSize: fontSize.md, lineHeight: 24 },
});
