/*
 * Shows a driver's application to the tenant and collects the terms under which it is approved.
 * The screen gives ReviewPage a reference to the application and two render functions, one for the
 * applicant's facts and one for the terms. ReviewPage passes the application back as an argument,
 * so neither part loads anything itself. The terms form keeps its choices in local state, derives
 * the payout value from them on each render and hands the finished terms to `onApprove`.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { TenantApplicationDetail } from '@/accounts/applications/tenantApplicationDetail';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { readDecimal } from '@/ui/input/digits';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { Fact, Facts } from '../kit/Fact';
import { PhoneFact } from '../kit/PhoneFact';
import { tenantPresentation } from '../kit/tenantPresentation';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { ReviewPage, type TermsProps } from './ReviewPage';
import { driverTermsCopy, employmentLabel, requestCopy, stageBadge } from './review.copy';

export function TenantDriverRequestDetailScreen() {
  // The type argument is only a compile-time promise, so the default keeps `id` a string when the
  // route carries none.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  return (
    <ReviewPage
      reviewed={{ type: 'DRIVER_APPLICATION', id }}
      about={(application) => <Driver application={application} />}
      terms={(props) => <DriverTerms {...props} />}
    />
  );
}

/**
 * Without a name the email moves up into the title, and then title and subtitle both show it. The
 * badge and the number of documents come from the same application object, so the card agrees with
 * itself.
 */
function Driver({ application }: { application: TenantApplicationDetail }) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  const copy = requestCopy[language];
  const { applicantName, email, phone, vehicle_type: vehicle, zoneName, cityName, street } = application;
  // `||` instead of `??` makes an empty string count as missing too, so no fact is left blank.
  const shown = (value: string | null | undefined) => localeValue(value || notAvailable, language);
  return (
    <Card
      title={applicantName || email || notAvailable}
      subtitle={shown(email || phone)}
      action={<Badge size="md" {...stageBadge(application, language)} />}
    >
      <Facts>
        <PhoneFact label={copy.phone} phone={phone} missing={notAvailable} />
        <Fact
          label={copy.requestedEmployment}
          value={employmentLabel(application.requestedEmploymentType, language) ?? notAvailable}
        />
        <Fact label={copy.zone} value={shown(zoneName || cityName)} />
        <Fact label={copy.address} value={shown(street)} />
        <Fact label={copy.vehicle} value={vehicleLabel(vehicle, language, notAvailable)} />
        <Fact label={copy.plate} value={shown(application.vehicle_plate_number)} />
        <Fact label={copy.license} value={shown(application.driving_license_number)} />
        <Fact label={copy.files} value={formatCount(application.applicationDocuments.documents.length, language)} />
      </Facts>
    </Card>
  );
}

/**
 * Codes that an approval may carry. The requested type of the application is looser text, which is
 * why it is only displayed, through `employmentLabel`, and not copied into this state.
 */
type Employment = 'EMPLOYED' | 'CONTRACTOR';
type PayoutType = 'PERCENT' | 'FIXED';

/** Employment type and payout rule of a driver, with the button that approves the application. */
function DriverTerms({ application, busy, isBlocked, onApprove }: TermsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = driverTermsCopy[language];
  // Starts undefined although the applicant has asked for a type: approval stays disabled until
  // the tenant has chosen one.
  const [employmentType, setEmploymentType] = useState<Employment>();
  const [type, setType] = useState<PayoutType>('PERCENT');
  // Belongs to the initial 'PERCENT': 60 is a share here, not an amount. The raw text is kept in
  // state, so a half-typed number is not rewritten while the user types.
  const [typed, setTyped] = useState('60');
  const { tenantCurrency: currency } = application;

  /** A percentage must not be sent as an amount, so a new value has to be typed. */
  function changeType(chosen: PayoutType) {
    // With '60' under PERCENT, choosing FIXED empties the field and shows its error, while tapping
    // PERCENT again keeps '60'.
    if (chosen !== type) setTyped('');
    setType(chosen);
  }

  const read = readDecimal(typed, 2);
  // The limit holds for percentages only: 120 is refused as PERCENT but allowed as FIXED, and
  // exactly 100 passes. For unreadable text `Number(undefined)` is NaN, which is not above 100, so
  // the next line has to test `read` itself.
  const isTooMuch = type === 'PERCENT' && Number(read) > 100;
  // Undefined is the one sign of an unusable payout. Test against undefined and not for
  // truthiness, or a payout of 0 would count as missing.
  const value = read === undefined || isTooMuch ? undefined : Number(read);
  // Reasons that block the approval apart from the payout, whose error appears at its own field.
  // Each line is also the React key of its text, so two reasons must not share the same wording.
  const missing = [
    ...(employmentType ? [] : [copy.chooseEmployment]),
    ...(isBlocked ? [requestCopy[language].documentsFirst] : []),
  ];

  // The press handler tests `employmentType` and `value` again because TypeScript cannot conclude
  // from `disabled` that both are set. The currency goes along with a percentage as well as with a
  // fixed amount.
  return (
    <Card title={copy.payoutRule} subtitle={copy.employmentHint}>
      <Text style={[styles.label, { color: theme.text }]}>{copy.employment}</Text>
      <ChoiceChips
        label={copy.employment}
        choices={(['EMPLOYED', 'CONTRACTOR'] as const).map((key) => ({
          key,
          label: employmentLabel(key, language) ?? key,
        }))}
        chosen={employmentType}
        disabled={busy}
        onChoose={setEmploymentType}
      />
      <ChoiceChips
        label={copy.payoutRule}
        choices={(['PERCENT', 'FIXED'] as const).map((key) => ({ key, label: copy[key] }))}
        chosen={type}
        onChoose={changeType}
      />
      <TextField
        label={copy.payoutRule}
        number="amount"
        trailing={type === 'PERCENT' ? '%' : currencyLabel(currency, language)}
        value={typed}
        onChangeText={setTyped}
        error={typed.trim() === '' || isTooMuch ? copy.invalidPayout : undefined}
      />
      {missing.length > 0 && (
        <Card small title={copy.missingTitle}>
          {missing.map((line) => (
            <Text key={line} style={[tenantPresentation.body, { color: theme.textSecondary }]}>
              {line}
            </Text>
          ))}
        </Card>
      )}
      <Button
        label={requestCopy[language].approve}
        disabled={busy || missing.length > 0 || value === undefined}
        onPress={() =>
          employmentType && value !== undefined && onApprove({ employmentType, payoutRule: { type, value, currency } })
        }
      />
    </Card>
  );
}

const styles = StyleSheet.create({ label: { ...font.semibold, fontSize: 13, lineHeight: 21 } });
