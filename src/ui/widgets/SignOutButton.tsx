import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { haptics } from '@/platform/haptics';
import { Text } from '../controls/Text';
import { confirmPremiumLogout } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { ActionPressable } from './ActionPressable';

type SignOutButtonProps = {
  color: string;
  style: StyleProp<ViewStyle>;
  /** What comes of signing out, in place of the usual question. */
  warning?: string;
};

/**
 * Asks for confirmation and signs the user out. The route guard then opens the role selection at once. The request to
 * the server may take longer, and the user may be signing in again by then, so this button must not navigate.
 */
export function SignOutButton({ color, style, warning }: SignOutButtonProps) {
  const { t } = useI18n();
  const { logout } = useAuth();

  function askToSignOut() {
    haptics.impact();
    confirmPremiumLogout(logout, warning);
  }

  return (
    <ActionPressable label={t('common.logout')} onPress={askToSignOut} style={[style, styles.button]}>
      <Ionicons name="log-out-outline" size={20} color={color} />
      <Text style={[styles.text, { color }]}>{t('common.logout')}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  text: { ...font.semibold, fontSize: 15, lineHeight: 24 },
});
