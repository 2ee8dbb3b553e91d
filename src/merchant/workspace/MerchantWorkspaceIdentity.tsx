import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth/AuthProvider';
import { operatorLeftWithOrders } from '@/network/workspace/merchantWorkspace.queries';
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
import { useMerchantResponsive } from './merchantFrame';

const copy = copyByLanguage({
  current: { ar: 'مساحة المستأجر الحالية: ', en: 'Current tenant workspace: ' },
  news: { ar: 'لديك جديد من مستأجر آخر', en: 'Something new from another tenant' },
  ordersOf: { ar: 'لا تظهر هنا طلبات ', en: 'Not shown here: orders of ' },
});

type CurrentOperatorProps = {
  /** Until the operator is known, dots keep the place of the name, so that the screens below do not move. */
  operator: { id: string; name: string } | undefined;
  style?: StyleProp<ViewStyle>;
};

/** Names the operator in whose workspace the merchant works. A press opens the screen where it can be changed. */
export function CurrentOperator({ operator, style }: CurrentOperatorProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { current } = copy[language];
  const name = operator?.name ?? '…';
  return (
    <ActionPressable
      label={`${current}${name}`}
      onPress={() => openScreen('/(merchant)/tenant-relationships')}
      style={[styles.current, style]}
    >
      <Text numberOfLines={2} style={[styles.text, { color: theme.textSecondary }]}>
        {current}
        <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
      </Text>
    </ActionPressable>
  );
}

type MerchantWorkspaceIdentityProps = Pick<CurrentOperatorProps, 'operator'> & {
  /** Whether the strip is at the top of the window and has to leave room for the status bar. */
  phone: boolean;
};

/**
 * The strip above the screens, with the name of the operator. On a low tablet, the header holds that. Orders of another
 * operator are on none of the screens below, so a line names the one for whom the store was preparing some, or says that
 * there is something new.
 */
export function MerchantWorkspaceIdentity({ operator, phone }: MerchantWorkspaceIdentityProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { top } = useSafeAreaInsets();
  const { isLowTablet } = useMerchantResponsive();
  const { news, ordersOf } = copy[language];
  const { user } = useAuth();
  const left = operatorLeftWithOrders(user, operator?.id);
  const { hasOfAnother } = useMerchantNotifications(operator?.id, left?.at);
  const elsewhere = hasOfAnother ? news : left && `${ordersOf}${left.name}`;
  if (isLowTablet && !elsewhere) return null;

  return (
    <View style={[styles.strip, { backgroundColor: theme.surface, borderBottomColor: theme.border }]}>
      {!isLowTablet && (
        <CurrentOperator operator={operator} style={[styles.line, { paddingTop: phone ? top + 8 : 8 }]} />
      )}
      {elsewhere && (
        <ActionPressable
          label={elsewhere}
          onPress={() => openScreen(hasOfAnother ? '/(merchant)/notifications' : '/(merchant)/tenant-relationships')}
          style={[styles.line, styles.news, isLowTablet && styles.alone]}
        >
          <Ionicons
            name={hasOfAnother ? 'notifications-outline' : 'receipt-outline'}
            size={16}
            color={merchantAccent}
          />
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
  current: { justifyContent: 'center' },
  line: { paddingHorizontal: spacing.lg, paddingBottom: 8 },
  // Low, so that the first order below stays in view with its buttons.
  news: { minHeight: 28, flexDirection: 'row', gap: spacing.sm },
  alone: { paddingTop: 4, paddingBottom: 4 },
  text: { ...font.regular, fontSize: 12, lineHeight: 20 },
  name: font.bold,
});
