import { hasFailed } from '@/core/queryCache';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { useCountries } from '../lists.queries';
import { ListFailure } from './ListFailure';

type CountryPickerProps = {
  value: string;
  /**
   * `isOther` says that another country was chosen before. Only then is the chosen city cleared: on a slow line, people
   * may have chosen a city before the countries were there.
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
        onChange={(countryId) => onChange(countryId, value !== '' && value !== countryId)}
        disabled={!countries.data}
        placeholder={isOnItsWay ? text.loading : undefined}
      />
      <ListFailure list={countries} />
    </>
  );
}
