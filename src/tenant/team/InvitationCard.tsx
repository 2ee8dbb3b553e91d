import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { Button } from '@/ui/controls/Button';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from '../kit/tenantPresentation';
import { useLateFailure } from '../kit/useLateFailure';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { AccessChoice } from './AccessChoice';
import { type Invitation, usualAccess } from './team';
import { teamCopy } from './team.copy';
import { useCreateTenantUser } from './team.queries';

const EMPTY: Invitation = { name: '', email: '', ...usualAccess('TENANT_MANAGER') };

export function InvitationCard() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { common } = tenantMobileCopy(language);
  const tellElsewhere = useLateFailure(common.inviteTeamMember);
  const [form, setForm] = useState(EMPTY);
  const { mutateAsync, isPending, error } = useCreateTenantUser();

  const name = form.name.trim();
  const email = form.email.trim();
  const isComplete = name !== '' && email !== '' && form.permissions.length > 0;
  const change = (changed: Partial<Invitation>) => setForm((now) => ({ ...now, ...changed }));

  async function invite() {
    try {
      await mutateAsync({ ...form, name, email });
      // Whoever has begun with the next one meanwhile goes on with it.
      setForm((now) => (now === form ? EMPTY : now));
    } catch (failure) {
      tellElsewhere(failure, reasonOf(failure as Error));
    }
  }

  const reasonOf = (failure: Error) => (isConflict(failure) ? teamCopy[language].emailTaken : failure.message);

  return (
    <View
      style={[tenantPresentation.card, styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <Text role="heading" style={[tenantPresentation.sectionTitle, localeText(language), { color: theme.text }]}>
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
        onRole={(role) => role !== form.role && change(usualAccess(role))}
        onPermissions={change}
      />
      {error && (
        <Text accessibilityLiveRegion="polite" style={[tenantPresentation.body, localeText(language), styles.failure]}>
          {reasonOf(error)}
        </Text>
      )}
      <Button label={isPending ? common.loading : common.createInvitation} disabled={!isComplete} onPress={invite} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1 },
  fields: { gap: 12 },
  failure: { color: baseColors.error },
});
