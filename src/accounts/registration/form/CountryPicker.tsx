import { hasFailed } from '@/core/queryCache';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { useCountries } from '../lists.queries';
import { ListFailure } from './ListFailure';

type CountryPickerProps = {
  value: string;
  /**
   * Hears whether it was another country before, for only then does a chosen city go. On a slow line it is found in the
   * directory before the countries have come.
   */
  onChange: (countryId: string, isOther: boolean) => void;
};

export function CountryPicker({ value, onChange }: CountryPickerProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const countries = useCountries();
  const isOnItsWay = !countries.data && !hasFailed(countries);
  return (
    <>
      <RegistrationPicker
        label={text.country}
        options={countries.data ?? []}
        value={value}
        onChange={(countryId) => onChange(countryId, value !== '')}
        disabled={!countries.data}
        placeholder={isOnItsWay ? text.loading : undefined}
      />
      <ListFailure list={countries} />
    </>
  );
}
