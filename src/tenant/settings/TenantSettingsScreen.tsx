/*
 * Shows the name, support address and default language of the operator's organisation above a list
 * of links. Only the card waits for the profile: the links stand outside TenantReadView, so they
 * work while it loads and after a failed read. Nothing is edited here; the linked screens do that.
 */
import { StyleSheet } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { MenuCard, type MenuEntry } from '@/ui/widgets/MenuCard';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantPresentation } from '../kit/tenantPresentation';
import { tenantMobileCopy } from '../tenantMobile.copy';
import type { TenantProfile } from './organisation';
import { useTenantProfile } from './organisation.queries';

const copy = copyByLanguage({
  relationships: { ar: 'طلبات ربط المتاجر', en: 'Store relationship requests' },
});

/**
 * Names of languages, each in the reader's own language: languages.en.fr is 'French'. The table
 * includes French, because an organisation may have it as its default even though the settings
 * form offers a choice of Arabic and English only.
 */
const languages = copyByLanguage({
  ar: { ar: 'العربية', en: 'Arabic' },
  en: { ar: 'الإنجليزية', en: 'English' },
  fr: { ar: 'الفرنسية', en: 'French' },
});

/** The operator's organisation, with links to its settings. */
export function TenantSettingsScreen() {
  const { language } = useI18n();
  const profile = useTenantProfile();
  const { menu, common } = tenantMobileCopy(language);
  // Built during rendering, because the labels depend on the current language.
  const entries: MenuEntry[] = [
    {
      icon: 'git-network-outline',
      label: copy[language].relationships,
      route: '/(tenant)/merchant-relationships',
    },
    { icon: 'business-outline', label: common.systemProfile, route: '/(tenant)/system' },
    { icon: 'shuffle-outline', label: menu.workflow, route: '/(tenant)/workflow' },
    { icon: 'person-add-outline', label: menu.users, route: '/(tenant)/users' },
    { icon: 'notifications-outline', label: menu.notifications, route: '/(tenant)/notifications' },
    { icon: 'document-text-outline', label: menu.invoices, route: '/(tenant)/invoices' },
  ];

  return (
    <Page title={menu.settings} onRefresh={profile.refetch}>
      <TenantReadView read={profile} icon="settings-outline">
        {(organisation) => <OrganisationCard organisation={organisation} />}
      </TenantReadView>
      <MenuCard entries={entries} rowStyle={tenantPresentation.menuItem} />
    </Page>
  );
}

/**
 * The profile may be null. The card is then still drawn, with the general title and the text for
 * missing values.
 */
function OrganisationCard({ organisation }: { organisation: TenantProfile | null }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { systemProfile, notAvailable } = tenantMobileCopy(language).common;
  // The empty object lets a missing organisation be taken apart like one without any fields. The
  // default for the language ensures that knownText gets a string.
  const { tenantDisplayName, name, supportEmail, defaultLanguage = '' } = organisation ?? {};
  // The display name goes before the plain name. A support address that is missing or empty gives
  // the text for missing values, and so does a language code that the table above does not have.
  return (
    <Card style={styles.card}>
      <Text style={[styles.name, { color: theme.text }]}>{tenantDisplayName ?? name ?? systemProfile}</Text>
      <Text style={[styles.line, { color: theme.textSecondary }]}>
        {supportEmail ? localeValue(supportEmail, language) : notAvailable}
      </Text>
      <Text style={[styles.line, { color: theme.textSecondary }]}>
        {knownText(languages[language], defaultLanguage) ?? notAvailable}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4 },
  name: { ...font.bold, fontSize: 18, lineHeight: 30 },
  line: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
