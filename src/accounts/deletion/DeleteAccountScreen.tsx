/*
 * Lets a signed-in user delete the account and says beforehand what goes and what may stay. The
 * role decides whether the state of the account is shown at all, and that state decides whether
 * the form is offered. The form collects password, phrase and consent, and hands them to
 * useDeleteAccount through useOutcome, which turns a failure into text. After a success the phone
 * is signed out and the user lands on the choice of roles.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Linking, StyleSheet, View } from 'react-native';
import { hasStatus } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { type IconName, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { deletionPage } from '../legal/publicPages';
import { blockerLabel, blockersNamed, type DeletionEligibility, mayDeleteAccount } from './deletion';
import { deletionCopy } from './deletion.copy';
import { AccountStandsError, useDeleteAccount, useDeletionState } from './deletion.queries';

export function DeleteAccountScreen() {
  const { language } = useI18n();
  const { colors, theme } = useTheme();
  const copy = deletionCopy[language];
  const { user } = useAuth();
  const isAllowed = mayDeleteAccount(user);
  // Called for everybody, since a hook cannot stand behind a condition; the answer is used below
  // only where isAllowed holds.
  const state = useDeletionState();

  return (
    <Page title={copy.title}>
      <Card>
        <Fact icon="warning-outline" color={colors.error} text={copy.subtitle} />
      </Card>
      {isAllowed ? (
        <ReadView read={state} failure={{ title: copy.notChecked }}>
          {(now) => <State state={now} />}
        </ReadView>
      ) : (
        <Card>
          <Text style={[styles.text, { color: theme.text }]}>{user ? copy.internalOnly : copy.signedOut}</Text>
        </Card>
      )}
      <Card title={copy.deleted}>
        {[copy.deletedAccess, copy.deletedTokens, copy.deletedProfile].map((text) => (
          <Fact key={text} icon="ellipse" size={8} color={theme.tint} text={text} />
        ))}
      </Card>
      <Card title={copy.retained}>
        {[copy.retainedInvoices, copy.retainedRecords].map((text) => (
          <Fact key={text} icon="ellipse" size={8} color={colors.warning} text={text} />
        ))}
      </Card>
      {isAllowed && state.data?.eligible && <DeletionForm />}
      <Button
        kind="secondary"
        icon="globe-outline"
        label={copy.publicRequest}
        disabled={deletionPage === ''}
        onPress={() => Linking.openURL(`${deletionPage}?lang=${language}`)}
      />
    </Page>
  );
}

/**
 * The list follows the blockers themselves and not eligible, so whatever the server names is
 * shown. The code serves as the key, so it should occur once in a list.
 */
function State({ state: { eligible, blockers } }: { state: DeletionEligibility }) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const copy = deletionCopy[language];
  return (
    <Card>
      <Fact
        icon={eligible ? 'checkmark-circle' : 'alert-circle'}
        color={eligible ? theme.tint : colors.warning}
        text={eligible ? copy.eligible : copy.blocked}
      />
      {blockers.length > 0 && <Text style={[styles.strong, { color: theme.text }]}>{copy.blockers}</Text>}
      {blockers.map((blocker) => (
        <Fact
          key={blocker.code}
          icon="ellipse"
          size={8}
          color={colors.warning}
          text={blockerLabel(blocker, language)}
        />
      ))}
    </Card>
  );
}

const untouched = { password: '', confirmationPhrase: '', reason: '' };

/**
 * Mounted only while the last state read says eligible. If a later read says otherwise, the form
 * goes, and what was typed goes with it.
 */
function DeletionForm() {
  const { language } = useI18n();
  const copy = deletionCopy[language];
  const router = useRouter();
  const { user, logout } = useAuth();
  const [form, setForm] = useState(untouched);
  const [isUnderstood, setIsUnderstood] = useState(false);
  // Remembers between attempts that an earlier one may have reached the server. That memory lives
  // as long as this form is mounted.
  const deletion = useDeleteAccount();
  // Picks the text for a failure. AccountStandsError comes first, as it means that no answer came
  // and the account was seen again. A 409 lists the blockers, one to a line: "Deletion is
  // currently blocked." and then "A Customer dispute remains open. (1)". Whatever else fails asks
  // for a look at the password.
  const { outcome, attempt } = useOutcome(copy.title, (refusal) => {
    if (refusal instanceof AccountStandsError) return copy.notDeleted;
    return hasStatus(refusal, 409)
      ? [copy.blocked, ...blockersNamed(refusal, language)].join('\n')
      : copy.checkPassword;
  });
  // Compared as typed, without trimming or change of case: "delete my account" or a space at the
  // end keeps the button disabled. The phrase is that of the language now shown.
  const isPhraseRight = form.confirmationPhrase === copy.phraseValue;
  const isReady = form.password !== '' && isUnderstood && isPhraseRight;

  async function remove() {
    // After a failure the form stays as it is, so that the user can correct it and press again.
    if (!(await attempt(() => deletion.mutateAsync(form), copy.success))) return;
    // On a slow line, she may have signed out meanwhile, and somebody else works on this phone.
    const now = signedInSession();
    // With no session left there is no owner to compare, and the steps below still run. That
    // matters after a lost answer, where the end of the session is the very sign that the account
    // is gone.
    if (now && mobileSessionOwner(now) !== mobileSessionOwner(user)) return;
    // The phone is signed out at once. The server may refuse the sign-out, as the account no longer exists.
    logout().catch(() => undefined);
    // Replaces the route, so that going back does not lead to the form of a deleted account. It
    // does not wait for the sign-out above.
    router.replace('/(auth)/role-select');
    premiumAlert(copy.title, copy.success, undefined, { variant: 'success', outlivesScreen: true });
  }

  // The value and handler for one text field, spread into its TextField. The name must be a key of
  // untouched, so a mistyped one does not compile.
  const field = (name: keyof typeof untouched) => ({
    value: form[name],
    // Builds on the latest form and not on the one of this render, so that two quick changes to
    // different fields both last.
    onChangeText: (text: string) => setForm((before) => ({ ...before, [name]: text })),
  });

  return (
    <Card>
      <TextField
        label={copy.password}
        secureTextEntry
        autoCapitalize="none"
        autoComplete="current-password"
        {...field('password')}
      />
      <TextField
        label={copy.phrase}
        placeholder={copy.phraseValue}
        // Repeats the phrase, since the placeholder that showed it is gone once something is typed.
        error={isUnderstood && form.confirmationPhrase !== '' && !isPhraseRight ? copy.mismatch : undefined}
        autoCapitalize="none"
        autoCorrect={false}
        {...field('confirmationPhrase')}
      />
      <TextField label={copy.reason} multiline {...field('reason')} />
      <Understood isChecked={isUnderstood} onChange={setIsUnderstood} />
      <CommandOutcome outcome={outcome} isEdited={false} />
      <Button kind="danger" icon="trash-outline" label={copy.deleteAction} disabled={!isReady} onPress={remove} />
    </Card>
  );
}

/**
 * Holds no state of its own: a press reports the opposite of isChecked, and DeletionForm keeps the
 * answer, which isReady needs.
 */
function Understood({ isChecked, onChange }: { isChecked: boolean; onChange: (isChecked: boolean) => void }) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const { acknowledge } = deletionCopy[language];
  return (
    <ActionPressable
      role="checkbox"
      label={acknowledge}
      checked={isChecked}
      onPress={() => onChange(!isChecked)}
      style={styles.row}
    >
      <Ionicons
        name={isChecked ? 'checkbox' : 'square-outline'}
        size={24}
        color={isChecked ? colors.error : theme.textSecondary}
      />
      <Text style={[styles.text, styles.fill, { color: theme.text }]}>{acknowledge}</Text>
    </ActionPressable>
  );
}

/**
 * One line of text with an icon before it. The text takes the remaining width and wraps there; the
 * small size of 8 turns the icon into a bullet.
 */
function Fact({ icon, size = 22, color, text }: { icon: IconName; size?: number; color: string; text: string }) {
  const { theme } = useTheme();
  return (
    <View style={styles.row}>
      <Ionicons name={icon} size={size} color={color} />
      <Text style={[styles.text, styles.fill, { color: theme.text }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fill: { flex: 1 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
  strong: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
