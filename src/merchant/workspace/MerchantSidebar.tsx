import Ionicons from '@expo/vector-icons/Ionicons';
import { type Href, usePathname } from 'expo-router';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { activeMerchantRoute, merchantTabs } from './merchantTabs';

/** Leads to the merchant's screens where there is no tab bar. */
export function MerchantSidebar({ width }: { width: number }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { top, bottom } = useSafeAreaInsets();
  const tabs = merchantTabs(language);
  const active = activeMerchantRoute(usePathname(), tabs);

  return (
    <ScrollView
      role="navigation"
      style={[styles.rail, { width, backgroundColor: theme.surface, borderColor: theme.border }]}
      contentContainerStyle={[styles.items, { paddingTop: top + 14, paddingBottom: Math.max(bottom, 14) }]}
    >
      {tabs.map(({ route, title, icon }) => {
        const isActive = route === active;
        const ink = isActive ? theme.tint : theme.textSecondary;
        return (
          <ActionPressable
            key={route}
            label={title}
            aria-selected={isActive}
            onPress={() => openScreen((route === 'index' ? '/(merchant)' : `/(merchant)/${route}`) as Href)}
            style={[styles.item, isActive && { backgroundColor: theme.surfaceSecondary }]}
          >
            <Ionicons name={icon} size={20} color={ink} />
            <Text style={[styles.label, localeText(language), { color: ink }]}>{title}</Text>
          </ActionPressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  rail: { flexGrow: 0, borderEndWidth: 1 },
  items: { gap: spacing.xs, paddingHorizontal: spacing.md },
  item: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.md,
  },
  label: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
});
