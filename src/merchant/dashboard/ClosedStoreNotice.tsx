import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron, localeText } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useStoreProfile } from '../profile/profile.queries';
import { dashboardCopy } from './dashboard.copy';

/**
 * Notice that no orders arrive because the store is closed, as every new store is. A press opens the screen with the
 * switch.
 */
export function ClosedStoreNotice() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { warning } = useStatusColors();
  const store = useStoreProfile();
  if (store.data?.isOpen !== false) return null;
  const text = dashboardCopy[language].closed;
  return (
    <ActionPressable
      label={text}
      onPress={() => openScreen({ pathname: '/(merchant)/profile', params: { workspace: 'store' } })}
      style={[styles.notice, { backgroundColor: theme.card, borderColor: warning }]}
    >
      <Ionicons name="pause-circle-outline" size={24} color={warning} />
      <Text style={[styles.text, localeText(language), { color: theme.text }]}>{text}</Text>
      <Ionicons name={localeChevron(language)} size={18} color={theme.textSecondary} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  text: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
});
