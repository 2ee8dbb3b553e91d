import Ionicons from '@expo/vector-icons/Ionicons';
import { usePathname } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useMerchantWorkspace } from './merchantFrame';
import { activeMerchantRoute, merchantTabs } from './merchantTabs';

const copy = copyByLanguage({
  open: { ar: 'فتح القائمة', en: 'Open menu' },
  hide: { ar: 'إخفاء القائمة', en: 'Hide menu' },
});

/** Stands above the screens on a tablet. */
export function MerchantWorkspaceHeader() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { top } = useSafeAreaInsets();
  const { expanded, toggle } = useMerchantWorkspace();
  const tabs = merchantTabs(language);
  const active = activeMerchantRoute(usePathname(), tabs);

  return (
    <View
      style={[styles.header, { paddingTop: top + 14, backgroundColor: theme.surface, borderBottomColor: theme.border }]}
    >
      <ActionPressable
        label={copy[language][expanded ? 'hide' : 'open']}
        aria-expanded={expanded}
        onPress={toggle}
        style={[styles.menu, { backgroundColor: theme.surfaceSecondary }]}
      >
        <Ionicons name={expanded ? 'close' : 'menu'} size={24} color={theme.text} />
      </ActionPressable>
      <Text role="heading" numberOfLines={1} style={[styles.title, localeText(language), { color: theme.text }]}>
        {tabs.find(({ route }) => route === active)?.title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    paddingHorizontal: spacing.xl,
    paddingBottom: 14,
    borderBottomWidth: 1,
  },
  title: { ...font.bold, flex: 1, fontSize: 21, lineHeight: 33 },
  menu: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 15 },
});
