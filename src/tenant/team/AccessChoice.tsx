/*
 * Shows one row of chips for the role and one for the permissions of a team member, and keeps no
 * state of its own. What is selected comes from the caller's `access`, and a press only reports
 * back: a role by its name, a permission as a complete new access. The chips change once the
 * caller passes the updated access in again. The label component is exported because the member
 * card uses it above its read-only list too.
 */
import { StyleSheet, View } from 'react-native';
import { Chip } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { tenantPermissions, tenantRoles } from './roles';
import { type Access, withPermissionToggled } from './team';
import { permissionLabel, roleLabel } from './team.copy';

type AccessChoiceProps = {
  access: Access;
  /** Heading above the permissions. */
  title: string;
  /** Called when a role is pressed. The caller also selects the default permissions of the role. */
  onRole: (role: string) => void;
  /**
   * Receives the whole access with one permission switched, so the caller can store it as it is,
   * without merging a single code.
   */
  onPermissions: (access: Access) => void;
};

/** Chips to choose a member's role and permissions. */
export function AccessChoice({ access, title, onRole, onPermissions }: AccessChoiceProps) {
  const { language } = useI18n();
  return (
    <>
      <AccessLabel>{tenantMobileCopy(language).common.role}</AccessLabel>
      <View style={styles.chips}>
        {tenantRoles.map((role) => (
          <Chip
            key={role}
            label={roleLabel(role, language)}
            selected={role === access.role}
            onPress={() => onRole(role)}
          />
        ))}
      </View>
      <AccessLabel>{title}</AccessLabel>
      <View style={styles.chips}>
        {tenantPermissions.map((code) => (
          <Chip
            key={code}
            label={permissionLabel(code, language)}
            selected={access.permissions.includes(code)}
            onPress={() => onPermissions(withPermissionToggled(access, code))}
          />
        ))}
      </View>
    </>
  );
}

export function AccessLabel({ children }: { children: string }) {
  const { theme } = useTheme();
  return <Text style={[styles.label, { color: theme.textSecondary }]}>{children}</Text>;
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});
