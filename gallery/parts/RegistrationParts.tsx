/*
 * Puts the sign-up controls on show with local state and made-up places. RegistrationParts sets
 * out the single controls, and RegistrationPageParts a page of fields inside the shell. Document
 * and button presses only wait on pause, while two pickers get directory, which offers a query
 * over knownPlaces and PlaceList as a browser for the same places. The consts pause and directory
 * stand below the components that use them, which works because they are read at render time,
 * after the module has loaded.
 */
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { NoltoHorizontalLogo } from '@/accounts/auth/NoltoHorizontalLogo';
import type { Language } from '@/core/market';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import type { PlaceBrowserProps, PlaceDirectory } from '@/ui/kits/registration/placeDirectory';
import { RegistrationActions, RegistrationButton } from '@/ui/kits/registration/RegistrationButton';
import { RegistrationDocument } from '@/ui/kits/registration/RegistrationDocument';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { RegistrationPending } from '@/ui/kits/registration/RegistrationPending';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { RegistrationReview } from '@/ui/kits/registration/RegistrationReview';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { RegistrationSelector } from '@/ui/kits/registration/RegistrationSelector';
import { RegistrationShell } from '@/ui/kits/registration/RegistrationShell';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { Sample } from '../Sample';

/**
 * Both lists must keep the same order, because listOf turns the position into the id: '1' is
 * Motorcycle in English and has to be the same vehicle in Arabic. The long last label shows how
 * the layout copes with text that may not fit.
 */
const vehicles = {
  ar: ['دراجة هوائية', 'دراجة نارية', 'سيارة', 'شاحنة صغيرة مغلقة للبضائع المبرّدة'],
  en: ['Bicycle', 'Motorcycle', 'Car', 'Small closed van for refrigerated goods'],
} satisfies Record<Language, string[]>;

const listOf = (names: string[]) => names.map((label, index) => ({ id: String(index), label }));

export function RegistrationParts({ language }: { language: Language }) {
  const text = registrationCopy(language);
  const [vehicle, setVehicle] = useState('1');
  // Holds ids, not labels: '0' and '2' select Bicycle and Car, since this selector reuses the
  // vehicle list as its options. The ids stay valid when the language changes.
  const [zones, setZones] = useState(['0', '2']);
  const [zone, setZone] = useState('');
  const [region, setRegion] = useState('');
  // The city picker is given no options, so the name for this id is found only in knownPlaces, by
  // way of directory.
  const [city, setCity] = useState('village');
  const vehicleOptions = listOf(vehicles[language]);
  // Ids count from 0 and labels from 1: id '0' is labelled 1 and id '399' is labelled 400.
  const many = Array.from({ length: 400 }, (_, index) => ({ id: String(index), label: `${text.zone} ${index + 1}` }));

  return (
    <>
      <Sample name="RegistrationSelector">
        <RegistrationSelector label={text.vehicleType} options={vehicleOptions} value={vehicle} onChange={setVehicle} />
        <RegistrationSelector
          multiple
          label={text.requestedZones}
          options={vehicleOptions}
          value={zones}
          onChange={setZones}
          error={text.invalid}
        />
      </Sample>
      <Sample name="RegistrationPicker">
        <RegistrationPicker label={text.zone} options={many} value={zone} onChange={setZone} error={text.invalid} />
        <RegistrationPicker
          label={text.city}
          options={[]}
          value={city}
          onChange={setCity}
          referenceType="city"
          directory={directory}
        />
        <RegistrationPicker
          label={text.region}
          options={[{ id: '0', label: language === 'ar' ? 'دمشق' : 'Damascus' }]}
          value={region}
          onChange={setRegion}
          referenceType="region"
          directory={directory}
        />
      </Sample>
      <Sample name="RegistrationDocument">
        <RegistrationDocument label={text.licenseDoc} uploaded loading={false} disabled={false} onPress={pause} />
        <RegistrationDocument label={text.identityDoc} uploaded={false} loading disabled={false} onPress={pause} />
        <RegistrationDocument label={text.plateDoc} uploaded={false} loading={false} disabled onPress={pause} />
      </Sample>
      <Sample name="RegistrationButton, RegistrationActions">
        <RegistrationButton icon="locate-outline" secondary label={text.useLocation} onPress={pause} />
        <RegistrationActions backLabel={text.back} nextLabel={text.submit} onBack={pause} onNext={pause} />
        <RegistrationActions loading backLabel={text.back} nextLabel={text.submit} onBack={pause} onNext={pause} />
        <RegistrationActions disabled backLabel={text.back} nextLabel={text.submit} onBack={pause} onNext={pause} />
      </Sample>
      <Sample name="RegistrationReview">
        <RegistrationReview
          rows={[
            { label: text.fullName, value: language === 'ar' ? 'ليان الخطيب' : 'Layan Khatib' },
            { label: text.email, value: 'layan.khatib@example.com' },
            { label: text.phone, value: '+963 933 123 456' },
            { label: text.website, value: '' },
            { label: text.street, value: text.locationOptional },
          ]}
        />
      </Sample>
      <Sample name="RegistrationPending">
        <RegistrationPending role="driver" />
        <RegistrationPending role="tenant" />
      </Sample>
    </>
  );
}

/** A whole page of a sign-up, with working text fields. */
export function RegistrationPageParts({ language }: { language: Language }) {
  const text = registrationCopy(language);
  const window = useWindowDimensions();
  // Back and next change only this number; the title and fields stay the same at every step.
  const [step, setStep] = useState(1);
  const [name, setName] = useState('');
  // The field for this value carries a fixed error, which is passed whatever is typed, since
  // nothing here checks the input.
  const [email, setEmail] = useState('layan.khatib@example');
  const [phone, setPhone] = useState('+963 933 123 456');
  const [password, setPassword] = useState('correct horse');
  const [lastName, setLastName] = useState('');
  // Starts empty so that the password rule, passed as the placeholder, can be seen.
  const [repeated, setRepeated] = useState('');
  const [details, setDetails] = useState('');

  // The page takes the whole window height, and the margin of -20 lets it reach 20 beyond its
  // parent's content area on each side.
  return (
    <View style={{ height: window.height, margin: -20 }}>
      <RegistrationShell
        role="driver"
        step={step}
        totalSteps={5}
        sectionTitle={text.personal}
        Logo={NoltoHorizontalLogo}
        footer={
          <RegistrationActions
            backLabel={text.back}
            nextLabel={text.next}
            onBack={() => setStep(step - 1)}
            onNext={() => setStep(step + 1)}
          />
        }
      >
        <RegistrationSection title={text.personal} hint={text.reviewHint}>
          <RegistrationField label={text.firstName} value={name} onChangeText={setName} icon="person-outline" />
          <RegistrationField
            label={text.lastName}
            optional
            icon="person-outline"
            placeholder={text.lastName}
            value={lastName}
            onChangeText={setLastName}
          />
          <RegistrationField
            label={text.email}
            value={email}
            onChangeText={setEmail}
            keyboardType="email-address"
            autoCapitalize="none"
            icon="mail-outline"
            error={text.invalid}
          />
          <RegistrationField label={text.phone} value={phone} onChangeText={setPhone} keyboardType="phone-pad" />
          <RegistrationField
            label={text.password}
            value={password}
            onChangeText={setPassword}
            secureTextEntry
            icon="lock-closed-outline"
          />
          <RegistrationField
            label={text.confirmPassword}
            value={repeated}
            onChangeText={setRepeated}
            secureTextEntry
            placeholder={text.passwordRule}
            icon="lock-closed-outline"
          />
          <RegistrationField label={text.details} multiline optional value={details} onChangeText={setDetails} />
        </RegistrationSection>
      </RegistrationShell>
    </View>
  );
}

/**
 * Ends after 1.5 seconds without any effect. The returned promise lets a caller wait for the press
 * to finish; queryFn below awaits it to delay its answer.
 */
const pause = () => new Promise((resolve) => setTimeout(resolve, 1500));

/**
 * The name is kept in both languages here, while users of the directory get one string, so queryFn
 * and PlaceList each reduce it to the current language.
 */
type KnownPlace = { id: string; type: string; legacyRegionId?: string; name: Record<Language, string> };

/**
 * legacyRegionId '0' equals the id of the one option in the region picker, so both stand for
 * Damascus. The id 'village' is the starting value of the city picker. Change these together with
 * their counterparts.
 */
const knownPlaces: KnownPlace[] = [
  { id: 'governorate', type: 'GOVERNORATE', legacyRegionId: '0', name: { ar: 'دمشق', en: 'Damascus' } },
  { id: 'village', type: 'VILLAGE', name: { ar: 'عين الفيجة', en: 'Ain al-Fijah' } },
];

/** A place directory that answers as late as a slow network. */
const directory: PlaceDirectory = {
  Browser: PlaceList,
  // Language belongs in the key because the cached names are already reduced to one language.
  // Without it, names fetched in Arabic would still count as fresh in English for up to 60
  // seconds.
  pageQuery: (filters, language) => ({
    queryKey: ['gallery-places', language, filters],
    queryFn: async () => {
      await pause();
      // Only filters.id counts; the other filters are part of the key but narrow nothing.
      // 'village' yields one item, and an unknown or absent id yields an empty list, not an error.
      const found = knownPlaces.filter((place) => place.id === filters.id);
      return { items: found.map((place) => ({ ...place, name: place.name[language] })) };
    },
    staleTime: 60_000,
    retry: false,
  }),
};

/**
 * Lists the known places at once, without the query or its delay, and leaves it to canSelect which
 * of them can be pressed. The language comes from useI18n, as none is read from the props.
 */
function PlaceList({ visible, onClose, onSelect, canSelect, selectionHint }: PlaceBrowserProps) {
  const { language } = useI18n();
  return (
    <Sheet visible={visible} title={registrationCopy(language).city} onClose={onClose}>
      <Text>{selectionHint}</Text>
      {knownPlaces.map(({ name, ...place }) => {
        // Has the same shape as the items from queryFn, with a plain string as name, so canSelect
        // and onSelect receive a place in the form a lookup would return.
        const shown = { ...place, name: name[language] };
        // The choice is handed over before the sheet is asked to close, so the owner hears of the
        // place first.
        const choose = () => {
          onSelect(shown);
          onClose();
        };
        return <RegistrationButton key={place.id} label={shown.name} disabled={!canSelect(shown)} onPress={choose} />;
      })}
    </Sheet>
  );
}
