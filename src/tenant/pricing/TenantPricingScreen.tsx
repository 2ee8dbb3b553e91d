/*
 * Shows the form for markup, fee and tax above the delivery policies. The settings are read here
 * and handed to the form once they have arrived, while the policies take no data from this screen.
 * Refreshing the page reads both again.
 */
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from '../kit/tenantPresentation';
import { DeliveryPricingPolicy } from './DeliveryPricingPolicy';
import { useRefreshDeliveryPolicies } from './deliveryPolicy.queries';
import { PricingSettingsForm } from './PricingSettingsForm';
import { pricingCopy } from './pricingSettings.copy';
import { useTenantPricingSettings } from './pricingSettings.queries';

/** The operator's markup, delivery fee and tax, and its delivery policies. */
export function TenantPricingScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = pricingCopy[language];
  const settings = useTenantPricingSettings();
  // The policies' reads are not at hand here, so they are refreshed through the shared cache, by
  // the key that they have in common.
  const refreshPolicies = useRefreshDeliveryPolicies();

  return (
    <Page title={copy.title} onRefresh={() => Promise.all([settings.refetch(), refreshPolicies()])}>
      <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{copy.note}</Text>
      <ReadView read={settings} failure={{ title: copy.unreadable, Notice: FailureNotice }}>
        {(stored) => <PricingSettingsForm stored={stored} onReload={settings.refetch} />}
      </ReadView>
      <DeliveryPricingPolicy />
    </Page>
  );
}
