import { useEffect, useRef, useState } from 'react';
import type { PostalPlace } from '@/platform/location';
import { type PremiumDialogVariant, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { askIfHere } from '../../geography/askIfHere';
import { isRough, readCustomerCurrentLocation, readPostalPlace, tellNoPosition } from '../../geography/currentLocation';
import type { RegistrationOption } from '../lists';
import { addressFields, type CapturedPosition, type CustomerAddress } from './customerSignUp';

type Found = Partial<CustomerAddress>;

/**
 * Fills in what the device knows of the address where it is. What a person has typed stays as it is. In `unknownCity`,
 * which the server has refused, only a position tells where the address lies: there, a rough one is better than none.
 */
export function useFoundAddress(
  address: CustomerAddress,
  countries: readonly RegistrationOption[],
  change: (found: Found) => void,
  unknownCity: string | undefined,
) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const isStillHere = useIsStillHere();
  /** With the street that the device has named, unless the person says that the address is there. */
  const [taken, setTaken] = useState<{ position: CapturedPosition; street?: string }>();
  const [found, setFound] = useState<Found>({});
  const typedFields = addressFields.filter(
    // The only country of the list is chosen by itself.
    (field) => address[field] !== (found[field] ?? '') && (field !== 'countryId' || countries.length > 1),
  );

  // To find a position takes a while, in which people go on typing.
  const typedByNow = useRef(typedFields);
  useEffect(() => {
    typedByNow.current = typedFields;
  });

  const say = (message: string, variant: PremiumDialogVariant = 'info') =>
    premiumAlert(text.address, message, undefined, { variant });

  const isCityUnknown = address.cityName === unknownCity;

  async function find(): Promise<void> {
    try {
      const position = await readCustomerCurrentLocation(isCityUnknown);
      // Streets away, the house has another number.
      const place = isRough(position) ? undefined : await readPostalPlace(position);
      // The account may have been created meanwhile.
      if (!isStillHere()) return;
      const { street } = place ?? {};
      if (street && !typedByNow.current.includes('street')) return take({ position, street }, place);
      const answers = { here: () => take({ position }, place), elsewhere: () => setTaken(undefined) };
      askIfHere(text.address, language, answers, Boolean(street));
    } catch (error) {
      const texts = { title: text.address, denied: text.locationDenied, notFound: text.positionUnavailable };
      if (isStillHere()) tellNoPosition(error, language, texts);
    }
  }

  function take(now: typeof taken, place: PostalPlace | undefined) {
    setTaken(now);
    const known = place && addressOf(place, countries);
    const named = addressFields.filter((field) => known?.[field]?.trim());
    // A country alone is no address.
    if (!named.some((field) => field !== 'countryId')) return say(text.addressUnavailable);
    const free = named.filter((field) => !typedByNow.current.includes(field));
    const filled = Object.fromEntries(free.map((field) => [field, known?.[field]]));
    setFound((before) => ({ ...before, ...filled }));
    change(filled);
    say(text.locationDetected, 'success');
  }

  // Whoever types another street over the one that the device has named is at work, perhaps, and orders for her home.
  const isElsewhere = !address.street.includes(taken?.street ?? '');
  // Once the city is corrected, its name says more than a rough position.
  const isOutdone = taken !== undefined && isRough(taken.position) && !isCityUnknown;
  const position = isElsewhere || isOutdone ? undefined : taken?.position;
  return { position, find, isAddressTyped: typedFields.length > 0 };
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
