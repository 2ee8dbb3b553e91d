import { useEffect, useRef, useState } from 'react';
import { sameText } from '@/core/sameText';
import { deviceLocation, type PostalPlace } from '@/platform/location';
import { type PremiumDialogVariant, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { askIfHere, askIfThere } from '../../geography/askIfHere';
import type { RegistrationOption } from '../lists';
import { addressFields, type CapturedPosition, type CustomerAddress } from './customerSignUp';

type Found = Partial<CustomerAddress>;

const isTyped = (field: keyof CustomerAddress, address: CustomerAddress, found: Found) =>
  address[field] !== (found[field] ?? '');

/** What belongs to a street, and not to the one that is typed in its place. */
const AT_STREET = ['street', 'houseNumber', 'zipCode', 'district'] as const;

/** Fills in what the device knows of the address where it is. What a person has typed stays as it is. */
export function useFoundAddress(
  address: CustomerAddress,
  countries: readonly RegistrationOption[],
  change: (found: Found) => void,
) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const [position, setPosition] = useState<CapturedPosition>();
  const [found, setFound] = useState<Found>({});
  /** The street on view when the position was taken. Empty if it was typed later. */
  const [streetThere, setStreetThere] = useState('');

  // To find a position takes a while, in which people go on typing.
  const now = useRef({ address, found });
  useEffect(() => {
    now.current = { address, found };
  });

  const say = (message: string, variant: PremiumDialogVariant = 'info') =>
    premiumAlert(text.address, message, undefined, { variant });

  async function find(): Promise<void> {
    try {
      const { granted } = await deviceLocation.requestPermission();
      if (!granted) return say(text.locationDenied);
      const fix = await deviceLocation.position();
      const [place] = await deviceLocation.postalPlaces(fix).catch(() => []);
      const { street } = now.current.address;
      const answers = { here: () => take(fix, place), elsewhere: forget };
      if (!place?.street) askIfHere(text.address, language, answers);
      else if (isTyped('street', now.current.address, now.current.found) && !sameText(street, place.street))
        askIfThere(street, language, answers);
      else take(fix, place);
    } catch {
      say(text.positionUnavailable);
    }
  }

  function take(fix: CapturedPosition, place: PostalPlace | undefined) {
    setPosition(fix);
    const { street } = now.current.address;
    setStreetThere(isTyped('street', now.current.address, now.current.found) ? street : (place?.street ?? ''));
    const known = place && addressOf(place, countries);
    const named = addressFields.filter((field) => known?.[field]?.trim());
    // A country alone is no address.
    if (!named.some((field) => field !== 'countryId')) return say(text.addressUnavailable);
    const free = named.filter((field) => !isTyped(field, now.current.address, now.current.found));
    fill(Object.fromEntries(free.map((field) => [field, known?.[field]])));
    say(text.locationDetected, 'success');
  }

  function fill(fields: Found) {
    setFound((before) => ({ ...before, ...fields }));
    change(fields);
  }

  /** Takes back what was found at a street, as the address is elsewhere. */
  function forget() {
    setPosition(undefined);
    setStreetThere('');
    const untouched = AT_STREET.filter((field) => !isTyped(field, now.current.address, now.current.found));
    fill(Object.fromEntries(untouched.map((field) => [field, ''])));
  }

  /** People also add a landmark to the street, and are still there. */
  function typeStreet(street: string) {
    if (!street.includes(streetThere)) forget();
    change({ street });
  }

  const isAddressTyped = addressFields.some((field) => isTyped(field, address, found));
  return { position, find, typeStreet, isAddressTyped };
}

function addressOf(
  place: PostalPlace,
  countries: readonly RegistrationOption[],
): Record<keyof CustomerAddress, string | null> {
  const { region, subregion, city, district, street, name, streetNumber, postalCode, isoCountryCode } = place;
  const country = countries.find(({ code }) => code.toUpperCase() === isoCountryCode?.toUpperCase());
  return {
    countryId: country?.id ?? null,
    regionName: region || subregion,
    cityName: city || subregion || district,
    district: district || subregion,
    // A map's code, such as "G7PV+XW", is no street.
    street: street || (name?.includes('+') ? null : name),
    houseNumber: streetNumber,
    zipCode: postalCode,
    extraDetails: null,
  };
}
