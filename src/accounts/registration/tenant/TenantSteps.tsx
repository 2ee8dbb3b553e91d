/*
 * Draws the company, address, zones and review steps of a tenant's sign-up. The steps keep no form
 * state: they show the form they are given and report edits through `change`. Country, region,
 * city and zones form a chain in which a new choice clears what depends on it, in the same call.
 * The zones come from the parent, whereas the other lists are read here.
 */
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { RegistrationReview } from '@/ui/kits/registration/RegistrationReview';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { RegistrationSelector } from '@/ui/kits/registration/RegistrationSelector';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeList } from '@/ui/locale/locale';
import { AuthLegalLinks } from '../../auth/AuthLegalLinks';
import { placeDirectory, useRegistrationPlaceName } from '../../geography/placeDirectory';
import { CountryPicker } from '../form/CountryPicker';
import { ListFailure } from '../form/ListFailure';
import { fullName, shortFault } from '../form/person';
import { useCities, useCountries, useRegions, type useZones } from '../lists.queries';
import type { TenantRegistrationForm } from './tenantForm';

/**
 * `change` takes just the fields that differ, so fields that must change together belong in one
 * call.
 */
type StepProps = { form: TenantRegistrationForm; change: (changes: Partial<TenantRegistrationForm>) => void };
/**
 * This is the whole result of the query, not just its data, because the steps also need to know
 * whether it is loading or has failed.
 */
type Zones = ReturnType<typeof useZones>;

/**
 * Only the company name can show a fault. The VAT number and the website may stay empty and do not
 * hold up the step.
 */
export function CompanyStep({ form, change }: StepProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationSection>
      <RegistrationField
        label={text.companyName}
        value={form.companyName}
        onChangeText={(companyName) => change({ companyName })}
        faultWhenLeft={shortFault(form.companyName, language)}
      />
      <RegistrationField
        optional
        label={text.vat}
        value={form.vatNumber}
        onChangeText={(vatNumber) => change({ vatNumber })}
      />
      <RegistrationField
        optional
        label={text.website}
        value={form.website}
        onChangeText={(website) => change({ website })}
        keyboardType="url"
        autoCapitalize="none"
      />
    </RegistrationSection>
  );
}

export function AddressStep({ form, change }: StepProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const regions = useRegions(form.countryId);
  // The region may be empty here, as it is optional and some countries have none to offer.
  const cities = useCities(form.countryId, form.regionId);
  // Each choice clears what lies below it: a region clears the city and the zones, a city clears
  // the zones alone. Without this, zones of the former city would stay in the application. The
  // country clears all three only when the picker reports `isOther`; otherwise the spread of false
  // adds nothing and the rest of the address stays. The region picker appears once there are
  // regions to choose from.
  return (
    <RegistrationSection>
      <CountryPicker
        value={form.countryId}
        onChange={(countryId, isOther) =>
          change({ countryId, ...(isOther && { regionId: '', cityId: '', zoneIds: [] }) })
        }
      />
      {regions.data && regions.data.length > 0 && (
        <RegistrationPicker
          referenceType="region"
          directory={placeDirectory}
          label={text.region}
          options={regions.data}
          value={form.regionId}
          onChange={(regionId) => change({ regionId, cityId: '', zoneIds: [] })}
        />
      )}
      <RegistrationPicker
        referenceType="city"
        directory={placeDirectory}
        label={text.city}
        options={cities.data ?? []}
        value={form.cityId}
        onChange={(cityId) => change({ cityId, zoneIds: [] })}
      />
      <RegistrationField
        label={text.street}
        value={form.street}
        onChangeText={(street) => change({ street })}
        faultWhenLeft={shortFault(form.street, language)}
      />
    </RegistrationSection>
  );
}

export function ZonesStep({ form, change, zones }: StepProps & { zones: Zones }) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  // True only for a list that was read and is empty. While loading or after a failure the data is
  // undefined, so the selector stays, without options, and ListFailure gets the query to report
  // on.
  const hasNone = zones.data?.length === 0;
  return (
    <RegistrationSection hint={zones.isPending ? text.loading : hasNone ? text.noZones : undefined}>
      {!hasNone && (
        <RegistrationSelector
          multiple
          label={text.requestedZones}
          options={zones.data ?? []}
          value={form.zoneIds}
          onChange={(zoneIds) => change({ zoneIds })}
        />
      )}
      <ListFailure list={zones} />
    </RegistrationSection>
  );
}

/**
 * Sums up the form before it is sent, turning ids into names. A field appears here only if it has
 * a row of its own, so a new field of the form needs one too.
 */
export function ReviewStep({ form, zones }: { form: TenantRegistrationForm; zones: Zones }) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const countries = useCountries();
  // The same country and region as in the address step, so both look at the same list.
  const cities = useCities(form.countryId, form.regionId);
  // Undefined while the cities are loading or if the city is not among them. The id is handed on
  // together with it, so that a name can still be looked up elsewhere.
  const cityInList = cities.data?.find(({ id }) => id === form.cityId)?.label;
  const city = useRegistrationPlaceName(form.cityId, cityInList);
  // Filtering the list, not the choice, gives the order of the list: with z1 and z2 on offer, a
  // choice of z2 and then z1 is shown as z1, z2. Without a list the row stays empty.
  const chosen = zones.data?.filter(({ id }) => form.zoneIds.includes(id)) ?? [];
  return (
    <RegistrationSection hint={text.reviewHint}>
      <RegistrationReview
        rows={[
          { label: text.fullName, value: fullName(form) },
          { label: text.email, value: form.email },
          { label: text.companyName, value: form.companyName },
          { label: text.country, value: countries.data?.find(({ id }) => id === form.countryId)?.label ?? '' },
          { label: text.city, value: city },
          { label: text.street, value: form.street },
          {
            label: text.requestedZones,
            value: localeList(
              chosen.map(({ label }) => label),
              language,
            ),
          },
        ]}
      />
      <AuthLegalLinks registration />
    </RegistrationSection>
  );
}
