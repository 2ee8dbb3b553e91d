/*
 * Collects a customer's details on one page, sends them in a single request and then tries to sign
 * the customer in. The kept form, the chosen country, the passwords and a position from
 * useFoundAddress meet in customerRequest, whose result goes to submitCustomerRegistration. Its
 * outcome picks the next page: home after a login, otherwise the sign-in screen with the email
 * handed over. A rejection keeps the person here with a dialog, and a refused city is fed back
 * into useFoundAddress so that a rough position may settle the address.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { isEmail } from '@/core/email';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { RegistrationButton } from '@/ui/kits/registration/RegistrationButton';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { AuthLegalLinks } from '../../auth/AuthLegalLinks';
import { CountryPicker } from '../form/CountryPicker';
import { FoundFormQuestion } from '../form/FoundFormQuestion';
import { forgetFormsOfOthers } from '../form/keptForms';
import { PasswordFields } from '../form/PasswordFields';
import { EmailField } from '../form/PersonFields';
import { arePasswordsRight, customerPassword, isFilled, noPasswords, shortFault } from '../form/person';
import { leaveSignUp, SignUpPage } from '../form/SignUpPage';
import { useKeptForm } from '../form/useKeptForm';
import { useCountries } from '../lists.queries';
import { refusalReason, registrationErrorMessage } from '../registrationErrorMessage';
import { type CustomerRegistrationForm, customerRequest, emptyCustomerForm } from './customerSignUp';
import { submitCustomerRegistration } from './customerSignUp.api';
import { useFoundAddress } from './useFoundAddress';

/** Sign-up of a customer: one page, without a review, and the new customer is signed in at once. */
export function CustomerRegistrationScreen() {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const router = useRouter();
  const isStillHere = useIsStillHere();
  const { login } = useAuth();
  const countries = useCountries();
  const { form, clientRequestId, change, forget, found } = useKeptForm('customer', emptyCustomerForm);
  // Kept apart from the form, so that change and the kept form do not receive them.
  const [passwords, setPasswords] = useState(noPasswords);
  const [unknownCity, setUnknownCity] = useState<string>();
  // The hook both reads the form and writes into it through change. It gets an empty list until
  // the countries have arrived, so a place found before then cannot be matched to a country.
  const { position, find, isAddressTyped } = useFoundAddress(form, countries.data ?? [], change, unknownCity);

  // Undefined while the list is loading, and also when a kept countryId is not in it. Either way
  // the button stays disabled.
  const country = countries.data?.find(({ id }) => id === form.countryId);
  // Phone, region, district, house number and details are optional and do not count here. The
  // country is checked separately, because the request needs the whole option and not just its id.
  const isComplete =
    [form.name, form.cityName, form.street].every(isFilled) &&
    isEmail(form.email) &&
    arePasswordsRight(passwords, customerPassword);

  // The first check repeats the button's disabled condition and also narrows country to a defined
  // value for customerRequest. The clientRequestId belongs to the kept form, not to a single
  // press.
  const create = useSinglePress(async () => {
    if (!country || !isComplete) return;
    const { password } = passwords;
    const given = { form, password, country, position, isAddressTyped, locale: language, clientRequestId };
    try {
      const outcome = await submitCustomerRegistration(customerRequest(given));
      // Whoever turns out to have no account finds the form again and need not type it anew.
      if (outcome === 'created') forget();
      // The email is trimmed here because customerRequest trims it too: the login has to name the
      // account exactly as it was registered. The password is not trimmed in either place.
      await enter(outcome, form.email.trim(), password);
    } catch (error) {
      // Reached when the delivery check or the sign-up rejects. enter does not get here through a
      // failed login, which it turns into null itself.
      const message = registrationErrorMessage(error, language);
      // Without a position, the server knows a city only by its own name.
      const isCityUnknown = !position && refusalReason(error) === 'noService';
      // Stored exactly as typed, because useFoundAddress compares it with the city field by strict
      // equality. After "Homs" is refused, a rough position counts while the field still says
      // "Homs", and stops counting once it says "Hama".
      if (isCityUnknown) setUnknownCity(form.cityName);
      const told = isCityUnknown ? `${message}\n${text.onlyCity}` : message;
      premiumAlert(text.create, told, undefined, { variant: 'error' });
    }
  });

  /**
   * Signs the new customer in. Where the answer to the sign-up was lost, the sign-in screen shows whether there is an
   * account.
   */
  async function enter(outcome: 'created' | 'unknown', account: string, password: string): Promise<void> {
    // Three cases become two: a login that works gives a session, while a failed login and an
    // unknown outcome both give null. A failure here must not look like a failed sign-up, since
    // the account exists by then.
    const session = outcome === 'created' ? await login(account, password, 'customer').catch(() => null) : null;
    // Emptied before any navigation, as this screen can still be mounted below another page.
    setPasswords(noPasswords);
    // The person may have opened the terms meanwhile: without this, the form would stay below the home screen.
    if (!isStillHere()) router.dismissTo('/(auth)/signup/customer');
    // The session is passed on so that forms kept for other people can be told from this person's.
    // The clean-up is not awaited, and the way home does not depend on it.
    if (session) {
      void forgetFormsOfOthers(session);
      return router.replace('/');
    }
    // Only the role and the email travel as route parameters. The password has to be typed again.
    router.replace({ pathname: '/(auth)/login', params: { role: 'customer', email: account } });
    // With "created" the account is there and just the login failed. With "unknown" the text must
    // not promise an account.
    const message = outcome === 'created' ? text.accountCreated : text.resultUnknown;
    // Opened after replace has left this screen, so the dialog is told to outlive it.
    premiumAlert(text.create, message, undefined, { variant: 'info', outlivesScreen: true });
  }

  const field = (key: keyof CustomerRegistrationForm) => ({
    value: form[key],
    // Hands over just the one changed field, so the other values do not have to be passed along.
    onChangeText: (typed: string) => change({ [key]: typed }),
  });
  // Adds to the plain field props a fault worked out from the current value, which the field
  // receives as faultWhenLeft. The keys are the same three that isComplete checks with isFilled.
  const required = (key: 'name' | 'cityName' | 'street') => ({
    ...field(key),
    faultWhenLeft: shortFault(form[key], language),
  });

  return (
    <SignUpPage
      role="customer"
      step={1}
      totalSteps={1}
      sectionTitle={text.create}
      onBack={create.busy ? stay : leaveSignUp}
      footer={
        <RegistrationButton
          label={text.create}
          icon="person-add-outline"
          disabled={!country || !isComplete}
          loading={create.busy}
          onPress={create.onPress}
        />
      }
    >
      <FoundFormQuestion found={found}>
        <RegistrationSection title={text.personal}>
          <RegistrationField label={text.fullName} autoCapitalize="words" autoComplete="name" {...required('name')} />
          <EmailField value={form.email} onChange={(typed) => change({ email: typed })} />
          <RegistrationField
            optional
            label={text.phone}
            keyboardType="phone-pad"
            autoComplete="tel"
            {...field('phone')}
          />
          <PasswordFields value={passwords} onChange={setPasswords} rule={customerPassword} />
        </RegistrationSection>
        <RegistrationSection title={text.address} hint={text.locationOptional}>
          <RegistrationButton
            secondary
            label={text.useLocation}
            icon={position ? 'checkmark-circle' : 'locate-outline'}
            onPress={find}
          />
          <CountryPicker value={form.countryId} onChange={(countryId) => change({ countryId })} />
          <RegistrationField optional label={text.region} {...field('regionName')} />
          <RegistrationField label={text.city} {...required('cityName')} />
          <RegistrationField optional label={text.district} {...field('district')} />
          <RegistrationField label={text.street} {...required('street')} />
          <RegistrationField optional label={text.houseNumber} {...field('houseNumber')} />
          <RegistrationField optional multiline label={text.details} {...field('extraDetails')} />
        </RegistrationSection>
      </FoundFormQuestion>
      <AuthLegalLinks registration />
    </SignUpPage>
  );
}

/**
 * Takes the place of leaveSignUp while a request is running, so that the back button does not
 * leave a sign-up whose outcome is still open.
 */
const stay = () => undefined;
