/*
 * Lets a manager invite a colleague by name, email address, role and permissions. The form lives
 * in one state object, and the access chips read and change that same object. Pressing the button
 * sends a copy with trimmed texts; success empties the form, while a failure leaves the fields
 * alone and shows a sentence above the button.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { isEmail } from '@/core/email';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from '../kit/tenantPresentation';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { AccessChoice } from './AccessChoice';
import { defaultAccess, type Invitation } from './team';
import { teamCopy } from './team.copy';
import { useCreateTenantUser } from './team.queries';

/**
 * Shared starting value, also put back after success. It is never mutated, because changes are
 * spread into a new object.
 */
const EMPTY: Invitation = { name: '', email: '', ...defaultAccess('TENANT_MANAGER') };

export function InvitationCard() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const { common } = tenantMobileCopy(language);
  const [form, setForm] = useState(EMPTY);
  const { mutateAsync, isPending } = useCreateTenantUser();
  // Only a conflict gets a sentence of its own here, that the address is taken; for other refusals
  // the callback gives undefined.
  const { outcome, attempt } = useOutcome(common.inviteTeamMember, (refusal) =>
    isConflict(refusal) ? teamCopy[language].emailTaken : undefined,
  );

  // Trimmed for the check and for sending only. The field keeps what was typed, so " Sami " stays
  // on view while "Sami" is sent.
  const name = form.name.trim();
  const email = form.email.trim();
  const isComplete = name !== '' && isEmail(email) && form.permissions.length > 0;
  // Each call makes a new object, which `invite` relies on to notice later typing. A change of
  // role passes role and permissions together; name and email stay.
  const change = (changed: Partial<Invitation>) => setForm((now) => ({ ...now, ...changed }));

  // The comparison below is by identity: `form` is the object this press has sent. After one more
  // keystroke the state is another object, and the reset is skipped.
  async function invite() {
    // If the user has begun the next invitation meanwhile, its fields stay.
    if (await attempt(() => mutateAsync({ ...form, name, email }))) setForm((now) => (now === form ? EMPTY : now));
  }

  return (
    <Card>
      <Text role="heading" style={[tenantPresentation.sectionTitle, { color: theme.text }]}>
        {common.inviteTeamMember}
      </Text>
      <View style={styles.fields}>
        <TextField label={common.name} value={form.name} onChangeText={(typed) => change({ name: typed })} />
        <TextField
          label={common.email}
          value={form.email}
          onChangeText={(typed) => change({ email: typed })}
          keyboardType="email-address"
          autoCapitalize="none"
        />
      </View>
      <AccessChoice
        access={form}
        title={common.invitationPermissions}
        onRole={(role) => role !== form.role && change(defaultAccess(role))}
        onPermissions={change}
      />
      {outcome && (
        <Text accessibilityLiveRegion="polite" style={[tenantPresentation.body, { color: signals.error }]}>
          {outcome.text}
        </Text>
      )}
      <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{teamCopy[language].checkEmail}</Text>
      <Button label={isPending ? common.loading : common.createInvitation} disabled={!isComplete} onPress={invite} />
    </Card>
  );
}

const styles = StyleSheet.create({
  fields: { gap: 12 },
});
