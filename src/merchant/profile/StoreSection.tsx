/*
 * Shows the store's stored profile next to the user's unsaved edits and lets the user save them.
 * The profile comes in through `form.read`, and the card components get it as `stored`; laying
 * `form.changes` over it gives `store`, the draft that the editable cards show. Every edit goes
 * back through `form.change`, so the draft is rebuilt on the next render and nothing is kept in
 * local state. Before saving, the same set of texts is made from the starting values, the stored
 * values and the draft, so that a colleague's change can be told from the user's own.
 */
import { Keyboard } from 'react-native';
import { PaymentAcceptance } from '@/accounts/stores/PaymentAcceptance';
import type { Language } from '@/core/market';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { ReadView } from '@/ui/reads/ReadView';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { MenuCard } from '@/ui/widgets/MenuCard';
import { FigureGrid } from '../reports/ReportCard';
import { merchantAccent, merchantDanger, merchantSuccess } from '../workspace/merchantColors';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { AvailabilityCard } from './AvailabilityCard';
import { BrandCard } from './BrandCard';
import { storeCopy } from './profile.copy';
import { businessIdentityOf, haveSameValues, type StoreProfile } from './storeProfile';
import type { StoreForm } from './useStoreForm';

/**
 * The cards are mounted from inside ReadView's render function, so `StoreCards` can rely on a
 * `stored` profile and needs no branch for a read that has not succeeded.
 */
export function StoreSection({ form }: { form: StoreForm }) {
  const { language } = useI18n();
  return (
    <ReadView read={form.read} failure={{ title: storeCopy[language].unread }}>
      {(stored) => <StoreCards stored={stored} form={form} />}
    </ReadView>
  );
}

function StoreCards({ stored, form }: { stored: StoreProfile; form: StoreForm }) {
  const { language } = useI18n();
  const copy = storeCopy[language];
  // Without a `before` in the form, `stored` stands in for it. The comparison with a colleague's
  // values then compares the profile with itself and finds no difference.
  const { changes, before = stored, isBusy, change } = form;
  // The order of the spreads matters: an edited key wins, and an untouched key follows each new
  // read. With a stored name "A", a stored address "B" and the changes { name: "C" }, the draft
  // has "C" and "B".
  const store = { ...stored, ...changes };
  const textsOf = textsIn(language, before, stored);
  // The limit is inclusive: at a width of 430 the refresh button sits in the card's body, at 431
  // in its action slot. The two conditions below exclude each other, so the button appears once.
  const isNarrow = useMerchantResponsive().contentWidth <= 430;
  const refresh = <Button kind="secondary" icon="refresh" label={copy.storeCard} onPress={form.discardChanges} />;

  function save() {
    // The keyboard would cover the message about the result.
    Keyboard.dismiss();
    return form.save();
  }

  // Availability and the figures get `stored`, because they report what holds now. The brand,
  // payment and identity cards get `store`, so that they show an edit before it is saved.
  return (
    <>
      <AvailabilityCard isOpen={stored.isOpen} form={form} />
      <Card title={copy.storeSection} subtitle={copy.storeSectionHint} action={!isNarrow && refresh}>
        {isNarrow && refresh}
      </Card>
      <StoreFigures store={stored} />
      <BrandCard
        store={store}
        pictures={form.pictures}
        isPictureUnsaved={Boolean(changes.logoUrl ?? changes.imageUrl)}
      />
      <PaymentAcceptance
        enabled={store.codEnabled}
        disabled={isBusy}
        // Says that the change is not saved yet: the switch above it takes effect at once, and users would expect the
        // same here.
        note={store.codEnabled === stored.codEnabled ? undefined : copy.cashUnsaved}
        onChange={(codEnabled) => change({ codEnabled })}
      />
      <Card title={copy.businessIdentity}>
        <TextField label={copy.storeName} value={store.name} onChangeText={(name) => change({ name })} />
        <TextField
          multiline
          label={copy.storeAddress}
          value={store.address}
          onChangeText={(address) => change({ address })}
        />
      </Card>
      <MenuCard entries={[{ icon: 'time-outline', label: copy.manageCatalogue, route: '/(merchant)/store' }]} />
      <ReplacedValues before={textsOf(before)} now={textsOf(stored)} next={textsOf(store)} />
      <CommandOutcome outcome={form.saved} isEdited={form.isEdited} />
      <Button
        label={copy.saveStore}
        disabled={isBusy}
        busy={form.pictures.isUploading}
        // If a colleague has changed the same values in the meantime, the button waits until the user could read them.
        agreesTo={haveSameValues(stored, before, changes) ? undefined : String(stored.record.version)}
        onPress={save}
      />
    </>
  );
}

/**
 * The values that a colleague may change at the same time, as texts by their label. A picture's text says only whose
 * picture it is.
 */
function textsIn(language: Language, before: StoreProfile, stored: StoreProfile) {
  // Fixes both reference profiles first and returns the function that describes one profile, so
  // that the three descriptions are measured against the same `before` and `stored`.
  const copy = storeCopy[language];
  return (store: StoreProfile) => {
    const picture = (key: 'logoUrl' | 'imageUrl') => {
      // This test must come first, or an untouched picture would count as someone else's. With
      // logo "a" before, "b" stored and "c" in the draft, the stored profile gives `otherPicture`
      // and the draft `yourPicture`. If the user has not picked a logo, the draft takes over "b"
      // and also gives `otherPicture`.
      if (store[key] === before[key]) return '';
      return store[key] === stored[key] ? copy.otherPicture : copy.yourPicture;
    };
    return {
      [copy.storeName]: store.name,
      [copy.storeAddress]: store.address,
      [copy.cash]: store.codEnabled ? copy.accepted : copy.refused,
      [copy.logo]: picture('logoUrl'),
      [copy.cover]: picture('imageUrl'),
    };
  };
}

function StoreFigures({ store }: { store: StoreProfile }) {
  const { language } = useI18n();
  const copy = storeCopy[language];
  const { isOpen, postalCodes, preparation } = store;
  const { min, max } = preparation;
  const count = (number: number) => formatCount(number, language);
  // Compares with undefined instead of testing for truth, so a minimum of 0 still counts: 0 and 20
  // give a range, while 20 without a maximum gives a dash.
  const isTimeKnown = min !== undefined && max !== undefined;
  return (
    <FigureGrid
      figures={[
        {
          icon: 'pulse-outline',
          label: copy.openState,
          value: isOpen ? copy.openStateOpen : copy.openStateClosed,
          tone: isOpen ? merchantSuccess : merchantDanger,
        },
        {
          icon: 'compass-outline',
          label: copy.serviceArea,
          value: postalCodes.length > 0 ? count(postalCodes.length) : '-',
          tone: commerceColors.info,
        },
        {
          icon: 'time-outline',
          label: copy.prepWindow,
          value: isTimeKnown ? localeValue(`${count(min)} - ${count(max)}`, language) : '-',
          tone: merchantAccent,
        },
        {
          icon: 'storefront-outline',
          label: copy.businessIdentity,
          value: businessIdentityOf(store, language) || copy.storeSection,
          tone: merchantAccent,
        },
      ]}
    />
  );
}
