/*
 * Shows a store's application to the tenant and collects the delivery fee and product markup under
 * which it is approved. ReviewPage receives the reference to the application and calls the two
 * render functions with what they need. The terms form holds the rate type, the typed fee and the
 * markup as separate state. Approval needs a readable fee, a valid markup and documents that do
 * not block it, and `onApprove` then receives both terms in one object.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import type { TenantApplicationDetail } from '@/accounts/applications/tenantApplicationDetail';
import { MerchantMarkupChoice } from '@/network/markup/MerchantMarkupChoice';
import { type MarkupSelection, trimMarkupSelection, validMerchantMarkupSelection } from '@/network/markup/markup';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeList, localeValue } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { Fact, Facts } from '../kit/Fact';
import { PhoneFact } from '../kit/PhoneFact';
import { tenantPresentation } from '../kit/tenantPresentation';
import { isAbove100, readDeliveryFee } from '../partners/merchantForm';
import { pricingCopy } from '../pricing/pricingSettings.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { ReviewPage, type TermsProps } from './ReviewPage';
import { driverTermsCopy, requestCopy, stageBadge, storeTermsCopy } from './review.copy';

export function TenantMerchantRequestDetailScreen() {
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  return (
    <ReviewPage
      reviewed={{ type: 'MERCHANT_APPLICATION', id }}
      about={(application) => <Store application={application} />}
      terms={(props) => <StoreTerms {...props} />}
    />
  );
}

/**
 * Most facts have a substitute: the contact falls back to the applicant's name and the address to
 * the city. Without a full address the city therefore appears in two rows.
 */
function Store({ application }: { application: TenantApplicationDetail }) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  const copy = requestCopy[language];
  const { businessName, applicantName, ownerEmail, applicantEmail, fullAddress, cityName } = application;
  // Dropping empty parts before joining avoids a stray space when only one name is known. With
  // neither name the result is '', which lets the contact row fall back to `applicantName`.
  const owner = [application.ownerFirstName, application.ownerLastName].filter(Boolean).join(' ');
  // Takes empty text as missing, which the joined strings rely on, since they are never null.
  const shown = (value: string | null | undefined) => localeValue(value || notAvailable, language);
  return (
    <Card
      title={businessName || applicantName || notAvailable}
      subtitle={shown(ownerEmail || applicantEmail)}
      action={<Badge size="md" {...stageBadge(application, language)} />}
    >
      <Facts>
        <Fact label={copy.contactName} value={shown(owner || applicantName)} />
        <PhoneFact label={copy.phone} phone={application.phone} missing={notAvailable} />
        <Fact wide label={copy.address} value={shown(fullAddress || cityName)} />
        <Fact label={copy.city} value={shown(cityName)} />
        <Fact label={copy.postalCodes} value={shown(localeList(application.zipCodes, language))} />
        <Fact label={copy.vat} value={shown(application.vatNumber)} />
        <Fact label={copy.files} value={formatCount(application.applicationDocuments.documents.length, language)} />
      </Facts>
    </Card>
  );
}

/**
 * NONE means free delivery and is still sent as a rate, with the value 0, so the approval always
 * states a delivery rate.
 */
type RateType = 'NONE' | 'PERCENT' | 'FIXED';

/** Delivery fee and product markup of a store, with the button that approves the application. */
function StoreTerms({ application, busy, isBlocked, onApprove }: TermsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = storeTermsCopy[language];
  // Type and typed value start as a pair, 10 percent. Changing one initial value without the other
  // would offer the number in the wrong unit.
  const [type, setType] = useState<RateType>('PERCENT');
  /** Undefined after the type was changed, until a new value is typed: a percentage must not be sent as an amount. */
  const [typed, setTyped] = useState<string | undefined>('10');
  // Has no preset, unlike the delivery fee: the button waits until `validMerchantMarkupSelection`
  // accepts what the tenant has chosen.
  const [markup, setMarkup] = useState<MarkupSelection>();
  const { tenantCurrency: currency } = application;
  // NONE skips the typed text, which is undefined after the change of type, and gives 0. For the
  // other types an undefined result means that there is no usable fee, and it disables the button.
  const value = type === 'NONE' ? 0 : readDeliveryFee({ deliveryRateType: type, deliveryRateValue: typed });
  // An amount may exceed 100, so 150 is a fault under PERCENT and none under FIXED.
  const fault = type === 'PERCENT' && isAbove100(typed) ? driverTermsCopy[language].invalidPayout : undefined;

  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];

  // Undefined and '' differ here: undefined makes the field ask for a new value, while '' is what
  // remains when the user clears it. A detour counts as a change, so going from PERCENT to NONE
  // and back also drops the '10'.
  function changeType(chosen: RateType) {
    if (chosen !== type) setTyped(undefined);
    setType(chosen);
  }

  // `typed ?? ''` keeps the field controlled while there is no value. The press handler compares
  // `value` with undefined because free delivery has the value 0, which a truthiness test would
  // block. The markup is trimmed only on sending, so the form keeps what was entered.
  return (
    <Card title={copy.delivery} subtitle={copy.deliveryHint}>
      <ChoiceChips
        label={copy.delivery}
        choices={(['NONE', 'PERCENT', 'FIXED'] as const).map((key) => ({ key, label: copy[key] }))}
        chosen={type}
        onChoose={changeType}
      />
      {type !== 'NONE' && (
        <TextField
          label={copy.delivery}
          number="amount"
          trailing={type === 'PERCENT' ? '%' : currencyLabel(currency, language)}
          value={typed ?? ''}
          onChangeText={setTyped}
          error={typed === undefined ? tenantMobileCopy(language).common.typeNewValue : fault}
        />
      )}
      <Text style={quiet}>{pricingCopy[language].feeOfStore}</Text>
      <MerchantMarkupChoice value={markup} onChange={setMarkup} disabled={busy} currency={currency} />
      {isBlocked && <Text style={quiet}>{requestCopy[language].documentsFirst}</Text>}
      <Button
        label={requestCopy[language].approve}
        disabled={busy || isBlocked || value === undefined || !validMerchantMarkupSelection(markup)}
        onPress={() =>
          markup &&
          value !== undefined &&
          onApprove({ markupSelection: trimMarkupSelection(markup), deliveryRate: { type, value, currency } })
        }
      />
    </Card>
  );
}
