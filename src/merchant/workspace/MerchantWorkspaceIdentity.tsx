import Ionicons from '@expo/vector-icons/Ionicons';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/guard';
import { advanceMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import { useClock } from '@/core/useClock';
import { operatorLeftWithOrders, switchMerchantWorkspace } from '@/network/workspace/merchantWorkspace.queries';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useMerchantNotifications } from '../merchantNotifications.queries';
import { merchantAccent } from './merchantColors';

const copy = copyByLanguage({
  current: { ar: 'مساحة المستأجر الحالية: ', en: 'Current tenant workspace: ' },
  news: { ar: 'لديك جديد من مستأجر آخر', en: 'Something new from another tenant' },
  ordersOf: { ar: 'لا تظهر هنا طلبات ', en: 'Not shown here: orders of ' },
});

type MerchantWorkspaceIdentityProps = {
  /** Until the operator is known, dots keep the place of the name, so that the screens below do not move. */
  operator: { id: string; name: string } | undefined;
  /** Whether the strip is at the top of the window and has to leave room for the status bar. */
  phone: boolean;
};

/**
 * Names the operator in whose workspace the merchant works. A press opens the screen where it can be changed. Orders of
 * another operator are on none of the screens below, so a line leads to those that the store was preparing, or says when
 * there is something new.
 */
export function MerchantWorkspaceIdentity({ operator, phone }: MerchantWorkspaceIdentityProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { top } = useSafeAreaInsets();
  const { current, news, ordersOf } = copy[language];
  const { user } = useAuth();
  const tellFailure = useFailureDialog();
  const { hasOfAnother } = useMerchantNotifications(operator?.id);
  const name = operator?.name ?? '…';
  // Were the line to stay all day, the next order from there would change nothing on the screen.
  const left = operatorLeftWithOrders(user, operator?.id, useClock(Date.now, 60_000));
  const elsewhere = left ? `${ordersOf}${left.name}` : hasOfAnother && news;

  async function openElsewhere() {
    if (!left) return openScreen('/(merchant)/notifications');
    try {
      await switchMerchantWorkspace(requireUser(user), left.id);
      const queue = left.hasNew ? 'new' : 'preparing';
      // "Back" must not lead to an order of the operator that is left.
      router.replace('/(merchant)');
      openScreen({ pathname: '/(merchant)/orders', params: { queue, askedAt: Date.now() } });
      advanceMerchantWorkspaceRevision();
    } catch (error) {
      tellFailure(`${ordersOf}${left.name}`, error);
    }
  }

  return (
    <View style={[styles.strip, { backgroundColor: theme.surface, borderBottomColor: theme.border }]}>
      <ActionPressable
        label={`${current}${name}`}
        onPress={() => openScreen('/(merchant)/tenant-relationships')}
        style={[styles.line, { paddingTop: phone ? top + 8 : 8 }]}
      >
        <Text numberOfLines={2} style={[styles.text, { color: theme.textSecondary }]}>
          {current}
          <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
        </Text>
      </ActionPressable>
      {elsewhere && (
        <ActionPressable
          label={elsewhere}
          onPress={openElsewhere}
          style={[styles.line, styles.news]}
          blockedStyle={styles.busy}
        >
          <Ionicons name={left ? 'receipt-outline' : 'notifications-outline'} size={16} color={merchantAccent} />
          <Text accessibilityLiveRegion="polite" style={[styles.text, styles.name, { color: theme.text }]}>
            {elsewhere}
          </Text>
        </ActionPressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { borderBottomWidth: 1 },
  line: { justifyContent: 'center', paddingHorizontal: spacing.lg, paddingBottom: 8 },
  // Low, so that the first order below stays in view with its buttons.
  news: { minHeight: 28, flexDirection: 'row', justifyContent: 'flex-start', gap: spacing.sm },
  busy: { opacity: 0.5 },
  text: { ...font.regular, fontSize: 12, lineHeight: 20 },
  name: font.bold,
});
