/*
 * Lists the operator's stores as cards, and offers a button for a new store to users who may
 * create one. The list page receives the whole read along with its rows, and the texts for
 * loading, failure and an empty list. Pressing a card opens the store by its id.
 */
import { useAuth } from '@/core/auth/AuthProvider';
import { Button } from '@/ui/controls/Button';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import type { BadgeProps } from '@/ui/widgets/Badge';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { RecordCard } from '../kit/RecordCard';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { merchantsCopy } from './merchants.copy';
import { mayCreateMerchants, type TenantMerchant } from './partners';
import { useTenantMerchants } from './partners.queries';

/** The operator's stores. */
export function TenantMerchantsScreen() {
  const { language } = useI18n();
  const { user } = useAuth();
  const { menu, common } = tenantMobileCopy(language);
  const merchants = useTenantMerchants();
  // The rows are undefined until the first answer has arrived. Where the user may not create
  // stores, the head is false and no button is drawn.
  return (
    <ListPage
      title={menu.merchants}
      read={merchants}
      failure={{ title: queryErrorCopy(language) }}
      loading={<EmptyState icon="storefront-outline" title={common.loading} />}
      empty={<EmptyState icon="storefront-outline" title={common.empty} />}
      rows={merchants.data?.merchants}
      keyOf={({ id }) => id}
      renderRow={(merchant) => <MerchantCard merchant={merchant} />}
      head={
        mayCreateMerchants(user) && (
          <Button
            icon="add"
            label={merchantsCopy[language].create}
            onPress={() => openScreen('/(tenant)/merchants/create')}
          />
        )
      }
    />
  );
}

function MerchantCard({ merchant }: { merchant: TenantMerchant }) {
  const { language } = useI18n();
  const copy = merchantsCopy[language];
  const { id, name, status, isOpen, contactEmail, phone, city, revenueShareSummary } = merchant;
  // Status comes first, then opening. Either badge is left out if the record lacks its value, so a
  // card can have none.
  const badges: BadgeProps[] = [];
  if (status) badges.push({ label: localizeTenantStatusLabel(status, language), variant: 'info' });
  // Compared with undefined, since false is an answer too and has to give the "closed" badge.
  if (isOpen !== undefined) {
    badges.push(isOpen ? { label: copy.open, variant: 'success' } : { label: copy.closed, variant: 'warning' });
  }
  // The contact line takes the first value present of email, phone and city: a store with no email
  // and no phone shows its city, and one with none of the three shows a dash.
  return (
    <RecordCard
      title={name || copy.nameless}
      contact={localeValue(contactEmail ?? phone ?? city ?? '-', language)}
      badges={badges}
      lines={revenueShareSummary ? [localeValue(revenueShareSummary, language)] : []}
      onPress={() => openScreen({ pathname: '/(tenant)/merchants/[id]', params: { id } })}
    />
  );
}
