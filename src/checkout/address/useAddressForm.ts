import { useEffect, useEffectEvent } from 'react';
import { hasApiErrorCode, isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import type { Language } from '@/core/market';
import { hasFailed } from '@/core/queryCache';
import { sameText } from '@/core/sameText';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeList } from '@/ui/locale/locale';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import {
  type CustomerLocationInput,
  type CustomerSavedAddress,
  type CustomerSavedLocation,
  isSameDoor,
  savedAddressForm,
  withSavedDetails,
} from '../addresses';
import { UnfinishedSaveError } from '../addresses.api';
import {
  useCustomerAddressBook,
  useCustomerSavedLocation,
  useSaveCustomerLocation,
  useSelectCustomerAddress,
} from '../addresses.queries';
import { deliveryAddressCopy } from './deliveryAddress.copy';

/** An address being edited, with its GPS position and the progress of an unfinished save. */
export type AddressForm = Omit<CustomerLocationInput, 'source'> & {
  /**
   * How the position was taken in this form: at the street that the device has named, or where the customer says that the
   * address is. Undefined for a saved position.
   */
  taken?: 'atStreet' | 'here';
};

/** An edited address (`form`) beside the version from which the editing began (`saved`). */
type Draft = { saved: AddressForm; form: AddressForm; isTyped?: boolean };

type Written = { draft?: Draft; isOpened: boolean };
const nothing: Written = { isOpened: false };

const emptyForm: AddressForm = {
  street: '',
  houseNumber: '',
  zipCode: '',
  cityName: '',
  regionName: '',
  countryCode: 'SY',
  district: '',
  extraDetails: '',
  notes: '',
};

/** The address on view. It follows the current address until the user edits it; from then on no read changes it. */
export function useAddressForm(startsOpen = false) {
  const { language } = useI18n();
  const tell = useFailureDialog();
  const copy = deliveryAddressCopy[language];
  const location = useCustomerSavedLocation();
  const book = useCustomerAddressBook();
  const { mutateAsync: saveLocation } = useSaveCustomerLocation();
  const { mutateAsync: selectAddress } = useSelectCustomerAddress();
  // Choosing and saving run one at a time, so that the address on view is the one that the server holds.
  const { onPress: alone, busy: isSending } = useSinglePress((command: () => Promise<void>) => command());
  const [{ draft, isOpened }, write] = useFormDraft('delivery address', () => nothing);
  const setDraft = (next: (last?: Draft) => Draft | undefined) => write((now) => ({ ...now, draft: next(now.draft) }));
  const setOpened = (isOpen: boolean) => write((now) => ({ ...now, isOpened: isOpen }));

  const begin = useEffectEvent(() => startsOpen && setOpened(true));
  // A form into which nothing was typed is not kept: at the next visit, the phone may be somewhere else.
  const end = useEffectEvent(() => write((now) => (now.draft?.isTyped ? now : nothing)));
  useEffect(() => {
    begin();
    return end;
  }, []);

  const entries = book.data?.addresses ?? [];
  const entryOf = (id: string | undefined, among = entries) => among.find((entry) => entry.id === id);
  const unfinished = unfinishedEntry(location.data, entryOf(location.data?.savedAddressId ?? undefined));
  const current = unfinished ? savedAddressForm(unfinished) : currentForm(location.data);
  const { saved, form: typed } = draft ?? { saved: current, form: current };
  const whole = (address: AddressForm) => withSavedDetails(address, entryOf(address.savedAddressId));
  const form = whole(typed);
  const reads = [location, book];
  const isUnread = reads.some(hasFailed);
  const isLoading = reads.some((read) => read.data === undefined && !hasFailed(read));
  // The form of an incomplete address opens by itself: the payment screen would only lead back here.
  const isOpen = !isLoading && (isOpened || location.data?.hasValidAddress !== true);

  function change(fieldsOf: (form: AddressForm) => Partial<AddressForm>, isTyped = true) {
    // Once the user types, the form stays open, even if the next read finds the saved address complete.
    if (isOpen) setOpened(true);
    setDraft((draft = { saved: current, form }) => ({
      saved: draft.saved,
      form: withSavedPosition({ ...draft.form, ...fieldsOf(draft.form) }, whole(draft.saved)),
      isTyped: isTyped || draft.isTyped,
    }));
  }

  /** Goes on to another address. What was typed into this one would be lost, so the customer is asked first. */
  const leaveFor = (next: () => unknown) => (draft?.isTyped ? confirmDiscard(language, next) : next());

  function replace(next: AddressForm, isNew: boolean) {
    write(() => ({ draft: { saved: next, form: next }, isOpened: isNew }));
  }

  async function select(entry: CustomerSavedAddress) {
    try {
      await selectAddress(entry);
      replace(savedAddressForm(entry), false);
    } catch (error) {
      // The server may have changed the current address although the answer was lost, so the screen follows it again.
      if (!isOpened) setDraft((now) => (now?.form === now?.saved ? undefined : now));
      tellFailure(error, reasonBesidesChange(error, language) ?? copy.failed);
    }
  }

  async function save(onSaved: () => void) {
    const countryCode = form.countryCode.trim().toUpperCase();
    const { taken: _, ...address } = form;
    const source = form.lat == null ? 'manual' : 'gps-assisted';
    try {
      await saveLocation({ ...address, countryCode, source, extraDetails: detailsForDriver(form, saved, language) });
      write(() => nothing);
      onSaved();
    } catch (error) {
      const said = reasonBesidesChange(error, language);
      if (error instanceof UnfinishedSaveError) {
        change(() => ({ unanswered: undefined, ...error.progress }));
      } else if (isConflict(error) || hasApiErrorCode(error, 'NOT_FOUND')) {
        const { data } = await book.refetch();
        const entry = data && entryOf(form.savedAddressId, data.addresses);
        if (entry && !isOpen) {
          // Only the instructions were typed. The rest stays as it was saved last, such as the street after a move.
          const latest = savedAddressForm(entry);
          setDraft((now) => ({ saved: latest, form: { ...latest, notes: (now?.form ?? form).notes }, isTyped: true }));
        } else if (data) {
          change(() => ({ savedAddressId: entry?.id, addressUpdatedAt: entry?.updatedAt }));
        }
        return tellFailure(error, (isConflict(error) && said) || copy.changedElsewhere);
      }
      tellFailure(error, isCountryCode(countryCode) ? (said ?? copy.failed) : `${copy.country}: ${copy.twoLetters}`);
    }
  }

  const tellFailure = (error: unknown, refused: string) => tell(copy.title, error, { explain: () => refused });

  return {
    form,
    entries,
    isLoading,
    isUnread,
    readAgain: () => Promise.all(reads.map(({ refetch }) => refetch())),
    isOpen,
    isSending,
    isUntouched: draft === undefined,
    /** Whether there was this address before. The current one need not be in the address book. */
    isKnown: Boolean(form.savedAddressId || saved.street),
    isIncomplete: location.data?.hasValidAddress === false,
    needsSaving: isOpen || unfinished !== undefined || form.notes !== whole(saved).notes,
    change,
    open: () => setOpened(true),
    startNew: (onStarted: () => void) =>
      leaveFor(() => {
        replace(emptyForm, true);
        onStarted();
      }),
    select: (entry: CustomerSavedAddress) => leaveFor(() => alone(() => select(entry))),
    save: (onSaved: () => void) => alone(() => save(onSaved)),
  };
}

export const isCountryCode = (text: string) => /^[a-z]{2}$/i.test(text.trim());

function currentForm(location: CustomerSavedLocation | undefined): AddressForm {
  if (!location?.address) return emptyForm;
  const { address, coordinates, savedAddressId, addressUpdatedAt } = location;
  return {
    ...address,
    ...coordinates,
    savedAddressId: savedAddressId ?? undefined,
    addressUpdatedAt: addressUpdatedAt ?? undefined,
  };
}

/**
 * The entry of the current address, if its last change was saved in the address book only. The server refuses every order
 * to the old street until the entry is made the current address again.
 */
function unfinishedEntry(location: CustomerSavedLocation | undefined, entry: CustomerSavedAddress | undefined) {
  if (!location?.address || !entry) return undefined;
  const { address, addressUpdatedAt } = location;
  // The address book was read before the last change.
  if (addressUpdatedAt === '' || Date.parse(entry.updatedAt) < Date.parse(addressUpdatedAt ?? '')) return undefined;
  return sameText([entry.street, entry.houseNumber], [address.street, address.houseNumber]) ? undefined : entry;
}

/** The form with the saved position, if a change has dropped it and the address is the saved one again. */
function withSavedPosition(form: AddressForm, saved: AddressForm): AddressForm {
  return form.lat == null && isSameDoor(form, saved) ? { ...form, lat: saved.lat, lng: saved.lng } : form;
}

/**
 * Details to save, with a newly typed district in front: the address book has no field for it, and drivers read the
 * details.
 */
function detailsForDriver({ district, extraDetails }: AddressForm, saved: AddressForm, language: Language) {
  const isKnown = district.trim() === '' || district === saved.district || extraDetails?.includes(district);
  if (isKnown) return extraDetails;
  return localeList([district, extraDetails ?? ''].filter(Boolean), language);
}
