/*
 * Takes the texts of a new direct request, adds the saved delivery address and sends both. The
 * draft holds the texts and also a form id, the address the customer has in mind and the requests
 * known before the first attempt. submit checks the address, then the texts, then whether the
 * address changed in the meantime, and only then sends. The request can come back as the answer to
 * the command or turn up later in the list; both ways end in finish, which empties the form and
 * leaves the screen.
 */
import { router, useFocusEffect } from 'expo-router';
import { useCallback, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import type { DirectRequest } from '@/business/directRequests/directRequest';
import { addressWithDetails, type CustomerSavedLocation, customerCheckoutLocationPayload } from '@/checkout/addresses';
import { useCustomerSavedLocation, useIsAddressChanging } from '@/checkout/addresses.queries';
import { reasonForPeople } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useSession } from '@/ui/reads/useSession';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { newRequestIn, useCreateCustomerDirectRequest, useCustomerDirectRequests } from '../customerRequests.queries';
import { directRequestsCopy } from '../directRequests.copy';

/**
 * chooseAddress has two places, the dialog when submit finds no usable address and the card when
 * the address is empty, so it has to read well in both.
 */
const ownCopy = copyByLanguage({
  chooseAddress: {
    ar: 'حدّد عنوان التوصيل المحفوظ ليصل طلبك إلى الجهة التي تخدم منطقتك.',
    en: 'Choose your saved delivery address so your request reaches the team serving your area.',
  },
  addressUnread: { ar: 'تعذر تحميل عنوان التوصيل.', en: 'Your delivery address could not be read.' },
  editAddress: { ar: 'اختيار / تعديل العنوان', en: 'Choose / edit address' },
  incomplete: {
    ar: 'اكتب ما المطلوب ووصفه ورقم الهاتف.',
    en: 'Enter a request title, description and phone number.',
  },
  shortPhone: { ar: 'رقم الهاتف قصير. أدخله كاملًا.', en: 'The phone number is too short. Enter all of it.' },
});

/**
 * The address keeps its own writing direction, as an English street can stand inside the Arabic
 * sentence and the other way round.
 */
const addressNow = {
  ar: (address: string) => `عنوان التوصيل الآن: ${inOwnDirection(address)}. تأكد منه ثم أرسل الطلب.`,
  en: (address: string) =>
    `Your delivery address is now: ${inOwnDirection(address)}. Check it, then submit the request.`,
};

/**
 * Counts the characters of the trimmed text, not its digits: "12345" has 5 and is refused,
 * "123456" has 6 and passes.
 */
const LEAST_PHONE = 6;

type Draft = {
  /**
   * Sent with each attempt and renewed only with a blank draft, so a repeated attempt carries the
   * same id as the first.
   */
  form: string;
  typed: Record<'title' | 'description' | 'quantityDetails' | 'notes' | 'phone', string>;
  /**
   * The address that the customer has in mind: the one on view when she began to type, or came back from choosing one.
   * Empty while she chooses.
   */
  address?: string;
  /**
   * The requests that existed at the first attempt to send. One with the same texts that is not among them is the new
   * one.
   */
  known?: DirectRequest[];
};

/** The form for a direct request, which goes to the operator who serves the saved delivery address. */
export function CustomerDirectRequestNewScreen() {
  const { language } = useI18n();
  const copy = directRequestsCopy[language];
  const own = ownCopy[language];
  const isStillHere = useIsStillHere();
  const customer = useSession('customer');
  const place = useCustomerSavedLocation();
  const { data: requests } = useCustomerDirectRequests();
  const { mutateAsync: create, isPending } = useCreateCustomerDirectRequest();
  const { attempt, outcome, setOutcome } = useOutcome(
    copy.newRequest,
    // The server's reason is shown when it gives one, for example that no operator serves the address.
    (refusal) => reasonForPeople(refusal, language) ?? copy.requestFailed,
  );
  // A function, so that each blank draft gets an id of its own. The phone number of the session is
  // filled in at that moment and can then be edited like the other texts.
  const blank = (): Draft => ({
    form: randomUuid(),
    typed: { title: '', description: '', quantityDetails: '', notes: '', phone: customer?.phone ?? '' },
  });
  const [{ form, typed, known, address: meant }, setDraft] = useFormDraft('new direct request', blank);

  const isAddressChanging = useIsAddressChanging();
  // Undefined while the address is unread or being changed, so that an address about to be
  // replaced is not taken for the one she means.
  const address = place.data && !isAddressChanging ? doorOf(place.data) : undefined;
  // Keeps the address already in mind and otherwise takes the one on view. If there is none on
  // view either, the field ends up undefined, and the next keystroke tries again.
  const remember = (last: Draft): Draft => ({ ...last, address: last.address || address });
  // Acts only on '', the mark left by chooseAddress. A draft that already has an address keeps it,
  // so that submit can notice a change made elsewhere. As an effect event it sees the latest
  // address, although the focus callback below stays the same function and so runs on focus, not
  // whenever the address changes.
  const comeBack = useEffectEvent(() => setDraft((last) => (last.address === '' ? remember(last) : last)));
  useFocusEffect(useCallback(() => comeBack(), []));

  // The operator reads nothing else of the address.
  const details = place.data?.address?.extraDetails?.trim() ?? '';
  const deliveryAddress = addressWithDetails(place.data?.deliveryAddress ?? '', details, language);
  const location = customerCheckoutLocationPayload(place.data);
  const bind = (name: keyof typeof typed) => ({
    value: typed[name],
    // An edit removes the outcome of the last attempt, which was about other texts. It also makes
    // a new typed object, and finish relies on that to see whether anything was typed after
    // sending.
    onChangeText: (text: string) => {
      setOutcome(undefined);
      setDraft((last) => remember({ ...last, typed: { ...last.typed, [name]: text } }));
    },
  });

  // The mark has to be set before leaving. Otherwise submit would compare the old address with the
  // one she has just chosen, and would stop her for her own change.
  function chooseAddress() {
    setDraft((last) => ({ ...last, address: '' }));
    openScreen('/(customer)/delivery-address');
  }

  // Each failed check ends with a dialog and sends nothing. The order decides which one she sees
  // first if several things are missing.
  async function submit() {
    if (!place.data) return premiumAlert(copy.addressField, own.addressUnread);
    // Text and location are both required, as the request carries both.
    if (!location || deliveryAddress.trim() === '') return premiumAlert(copy.addressField, own.chooseAddress);
    // Quantity and notes are left out here, as they are optional in the form.
    const isComplete = [typed.title, typed.description, typed.phone].every((text) => text.trim() !== '');
    if (!isComplete) return premiumAlert(copy.featureTitle, own.incomplete);
    if (typed.phone.trim().length < LEAST_PHONE) return premiumAlert(copy.phoneField, own.shortPhone);
    // Stops once when the address is no longer the one she had in mind. With A in mind and B now
    // saved, the first press takes over B and names it in a dialog; the second finds them equal
    // and sends. Without an address in mind there is nothing to compare.
    if (meant && meant !== address) {
      setDraft((last) => ({ ...last, address }));
      return premiumAlert(copy.addressField, addressNow[language](deliveryAddress));
    }
    // The list from the first attempt is kept for all later ones. If it was [A] and the answer got
    // lost after the server had created B, the list is now [A, B]; taking that one would make B
    // look old, and it would not be found as the new request.
    const before = known ?? requests;
    // Stored before sending, so that the list is there even if no answer comes.
    setDraft((last) => ({ ...last, known: before }));
    await attempt(async () =>
      finish(await create({ input: { ...typed, deliveryAddress, location }, form, known: before })),
    );
  }

  // Also runs without a request, and then opens the list. The texts are compared as objects, not
  // by content: the same object means that nothing was typed since this attempt.
  function finish(created: DirectRequest | undefined) {
    // Text that was typed while the request was on its way is kept.
    setDraft((last) => (last.typed === typed ? blank() : last));
    // The draft is emptied even if she has left, but she is not pulled away from where she is now.
    if (!isStillHere()) return;
    // Replaces the form in the history, so that going back does not return to a form already sent.
    router.replace(
      created
        ? { pathname: '/(customer)/direct-requests/[id]', params: { id: created.id } }
        : '/(customer)/direct-requests',
    );
  }

  // Looks for the request only after an attempt and while none is running, as a running one brings
  // its own answer to finish.
  const arrived = known && !isPending ? newRequestIn(requests, typed, known) : undefined;
  useLateArrival(arrived !== undefined, () => finish(arrived));

  // The address card alone waits for the saved location. The fields can be filled in while it
  // loads or after it failed, which is why submit checks the location again.
  return (
    <Page
      title={copy.newRequest}
      width="form"
      home="/(customer)/direct-requests"
      footer={<Button icon="send-outline" label={copy.submit} busy={isAddressChanging} onPress={submit} />}
    >
      <TextField label={copy.titleField} placeholder={copy.titleField} {...bind('title')} />
      <TextField number="phone" label={copy.phoneField} placeholder={copy.phoneField} {...bind('phone')} />
      <TextField multiline label={copy.descriptionField} {...bind('description')} />
      <TextField multiline optional label={copy.quantityField} {...bind('quantityDetails')} />
      <ReadView read={place} failure={{ title: own.addressUnread, Notice: FailureNotice }}>
        {() => <AddressCard address={deliveryAddress} onPress={chooseAddress} />}
      </ReadView>
      <TextField multiline optional label={copy.notesField} {...bind('notes')} />
      <CommandOutcome outcome={outcome} isEdited={false} />
    </Page>
  );
}

/** Names an address by what stays the same when the server adds to its text, such as the quarter. */
function doorOf({ savedAddressId, address }: CustomerSavedLocation): string {
  // Trimming keeps a stray space from counting as another address. JSON keeps the parts apart, so
  // street "1" with house "23" differs from "12" with "3", and missing parts become null. The
  // result is not empty even without an address, so it cannot be mistaken for the '' that marks
  // choosing.
  return JSON.stringify([savedAddressId, address?.street.trim(), address?.houseNumber.trim()]);
}

/** The saved delivery address, with the way to change it. */
function AddressCard({ address, onPress }: { address: string; onPress: () => void }) {
  // An empty address shows the invitation to choose one, on the card and in its label alike, so
  // the card can be used before any address was saved.
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = directRequestsCopy[language];
  const own = ownCopy[language];
  return (
    <ActionPressable
      label={`${copy.addressField}: ${address || own.chooseAddress}`}
      accessibilityHint={own.editAddress}
      onPress={onPress}
    >
      <Card style={styles.address}>
        <Text style={[styles.label, { color: theme.textSecondary }]}>{copy.addressField}</Text>
        <Text style={[styles.place, { color: theme.text }]}>{address || own.chooseAddress}</Text>
        <Text style={[styles.link, { color: theme.tint }]}>{own.editAddress}</Text>
      </Card>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  address: { gap: 4 },
  label: { ...font.medium, fontSize: 13, lineHeight: 21 },
  place: { ...font.medium, fontSize: 15, lineHeight: 25 },
  link: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
