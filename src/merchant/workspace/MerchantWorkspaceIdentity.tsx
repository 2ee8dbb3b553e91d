import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';

const copy = copyByLanguage({
  current: { ar: 'مساحة المستأجر الحالية: ', en: 'Current tenant workspace: ' },
});

type MerchantWorkspaceIdentityProps = {
  /** Name of the operator. Until it is known, dots keep its place, so that the screens below do not move. */
  operator: string | undefined;
  /** Whether the strip is at the top of the window and has to leave room for the status bar. */
  phone: boolean;
};

/** Names the operator in whose workspace the merchant works. A press opens the screen where it can be changed. */
export function MerchantWorkspaceIdentity({ operator = '…', phone }: MerchantWorkspaceIdentityProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { top } = useSafeAreaInsets();
  const { current } = copy[language];

  return (
    <ActionPressable
      label={`${current}${operator}`}
      onPress={() => openScreen('/(merchant)/tenant-relationships')}
      style={[
        styles.strip,
        { paddingTop: phone ? top + 8 : 8, backgroundColor: theme.surface, borderBottomColor: theme.border },
      ]}
    >
      <Text numberOfLines={2} style={[styles.text, { color: theme.textSecondary }]}>
        {current}
        <Text style={[styles.name, { color: theme.text }]}>{operator}</Text>
      </Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  strip: { justifyContent: 'center', paddingHorizontal: spacing.lg, paddingBottom: 8, borderBottomWidth: 1 },
  text: { ...font.regular, fontSize: 12, lineHeight: 20 },
  name: font.bold,
});
