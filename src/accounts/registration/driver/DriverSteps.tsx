/*
 * Draws the five pages of the driver's form without keeping any of its values. The pages to fill
 * in show the form they are given and answer an entry through `change`, with just the fields that
 * differ. Some fields hang on others: another city empties the zone, the zone "other" opens a
 * field for its name, and the vehicle decides whether a plate is asked for. The documents page
 * reports a press through `onUpload`, and the review page reads the form back before it is sent.
 */
import type { ComponentProps } from 'react';
import { RegistrationDocument } from '@/ui/kits/registration/RegistrationDocument';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { RegistrationReview } from '@/ui/kits/registration/RegistrationReview';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { RegistrationSelector } from '@/ui/kits/registration/RegistrationSelector';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { AuthLegalLinks } from '../../auth/AuthLegalLinks';
import { placeDirectory } from '../../geography/placeDirectory';
import { CountryPicker } from '../form/CountryPicker';
import { ListFailure } from '../form/ListFailure';
import { PersonFields } from '../form/PersonFields';
import { fullName, shortFault } from '../form/person';
import { useCities, useZones } from '../lists.queries';
import { type DriverRegistrationForm, hasPlate, OTHER_ZONE, vehicles } from './driverForm';

/**
 * `change` takes a part of the form, so one choice can reset several fields in a single call.
 * Fields that are left out have to keep their values.
 */
type StepProps = { form: DriverRegistrationForm; change: (changes: Partial<DriverRegistrationForm>) => void };

/**
 * `person` and `onChange` are not asked of the caller, as `form` and `change` take their place: a
 * driver's form has all the fields of a person. What else `PersonFields` needs, such as the
 * passwords and `isKnown`, passes through untouched. The employment id is compared instead of
 * handed on, so the form can only get 'EMPLOYED' or 'CONTRACTOR'.
 */
export function PersonStep({
  form,
  change,
  ...person
}: StepProps & Omit<ComponentProps<typeof PersonFields>, 'person' | 'onChange'>) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationSection>
      <PersonFields person={form} onChange={change} {...person} />
      <RegistrationSelector
        label={text.employmentType}
        options={[
          { id: 'EMPLOYED', label: text.employed },
          { id: 'CONTRACTOR', label: text.contractor },
        ]}
        value={form.employmentType}
        onChange={(id) => change({ employmentType: id === 'EMPLOYED' ? id : 'CONTRACTOR' })}
      />
    </RegistrationSection>
  );
}

/**
 * A choice higher up empties what hangs on it. Another city sets the zone back to '', so
 * `isAreaComplete` is false until a zone is chosen again. The country clears city and zone only
 * when it replaces another country: going from '' to a first country leaves a chosen city alone.
 */
export function AreaStep({ form, change }: StepProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const cities = useCities(form.countryId);
  // Read by the chosen city, whose id is '' until there is one. "Other" is added after whatever
  // comes back, so a city with an empty list still leaves a way to name the zone.
  const zones = useZones(form.cityId);
  // Both are emptied together. If only `zoneId` were, a name typed for the last city would show up
  // again once "Other" is chosen in the next one.
  const noZone = { zoneId: '', manualZone: '' };
  return (
    <RegistrationSection>
      <CountryPicker
        value={form.countryId}
        onChange={(countryId, isOther) => change({ countryId, ...(isOther && { cityId: '', ...noZone }) })}
      />
      <RegistrationPicker
        referenceType="city"
        directory={placeDirectory}
        label={text.city}
        options={cities.data ?? []}
        value={form.cityId}
        onChange={(cityId) => change({ cityId, ...noZone })}
      />
      <RegistrationPicker
        label={text.zone}
        options={[...(zones.data ?? []), { id: OTHER_ZONE, label: text.other }]}
        value={form.zoneId}
        onChange={(zoneId) => change({ zoneId })}
        // While the zones load, only "Other" would be there, and people would type a zone that the list has.
        disabled={zones.isLoading}
        placeholder={zones.isLoading ? text.loading : undefined}
      />
      <ListFailure list={zones} />
      {form.zoneId === OTHER_ZONE && (
        <RegistrationField
          label={text.manualZone}
          value={form.manualZone}
          onChangeText={(manualZone) => change({ manualZone })}
        />
      )}
      <RegistrationField
        label={text.street}
        value={form.street}
        onChangeText={(street) => change({ street })}
        faultWhenLeft={shortFault(form.street, language)}
      />
    </RegistrationSection>
  );
}

/**
 * The plate is asked for with a CAR but not with a BICYCLE. `isVehicleComplete` uses the same
 * `hasPlate`, so a plate that is not on the page does not hold up the next step.
 */
export function VehicleStep({ form, change }: StepProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationSection>
      <RegistrationSelector
        label={text.vehicleType}
        options={vehicles.map((id) => ({ id, label: vehicleLabel(id, language, id) }))}
        value={form.vehicle}
        onChange={(vehicle) => change({ vehicle })}
      />
      <RegistrationField
        label={text.licenseNumber}
        value={form.licenseNumber}
        onChangeText={(licenseNumber) => change({ licenseNumber })}
        faultWhenLeft={shortFault(form.licenseNumber, language)}
      />
      {hasPlate(form) && (
        <RegistrationField
          label={text.plateNumber}
          value={form.plateNumber}
          onChangeText={(plateNumber) => change({ plateNumber })}
        />
      )}
    </RegistrationSection>
  );
}

/**
 * Leads from a document's type to the key of its label in the copy. The types that `DocumentsStep`
 * accepts are taken from these keys, so a type added to `documentsOf` needs an entry here before
 * the screen type-checks.
 */
const documentLabels = { LICENSE: 'licenseDoc', ID: 'identityDoc', PLATE: 'plateDoc' } as const;

type DocumentsStepProps = {
  types: readonly (keyof typeof documentLabels)[];
  uploaded: readonly string[];
  /** Name of the step that runs: the type of the document that is being uploaded, or another step of the form. */
  running: string | undefined;
  /**
   * Gets the type of the pressed row. The screen uses the same string as the name of the running
   * step, which is how the row finds out that it is the one loading.
   */
  onUpload: (type: string) => unknown;
};

/**
 * Draws one row for each type. While 'ID' is being uploaded, its row shows as loading and the
 * others are merely disabled, so a second upload cannot be begun from here. If another step of the
 * form is running, all rows are disabled and none shows as loading.
 */
export function DocumentsStep({ types, uploaded, running, onUpload }: DocumentsStepProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationSection>
      {types.map((type) => (
        <RegistrationDocument
          key={type}
          label={text[documentLabels[type]]}
          uploaded={uploaded.includes(type)}
          loading={running === type}
          disabled={running !== undefined}
          onPress={() => onUpload(type)}
        />
      ))}
    </RegistrationSection>
  );
}

/**
 * Reads straight from the form, so a field changed after going back is up to date here. The
 * employment type and the vehicle are kept as ids and are put into words of the current language
 * only for display.
 */
export function ReviewStep({ form }: { form: DriverRegistrationForm }) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  return (
    <RegistrationSection hint={text.reviewHint}>
      <RegistrationReview
        rows={[
          { label: text.fullName, value: fullName(form) },
          { label: text.email, value: form.email },
          { label: text.phone, value: form.phone },
          { label: text.employmentType, value: form.employmentType === 'EMPLOYED' ? text.employed : text.contractor },
          { label: text.street, value: form.street },
          { label: text.vehicleType, value: vehicleLabel(form.vehicle, language, form.vehicle) },
        ]}
      />
      <AuthLegalLinks registration />
    </RegistrationSection>
  );
}
