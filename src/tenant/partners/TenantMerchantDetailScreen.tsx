/*
 * Shows one store, picked by the id in the route, with its terms and its contact person. The
 * loaded detail joins several parts that may each be absent, so the cards take a value from one
 * part and fall back to another, then to a "not available" text. Which part comes first differs
 * between the cards. The same id also leads on to the edit screen and to the drivers of this
 * store.
 */
import { useLocalSearchParams } from 'expo-router';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeList, localeValue } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { Badge } from '@/ui/widgets/Badge';
import { Fact, Facts } from '../kit/Fact';
import { PhoneFact } from '../kit/PhoneFact';
import { TenantReadView } from '../kit/TenantReadView';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { rateLabel } from '../orders/orderTerms.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import type { TenantMerchantDetail } from './merchantDetail';
import { detailCopy } from './merchants.copy';
import { useTenantMerchantDetails } from './partners.queries';

/** One store, with the operator's terms for it. */
export function TenantMerchantDetailScreen() {
  const { language } = useI18n();
  const copy = detailCopy[language];
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const merchant = useTenantMerchantDetails(id);
  const edit = (
    <Button
      icon="create-outline"
      label={copy.edit}
      onPress={() => openScreen({ pathname: '/(tenant)/merchants/[id]/edit', params: { id } })}
    />
  );
  // The edit button appears only once there is data, so a store that could not be loaded offers no
  // editing.
  return (
    <Page title={copy.title} home="/(tenant)/merchants" onRefresh={merchant.refetch} footer={merchant.data && edit}>
      <TenantReadView read={merchant} icon="storefront-outline">
        {(detail) => (
          <>
            <StoreCard detail={detail} fallback={id} />
            <ContactCard detail={detail} />
            <Card title={copy.drivers} subtitle={copy.driversHint}>
              <Button
                kind="secondary"
                label={copy.openDrivers}
                onPress={() => openScreen({ pathname: '/(tenant)/store-drivers', params: { merchantId: id } })}
              />
            </Card>
          </>
        )}
      </TenantReadView>
    </Page>
  );
}

type CardProps = { detail: TenantMerchantDetail };

/**
 * The fallback is the id from the route, used as title when neither source has a name.
 */
function StoreCard({ detail, fallback }: CardProps & { fallback: string }) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  const copy = detailCopy[language];
  const { merchant, editor, assignment, delivery } = detail;
  const status = merchant?.status ?? editor?.status;
  // Both emails come before either phone number: if `merchant` has only a phone and `editor` has
  // an email, the email is shown.
  const contact = merchant?.email ?? editor?.email ?? merchant?.phone ?? editor?.phone;
  // The `||` also replaces an empty string, so a blank field reads as not available.
  const shown = (value: string | undefined) => localeValue(value || notAvailable, language);
  // A store without an assignment gets empty lists, so the rows below need no checks of their own.
  // A zone without a name is listed by its id.
  const { zones = [], postalCodes = [] } = assignment ?? {};
  return (
    <Card
      title={merchant?.name ?? editor?.name ?? fallback}
      subtitle={shown(contact)}
      action={status && <Badge size="md" variant="info" label={localizeTenantStatusLabel(status, language)} />}
    >
      <Facts>
        <Fact wide label={copy.address} value={shown(merchant?.address ?? editor?.address)} />
        <Fact label={copy.city} value={shown(assignment?.city)} />
        <Fact label={copy.postalCodes} value={shown(localeList(postalCodes, language))} />
        <Fact
          wide
          label={copy.zones}
          value={shown(
            localeList(
              zones.map(({ id, name }) => name ?? id),
              language,
            ),
          )}
        />
        <Fact
          label={copy.deliveryRate}
          value={delivery?.current ? rateLabel(delivery.current, language) : notAvailable}
        />
        <Fact label={copy.revenueShare} value={shareLabel(detail, language)} />
        <Fact wide label={copy.website} value={shown(merchant?.website ?? editor?.website)} />
      </Facts>
    </Card>
  );
}

/**
 * Tells three cases apart. An undefined `editor` means the share is unknown, so it reads as not
 * available. An `editor` without an override, or one that is null, means the default applies.
 * Otherwise the percentage is shown.
 */
function shareLabel({ editor }: TenantMerchantDetail, language: Language): string {
  if (editor === undefined) return tenantMobileCopy(language).common.notAvailable;
  const percent = editor?.merchantRevenueShareOverride?.value;
  // Compared with undefined rather than tested for truth, so an override of 0 shows as "0%" and
  // not as the default.
  return percent === undefined ? detailCopy[language].overrideDefault : localeValue(`${percent}%`, language);
}

function ContactCard({ detail: { editor, contact } }: CardProps) {
  const { language } = useI18n();
  const { common } = tenantMobileCopy(language);
  // Here `editor` is asked before `contact`, the reverse of the store card, where `merchant` goes
  // first. Each field falls back by itself, so the name may come from one part and the phone from
  // the other.
  const shown = (value: string | undefined) => localeValue(value ?? common.notAvailable, language);
  const copy = detailCopy[language];
  return (
    <Card title={copy.contact}>
      <Facts>
        <Fact label={common.name} value={shown(editor?.contactName ?? contact?.fullName)} />
        <PhoneFact label={copy.phone} phone={editor?.contactPhone ?? contact?.phone} missing={common.notAvailable} />
        <Fact wide label={common.email} value={shown(editor?.contactEmail ?? contact?.email)} />
      </Facts>
    </Card>
  );
}
