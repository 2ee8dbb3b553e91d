/*
 * Creates or changes one product in a sheet, by laying the user's changes over the latest stored
 * product. Each render builds the form from the two, checks it and shows it; a finished photo
 * upload enters the same changes as typed text does. The changes are kept as a draft, together
 * with the contents the user began from. If the stored contents have moved away from those, the
 * footer shows what a save would replace. Saving sends a change when there is a stored product and
 * a create command otherwise.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { reasonBesidesChange } from '@/ui/commands/commandFailure';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Picker } from '@/ui/controls/Picker';
import { Section } from '@/ui/controls/Section';
import { Sheet } from '@/ui/controls/Sheet';
import { SwitchRow } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSavedDraft } from '../editorDrafts';
import { catalogScreenCopy, categoryManagerCopy, photoCopy, productCopy } from './catalogue.copy';
import { useMerchantCategories, useMerchantProducts, useProductCommand, useStoreCurrency } from './catalogue.queries';
import { ProductPhotos } from './ProductPhotos';
import { ProductPricePreview } from './ProductPricePreview';
import { contentsOf } from './productCommands';
import { type EditedProduct, productDraft } from './productDraft';
import { categoryNames } from './productFilters';
import {
  MAX_NAME_LENGTH,
  MAX_PHOTOS,
  type ProductChanges,
  type ProductFormState,
  readProductForm,
  toFormState,
  withChanges,
  withPhoto,
} from './productForm';
import { useProductPhotos } from './useProductPhotos';

type ProductEditorProps = { edited: EditedProduct; onClose: () => void; onManageCategories: () => void };

/**
 * One shared object, so that comparing by identity tells an untouched form. Text that is typed and
 * then put back still counts as a change, because each edit makes a new object.
 */
const NOTHING_CHANGED: ProductChanges = {};

/**
 * Creates or changes a product. The state holds only what the user has changed, not a copy of the product, so that
 * untouched fields show what a colleague saves in the meantime.
 */
export function ProductEditor({ edited, onClose, onManageCategories }: ProductEditorProps) {
  const { form: formId, record: product } = edited;
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = productCopy[language];
  const products = useMerchantProducts();
  const categories = useMerchantCategories();
  const storeCurrency = useStoreCurrency();
  const { mutateAsync: send, isPending } = useProductCommand();

  // A new read of the list brings a colleague's changes in here. The product the editor was opened
  // with stands in until the list is there, and after the product has left it. For a new product
  // both are undefined.
  const latest = products.data?.find(({ id }) => id === product?.id);
  const stored = latest ?? product;
  // A list that has not been read yet does not mean that the product was deleted, and a new
  // product cannot be gone.
  const isGone = product !== undefined && products.data !== undefined && !latest;
  const title = product ? copy.editTitle : copy.createTitle;
  const { attempt, outcome, setOutcome } = useOutcome(copy.saveError, (refusal) =>
    reasonBesidesChange(refusal, language),
  );

  // Changes from a kept draft go on where the user stopped.
  const [changes, setChanges] = useState(edited.changes ?? NOTHING_CHANGED);
  /** The product as it was when the user began to change it. */
  const [before, setBefore] = useState(edited.isOutdated ? undefined : stored);
  // The contents are kept and compared, not the version: a sale can renew the version without
  // touching anything that is edited here.
  useSavedDraft(productDraft, { form: formId, recordId: product?.id, before: contentsOf(before), changes });
  // Faults stay hidden until the first attempt to save, and from then on follow the typing.
  const [isChecked, setChecked] = useState(false);

  // Applies one change. The earlier outcome goes, because it was about other input. The first
  // change also fixes the product to compare with: if a colleague raises 50000 to 70000 before the
  // user types anything, 70000 is the starting point and there is nothing to warn of. The change
  // is passed as a function, so that an upload which ends later adds its photo to the newest
  // changes and not to those of an older render.
  function edit(change: (now: ProductChanges) => ProductChanges) {
    setOutcome(undefined);
    if (changes === NOTHING_CHANGED) setBefore(stored);
    setChanges(change);
  }
  const set = (changed: ProductChanges) => edit((now) => ({ ...now, ...changed }));

  const form = withChanges(toFormState(stored), changes);
  // Uploads may fill the places that the form's photos leave free. Each finished one arrives here
  // as a URL and becomes a change like any other.
  const uploads = useProductPhotos(formId, MAX_PHOTOS - form.photos.length, (url) =>
    edit((now) => withPhoto(now, 'add', url)),
  );
  // Holds either `faults` or the `input` to send, and is worked out again in each render.
  const read = readProductForm(form);
  const faults = isChecked && 'faults' in read ? read.faults : {};
  const faultText = (field: keyof ProductFormState) => faults[field] && copy[faults[field]];
  // The footer has room for one fault; the fields show their own.
  const [firstFault] = Object.values(faults);
  // A photo whose upload failed is shown in the form, but would not be saved with the product.
  const hasUnsent = isChecked && uploads.uploads.length > 0 && !uploads.isUploading;
  const fault = firstFault ? copy[firstFault] : hasUnsent && photoCopy[language].notSent;
  // A deleted product comes before any fault, since mending a field would not help. Either one
  // takes the place of the last outcome in the footer.
  const obstacle = isGone ? copy.gone : fault;

  const names = categoryNames(categories.data ?? [], language);
  const options = [...names].map(([id, label]) => ({ id, label }));
  // Turns a form into labelled texts, so that the product as begun from, as stored now and as
  // typed can be compared line by line: a stored 70000 and a typed 80000 are told under the label
  // of the base price. Empty descriptions and unknown categories become a dash. Photos are not
  // among these texts.
  const textsOf = (shown: ProductFormState) => ({
    [copy.productName]: shown.name.trim(),
    [copy.category]: names.get(shown.categoryId) ?? '-',
    [copy.description]: shown.description.trim() || '-',
    [copy.basePrice]: shown.price,
    [copy.activeProduct]: shown.isActive ? copy.yes : copy.no,
  });

  // `setChecked` comes before the return, otherwise a refused save would show no reason. An upload
  // that is still listed stops the save, whether it is being sent or has failed, because its photo
  // is not in the input yet.
  async function save() {
    setChecked(true);
    if ('faults' in read || uploads.uploads.length > 0) return;
    const { input } = read;
    // `seen` is the latest stored product, not the one the editor was opened with. The form id
    // stays the same however often the user tries to create, so repeated attempts belong to one
    // form.
    const command = stored
      ? ({ kind: 'change', seen: stored, input } as const)
      : ({ kind: 'create', form: formId, input } as const);
    if (!(await attempt(() => send(command)))) return;
    premiumToast(stored ? copy.productUpdated : copy.productCreated);
    onClose();
  }

  // Uploads are asked about as well, since they are not part of `changes` until they are finished
  // and would be lost unnoticed.
  function close() {
    if (changes === NOTHING_CHANGED && uploads.uploads.length === 0) return onClose();
    confirmDiscard(language, onClose);
  }

  return (
    <Sheet
      visible
      title={title}
      onClose={close}
      busy={isPending}
      style={styles.sheet}
      footer={
        <View style={styles.footer}>
          <ReplacedValues
            before={textsOf(toFormState(before))}
            now={textsOf(toFormState(stored))}
            next={textsOf(form)}
          />
          <CommandOutcome outcome={obstacle ? { text: obstacle, isDone: false } : outcome} isEdited={false} />
          <Button
            label={uploads.isUploading ? copy.uploading : copy.saveProduct}
            busy={uploads.isUploading}
            disabled={isGone}
            // If a colleague has changed the product in the meantime, the button waits until the user could read the
            // changes.
            agreesTo={contentsOf(stored) === contentsOf(before) ? undefined : contentsOf(stored)}
            onPress={save}
          />
        </View>
      }
    >
      <Section title={copy.imagery}>
        <ProductPhotos
          photos={form.photos}
          uploads={uploads}
          fault={faultText('photos')}
          onPutFirst={(url) => edit((now) => withPhoto(now, 'putFirst', url))}
          onRemove={(url) => edit((now) => withPhoto(now, 'remove', url))}
        />
      </Section>
      <Section title={copy.details}>
        <TextField
          label={copy.productName}
          value={form.name}
          onChangeText={(name) => set({ name })}
          maxLength={MAX_NAME_LENGTH}
          error={faultText('name')}
        />
        <Picker
          label={copy.category}
          placeholder={copy.chooseCategory}
          options={options}
          value={form.categoryId}
          onChange={(categoryId) => set({ categoryId })}
          error={categories.isError ? catalogScreenCopy[language].categoryLoadError : faultText('categoryId')}
        />
        {categories.data?.length === 0 && (
          <>
            <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.noCategories}</Text>
            <Button kind="secondary" label={categoryManagerCopy[language].title} onPress={onManageCategories} />
          </>
        )}
        <TextField
          label={copy.description}
          value={form.description}
          onChangeText={(description) => set({ description })}
          optional
          multiline
        />
      </Section>
      <Section title={copy.pricing}>
        <TextField
          label={copy.basePrice}
          number="amount"
          value={form.price}
          onChangeText={(price) => set({ price })}
          error={faultText('price')}
          trailing={
            <Text style={[styles.note, { color: theme.textSecondary }]}>
              {currencyLabel(stored?.currency ?? storeCurrency, language)}
            </Text>
          }
        />
        <ProductPricePreview price={form.price} productId={product?.id} />
      </Section>
      <Section title={copy.availability}>
        <SwitchRow label={copy.activeProduct} value={form.isActive} onChange={(isActive) => set({ isActive })} />
      </Section>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 680 },
  footer: { gap: 12 },
  note: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
