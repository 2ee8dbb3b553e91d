/*
 * Shows one member of the team, with either the list of permissions or a form to change the
 * access. The caller holds the edit, so the card reports selections upwards and gets them back as
 * `edit`. A save passes through `ask`, which stops or warns users who would give up their own
 * management of the team, and then through `save`, which sends the access and closes the form on
 * success. Meanwhile `member` can be read again, so the card compares the access at the start of
 * the edit with the present one and shows what a save would replace.
 */
import { StyleSheet, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { ReplacedValues, replacedBy } from '@/ui/commands/ReplacedValues';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { AccessChoice, AccessLabel } from './AccessChoice';
import { type Access, accessOf, defaultAccess, isOnlyManager, managesTeam, type TenantMember } from './team';
import { accessTexts, permissionLabel, roleLabel, teamCopy } from './team.copy';
import { useUpdateTenantUser } from './team.queries';

/**
 * Both values travel together: `before` stays fixed while `draft` follows the chips. Their
 * difference from the member's present access tells a colleague's change from the user's own.
 */
export type AccessEdit = {
  /** The member's access when the user began to change it. */
  before: Access;
  /** The role and permissions that are selected now. */
  draft: Access;
};

type MemberCardProps = {
  member: TenantMember;
  /** All members, this one included. */
  team: TenantMember[];
  /** Undefined while this member's access is not being changed. */
  edit: AccessEdit | undefined;
  /**
   * Called when the form is opened and again at each selection, with the complete edit to store.
   */
  onEdit: (edit: AccessEdit) => void;
  /** Closes the form, unless the user has changed the selection since or edits another member. */
  onDone: (draft: Access) => void;
  /** Reads the team again. */
  onRefresh: () => unknown;
};

export function MemberCard({ member, team, edit, onEdit, onDone, onRefresh }: MemberCardProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const { common } = tenantMobileCopy(language);
  const { id, name, email, role, permissions, isActive, approvalStatus, status } = member;
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];
  const { mutateAsync, isPending } = useUpdateTenantUser();
  const copy = teamCopy[language];
  // A conflict means that the member was changed elsewhere. For other refusals the callback
  // returns undefined. A member without a name is announced by the heading of the permissions
  // instead.
  const { outcome, attempt } = useOutcome(name ?? common.memberPermissions, (refusal) =>
    isConflict(refusal) ? copy.changedElsewhere : undefined,
  );

  const { user } = useAuth();
  const isOneself = id === user?.authUserId;

  // While the permissions cannot be read, the form is closed: its next save would replace them unseen.
  const { draft, before } = (permissions && edit) ?? {};
  // Derived from `member` on each render, so it follows every new reading of the team. The empty
  // list stands in for unreadable permissions only while the form is closed, so it is not saved by
  // mistake.
  const now: Access = { role: role ?? '', permissions: permissions ?? [] };
  // The first call, from the edit button, finds no `before` and records the present access. Later
  // calls keep that first value; taking `now` each time would hide what a colleague changed during
  // the edit.
  const choose = (chosen: Access) => onEdit({ before: before ?? now, draft: chosen });
  const textsOf = (access: Access) => accessTexts(access, language);
  // Compares the access as readable texts, the same ones that are shown to the user. `draft` and
  // `before` come from one edit, so the fallback to `now` only satisfies the types.
  const isReplacing =
    before !== undefined &&
    replacedBy(textsOf(draft ?? now), { before: textsOf(before), now: textsOf(now) }).length > 0;

  // Decides whether a save needs a word first. Saving goes ahead at once for another member, for
  // users who do not manage the team now, and for a draft that still manages it. Example: a
  // manager who picks a dispatcher role for themselves is refused if nobody else manages the team,
  // and otherwise has to confirm.
  function ask(access: Access): unknown {
    if (!isOneself || !managesTeam(accessOf(now)) || managesTeam(access)) return save(access);
    // This must come before the confirmation, as the only manager gets no button to go on.
    if (isOnlyManager(member, team)) return premiumAlert(copy.ownAccess, copy.onlyManager);
    return premiumAlert(copy.ownAccess, copy.ownAccessLost, [
      { text: common.cancel, style: 'cancel' },
      { text: common.saveAccess, style: 'destructive', agreesTo: copy.ownAccessLost, onPress: () => save(access) },
    ]);
  }

  // `access` is the selection at the time of the press, even if the chips change while the request
  // runs.
  async function save(access: Access) {
    // After a failure the form stays open with its draft, and the outcome is shown in the card.
    if (!(await attempt(() => mutateAsync({ id, ...access })))) return;
    // Handing over the saved access lets the caller compare it with what is selected by now.
    // Cancel hands over the current draft, so it closes the form directly.
    onDone(access);
    premiumToast(common.accessUpdated, 'success');
  }

  return (
    <Card>
      <View style={styles.head}>
        <View style={styles.texts}>
          <Text style={[styles.name, { color: theme.text }]}>{name ?? common.notAvailable}</Text>
          {email && <Text style={quiet}>{localeValue(email, language)}</Text>}
          <Text style={quiet}>{roleLabel(role, language)}</Text>
        </View>
        <Badge
          label={localizeTenantStatusLabel(approvalStatus ?? status ?? 'PENDING', language)}
          variant={isActive ? 'success' : 'warning'}
        />
      </View>
      {draft ? (
        <AccessChoice
          access={draft}
          title={common.memberPermissions}
          onRole={(chosen) => choose(defaultAccess(chosen))}
          onPermissions={choose}
        />
      ) : (
        <>
          <AccessLabel>{common.memberPermissions}</AccessLabel>
          {permissions ? (
            <PermissionList codes={permissions} />
          ) : (
            <FailureNotice title={copy.unreadable} retry={t('common.retry')} onRetry={onRefresh} />
          )}
        </>
      )}
      {draft && before && <ReplacedValues before={textsOf(before)} now={textsOf(now)} next={textsOf(draft)} />}
      {/* A failure stays on view after the form is closed, because nothing was saved. */}
      {outcome && (
        <Text accessibilityLiveRegion="polite" style={[tenantPresentation.body, { color: signals.error }]}>
          {outcome.text}
        </Text>
      )}
      {draft?.permissions.length === 0 && <Text style={quiet}>{copy.lastPermission}</Text>}
      {draft ? (
        <View style={buttonRow}>
          <View style={inButtonRow(2)}>
            <Button kind="secondary" label={common.cancel} onPress={() => onDone(draft)} />
          </View>
          <View style={inButtonRow(2)}>
            <Button
              label={isPending ? common.loading : common.saveAccess}
              disabled={isPending || draft.permissions.length === 0}
              // If a colleague has saved meanwhile, the replaced values must be on view for a moment before the press
              // counts.
              agreesTo={isReplacing ? JSON.stringify(now) : undefined}
              onPress={() => ask(draft)}
            />
          </View>
        </View>
      ) : (
        permissions && (
          <Button
            kind="secondary"
            label={common.editAccess}
            spokenLabel={`${common.editAccess} ${name}`}
            onPress={() => choose(accessOf({ role, permissions }))}
          />
        )
      )}
    </Card>
  );
}

/**
 * The codes serve as React keys, so each should occur once in the list.
 */
function PermissionList({ codes }: { codes: string[] }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = [styles.permission, { color: theme.textSecondary }];
  // An empty list means that nothing is granted. Unreadable permissions do not get here; the card
  // shows a notice with a retry for them.
  if (codes.length === 0) return <Text style={text}>{tenantMobileCopy(language).common.noPermissions}</Text>;
  return (
    <View style={styles.permissions}>
      {codes.map((code) => (
        <View key={code} style={[styles.tag, { backgroundColor: theme.surfaceSecondary }]}>
          <Text style={text}>{permissionLabel(code, language)}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  texts: { flex: 1 },
  name: { ...font.semibold, fontSize: 16, lineHeight: 27 },
  permissions: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12 },
  permission: { ...font.medium, fontSize: 12, lineHeight: 20 },
});
