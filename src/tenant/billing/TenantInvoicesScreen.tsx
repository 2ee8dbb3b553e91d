import { useLocalSearchParams } from 'expo-router';
import { openScreen } from '@/ui/openScreen';
import { LegacyTenantInvoicesScreen } from './LegacyTenantInvoicesScreen';
import { TenantBillingMobileScreen } from './TenantBillingMobileScreen';

/** The billing overview, or the list of all invoices with the route parameter `view=all`. */
export function TenantInvoicesScreen() {
  const { view } = useLocalSearchParams<{ view?: string }>();
  if (view === 'all') return <LegacyTenantInvoicesScreen />;
  const openLedger = () => openScreen({ pathname: '/(tenant)/invoices', params: { view: 'all' } });
  return <TenantBillingMobileScreen onViewAll={openLedger} />;
}
