/*
 * Shows three steps of a store's sign-up: its business, its area and the review before sending.
 * The steps hold no answers of their own; each reads the shared form and reports an edit as a
 * partial change, which the screen merges into it. Some answers hang on others, so a change higher
 * up empties what was chosen beneath it in the same call. The review only reads, and turns the
 * stored ids back into names with the same lists the pickers use.
 */
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { RegistrationReview } from '@/ui/kits/registration/RegistrationReview';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { RegistrationSelector } from '@/ui/kits/registration/RegistrationSelector';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { AuthLegalLinks } from '../../auth/AuthLegalLinks';
import { placeDirectory, useRegistrationPlaceName } from '../../geography/placeDirectory';
import { PaymentAcceptance } from '../../stores/PaymentAcceptance';
import { CountryPicker } from '../form/CountryPicker';
import { ListFailure } from '../form/ListFailure';
import { fullName, phoneFault, shortFault } from '../form/person';
import type { MerchantCategoryOption } from '../lists';
import { useCities, useCountries, type useServingTenants, type useStoreCategories } from '../lists.queries';
import { type MerchantRegistrationForm, tenantsChosen } from './merchantForm';
import { OwnDriverFields } from './OwnDriverFields';
import { driversOf } from './ownDelivery';
import { RegistrationTenants } from './RegistrationTenants';

/**
 * `change` takes only the fields that differ. Fields that must alter together belong in one call,
 * so that no render, and no copy kept on the phone, sees a new city beside the old operators.
 */
type StepProps = { form: MerchantRegistrationForm; change: (changes: Partial<MerchantRegistrationForm>) => void };

type BusinessStepProps = StepProps & {
  /**
   * The whole read and not just its entries, since the step also tells of loading and of failure.
   */
  categories: ReturnType<typeof useStoreCategories>;
  /**
   * The entry that `form.categoryId` stands for, looked up by the screen. While it is undefined,
   * or has no subcategories, the second selector is left out.
   */
  category: MerchantCategoryOption | undefined;
};

/**
 * Choosing a category empties `subcategoryId`, even when the same one is chosen again: a
 * subcategory belongs to one category, and an id left over from another would satisfy
 * `isBusinessComplete` without being on offer.
 */
export function BusinessStep({ form, change, categories, category }: BusinessStepProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationSection hint={categories.isPending ? text.loading : undefined}>
      <ListFailure list={categories} />
      {categories.data && (
        <RegistrationSelector
          label={text.storeCategory}
          options={categories.data}
          value={form.categoryId}
          onChange={(categoryId) => change({ categoryId, subcategoryId: '' })}
        />
      )}
      {category && category.subcategories.length > 0 && (
        <RegistrationSelector
          label={text.cuisine}
          options={category.subcategories}
          value={form.subcategoryId}
          onChange={(subcategoryId) => change({ subcategoryId })}
        />
      )}
      <RegistrationField
        label={text.legalName}
        value={form.legalName}
        onChangeText={(legalName) => change({ legalName })}
        faultWhenLeft={shortFault(form.legalName, language)}
      />
      <RegistrationField
        label={text.companyPhone}
        value={form.companyPhone}
        onChangeText={(companyPhone) => change({ companyPhone })}
        faultWhenLeft={phoneFault(form.companyPhone, language)}
        keyboardType="phone-pad"
      />
      <PaymentAcceptance enabled={form.takesCash} onChange={(takesCash) => change({ takesCash })} />
      <OwnDriverFields value={form.ownDelivery} onChange={(ownDelivery) => change({ ownDelivery })} />
    </RegistrationSection>
  );
}

/**
 * Goes from country to city to operators. Another country empties the city and the operators,
 * while a choice without `isOther` leaves both alone; another city empties the operators, as they
 * are read for that city. The operators appear only once a city is chosen, and their ticks come
 * from `tenantsChosen`, so a single operator shows as chosen before anybody has pressed it.
 */
export function AreaStep({ form, change, tenants }: StepProps & { tenants: ReturnType<typeof useServingTenants> }) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  // Waits while `countryId` is empty, and the picker has an empty list until the cities arrive.
  const cities = useCities(form.countryId);
  return (
    <RegistrationSection>
      <CountryPicker
        value={form.countryId}
        onChange={(countryId, isOther) => change({ countryId, ...(isOther && { cityId: '', tenantIds: [] }) })}
      />
      <RegistrationPicker
        referenceType="city"
        directory={placeDirectory}
        label={text.city}
        options={cities.data ?? []}
        value={form.cityId}
        onChange={(cityId) => change({ cityId, tenantIds: [] })}
      />
      <RegistrationField
        label={text.street}
        value={form.street}
        onChangeText={(street) => change({ street })}
        faultWhenLeft={shortFault(form.street, language)}
      />
      {form.cityId !== '' && (
        <RegistrationTenants
          tenants={tenants}
          value={tenantsChosen(form, tenants.data)}
          onChange={(tenantIds) => change({ tenantIds })}
        />
      )}
    </RegistrationSection>
  );
}

/**
 * Takes the category ready-made from the screen, but reads countries and cities itself, because
 * the form holds nothing but their ids.
 */
export function ReviewStep({
  form,
  category,
}: {
  form: MerchantRegistrationForm;
  category: MerchantCategoryOption | undefined;
}) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const countries = useCountries();
  const cities = useCities(form.countryId);
  // Gives an empty text while the list is still loading, or when nothing was chosen or the id is
  // not in it, so a row may stay blank but never shows a bare id.
  const nameIn = (list: readonly { id: string; label: string }[] | undefined, id: string) =>
    list?.find((entry) => entry.id === id)?.label ?? '';
  // The city picker also works with `placeDirectory`, so the id alone may not be found among
  // `cities.data`; the hook gets both the id and whatever name the list gave.
  const city = useRegistrationPlaceName(form.cityId, nameIn(cities.data, form.cityId));
  return (
    <RegistrationSection hint={text.reviewHint}>
      <RegistrationReview
        rows={[
          { label: ownDriverCopy[language].drivers, value: String(driversOf(form.ownDelivery).length) },
          { label: text.fullName, value: fullName(form) },
          { label: text.email, value: form.email },
          { label: text.legalName, value: form.legalName },
          { label: text.storeCategory, value: category?.label ?? '' },
          { label: text.cuisine, value: nameIn(category?.subcategories, form.subcategoryId) },
          { label: text.country, value: nameIn(countries.data, form.countryId) },
          { label: text.city, value: city },
          { label: text.street, value: form.street },
        ]}
      />
      <AuthLegalLinks registration />
    </RegistrationSection>
  );
}
