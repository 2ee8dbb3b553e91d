/*
 * Edits one promotion in a sheet, or creates one when there is no stored record. On each render
 * the stored promotion is turned into a form, the user's changes are laid over it, and the result
 * is validated, summarised and compared with the version the user started from. Three versions
 * matter here: `before` is the starting point, `stored` is the newest one known, and `form` is
 * what would be saved. Pictures and targets reach the form through the same set() as typed text.
 * Saving sends a replace or create command, and the sheet closes only if that succeeds.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { PickerBox } from '@/ui/controls/Picker';
import { Sheet } from '@/ui/controls/Sheet';
import { SwitchRow } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { PromotionDateField } from '@/ui/widgets/PromotionDateField';
import { photoCopy } from '../catalogue/catalogue.copy';
import { useProductPhotos } from '../catalogue/useProductPhotos';
import { useSavedDraft } from '../editorDrafts';
import { PromotionPicture } from './PromotionPicture';
import { PromotionTargetPicker, type TargetKind } from './PromotionTargetPicker';
import {
  MAX_COUPON_CODE_LENGTH,
  MAX_DESCRIPTION_LENGTH,
  MAX_NAME_LENGTH,
  type MerchantPromotionSnapshot,
  type PromotionScope,
  promotionScopes,
  promotionTypes,
  promotionValues,
} from './promotion';
import { type EditedPromotion, promotionDraft } from './promotionDraft';
import { contentsOf, type MerchantPromotionForm, readPromotionForm, scopeOf, toForm } from './promotionForm';
import { explainPromotionRefusal } from './promotionRefusal';
import { promotionEditorCopy, promotionFaultCopy, promotionScopeCopy, promotionTypeCopy } from './promotions.copy';
import { usePromotionCommand } from './promotions.queries';
import { namesTakenOut, promotionTexts, targetNames, unitOf } from './promotionTexts';

type PromotionEditorProps = { edited: EditedPromotion; promotions: MerchantPromotionSnapshot; onClose: () => void };

/**
 * Compared by reference to tell whether the user has changed anything, so it must stay one shared
 * object. Another empty object would count as a change.
 */
const NOTHING_CHANGED: Partial<MerchantPromotionForm> = {};

/**
 * Creates or changes a promotion. The state holds only what the user has changed, not a copy of the promotion, so that
 * untouched fields show what a colleague saves in the meantime.
 */
export function PromotionEditor({ edited, promotions, onClose }: PromotionEditorProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const signals = useStatusColors();
  const copy = promotionEditorCopy[language];
  const { mutateAsync: send, isPending } = usePromotionCommand();

  const { catalog } = promotions;
  // Looks the record up in the current snapshot, so a colleague's save shows up here while the
  // editor is open. A new promotion has no record and finds nothing.
  const latest = promotions.promotions.find(({ id }) => id === edited.record?.id);
  // Falls back to the record the editor was opened with if the snapshot no longer contains it.
  // Undefined here means that a promotion is being created, and titles, validation and the command
  // all depend on that.
  const stored = latest ?? edited.record;
  // An existing promotion keeps its own currency, even if the snapshot's is different. Only a new
  // one takes the snapshot's.
  const currency = stored?.currencyCode ?? promotions.currencyCode;
  const { attempt, outcome, setOutcome } = useOutcome(copy.saveError, (refusal) =>
    explainPromotionRefusal(refusal, language),
  );

  // Starts from the changes of a draft if there are any. Once set() has run, this is a new object
  // for good, so typing a value back to what it was still counts as changed.
  const [changes, setChanges] = useState(edited.changes ?? NOTHING_CHANGED);
  /** The promotion as it was when the user began to change it. */
  const [before, setBefore] = useState(edited.isOutdated ? undefined : stored);
  // The draft holds the changes and the contents of the starting version, not the merged form.
  // Restored changes can thus be laid over whatever is stored by then.
  useSavedDraft(promotionDraft, {
    form: edited.form,
    recordId: edited.record?.id,
    before: contentsOf(before),
    changes,
  });
  // Turns true at the first attempt to save and stays so. Before that no faults are shown;
  // afterwards they follow the user's edits on every render.
  const [isChecked, setChecked] = useState(false);
  /** Products or categories that are being chosen. Undefined while their picker is closed. */
  const [picked, setPicked] = useFormDraft<{ kind: TargetKind; chosen: string[] } | undefined>(
    `targets of promotion ${edited.form}`,
    () => undefined,
  );

  // Every edit of the form passes through here. It clears the last outcome, since that message was
  // about the values before this edit.
  function set(changed: Partial<MerchantPromotionForm>) {
    setOutcome(undefined);
    // The starting version is fixed at the first edit, not when the sheet opens, so what a
    // colleague saved before then does not count as replaced. With the target picker open,
    // openPicker has already fixed it, and it must not move forward when the choice is confirmed.
    if (changes === NOTHING_CHANGED && !picked) setBefore(stored);
    // Merges into the latest state, so two calls before the next render keep both of their fields.
    setChanges((now) => ({ ...now, ...changed }));
  }
  // A finished upload only sets the URL in the form. The promotion itself changes when the user
  // saves.
  const photos = useProductPhotos(`of promotion ${stored?.id ?? 'new'}`, 1, (imageUrl) => set({ imageUrl }));

  // Changed fields win and the others come from the stored version. If the user sets the
  // percentage to 15 and a colleague then renames the promotion, the form shows the new name
  // together with 15.
  const form = { ...toForm(stored, catalog), ...changes };
  // Decides whether targets can be picked, and which kind. It is derived from the whole form,
  // while the scope chips show form.appliesTo directly.
  const scope = scopeOf(form);
  // Holds either faults or the input to send, never a half-valid result. It is computed on every
  // render, so save() can use it directly.
  const read = readPromotionForm(form, { currency, isNew: stored === undefined });
  const faults = isChecked && 'faults' in read ? read.faults : {};
  const faultText = (field: keyof MerchantPromotionForm) =>
    faults[field] && promotionFaultCopy[language][faults[field]];
  // The footer has room for one message, so it takes the first fault in the order in which the
  // reader listed them. The fields still show their own.
  const [firstFault] = Object.values(faults);
  // A picture whose upload failed is shown in the form, but would not be saved with the promotion.
  const hasUnsent = isChecked && photos.uploads.length > 0 && !photos.isUploading;
  // A faulty field comes before an unsent picture. Either one hides the outcome of the last
  // command in the footer.
  const obstacle = firstFault ? promotionFaultCopy[language][firstFault] : hasUnsent && photoCopy[language].notSent;
  const textsOf = (shown: MerchantPromotionForm) => promotionTexts(shown, { language, currency, catalog });
  const texts = textsOf(form);
  const takenOut = namesTakenOut(stored, form, catalog, language);
  // Compares contents, not objects, so a reload that brings the same promotion again does not
  // count as a replacement.
  const isReplacing = contentsOf(stored) !== contentsOf(before);

  // Opens the picker at once for a scope that needs targets. Closing it without confirming keeps
  // the new scope, with the targets the form already had.
  function chooseScope(appliesTo: PromotionScope) {
    set({ appliesTo });
    if (appliesTo !== 'STORE_WIDE') openPicker(appliesTo);
  }

  function openPicker(kind: TargetKind) {
    // The choice below is copied from the form as it is now, so the starting version has to date
    // from this moment too. A colleague's save while the picker is open is then noticed.
    if (changes === NOTHING_CHANGED) setBefore(stored);
    // The picker works on its own list, and the form keeps its targets until the choice is
    // confirmed.
    setPicked(() => ({ kind, chosen: kind === 'PRODUCT' ? form.productIds : form.categoryIds }));
  }
  const closePicker = () => setPicked(() => undefined);

  // Marks the form as checked before any return, so that a refused attempt shows its reasons.
  async function save() {
    setChecked(true);
    if ('faults' in read) return;
    // Stops for a running upload as well as a failed one. Saving now would send the picture URL
    // from before the upload.
    if (photos.uploads.length > 0) return;
    const { input } = read;
    // A replace command carries the stored version this form was built on as `seen`. A create
    // command carries the id of the form instead, since there is no record yet.
    const command = stored
      ? ({ kind: 'replace', seen: stored, input } as const)
      : ({ kind: 'create', form: edited.form, input } as const);
    // After a failure the sheet stays open with all changes, and useOutcome supplies the message
    // for the footer.
    if (!(await attempt(() => send(command)))) return;
    premiumToast(copy.saveDone);
    onClose();
  }

  // Closes without asking only if nothing was edited and no upload is running or failed. Otherwise
  // onClose is left to the discard dialog.
  function close() {
    if (changes === NOTHING_CHANGED && photos.uploads.length === 0) return onClose();
    confirmDiscard(language, onClose);
  }

  const field = (name: 'name' | 'description' | 'couponCode') => ({
    label: copy[name],
    value: form[name],
    // Writes this one field only, so the others go on following the stored version.
    onChangeText: (text: string) => set({ [name]: text }),
    error: faultText(name),
  });
  // The unit decides the keyboard: percentages take decimals, names ending in "Qty" take a count,
  // and everything else is an amount. The same unit is shown behind the field.
  const valueField = (name: (typeof promotionValues)['PERCENT'][number] | 'minSubtotal') => ({
    label: copy[name],
    // A stored percentage, such as a third, may have more decimals than an amount.
    ...(unitOf(name, currency, language) === '%'
      ? { keyboardType: 'decimal-pad' as const }
      : { number: name.endsWith('Qty') ? ('count' as const) : ('amount' as const) }),
    value: form[name],
    onChangeText: (text: string) => set({ [name]: text }),
    trailing: unitOf(name, currency, language),
    error: faultText(name),
  });
  const quiet = [styles.note, { color: theme.textSecondary }];
  // A store-wide scope falls to the product side in these two lines. That has no effect, because
  // the box that uses them is hidden then.
  const targets = scope === 'CATEGORY' ? form.categoryIds : form.productIds;
  const targetsName = scope === 'CATEGORY' ? copy.categories : copy.products;

  // The footer compares three sets of texts: the starting version, the stored one and the one
  // about to be saved. The review card lists the last of these, leaving out entries whose text is
  // "-".
  return (
    <Sheet
      visible
      title={stored ? copy.editTitle : copy.createTitle}
      onClose={close}
      busy={isPending}
      style={styles.sheet}
      footer={
        <View style={styles.footer}>
          <ReplacedValues
            before={textsOf(toForm(before, catalog))}
            now={textsOf(toForm(stored, catalog))}
            next={texts}
          />
          {takenOut !== '' && (
            <Text accessibilityLiveRegion="polite" style={[styles.note, { color: signals.warning }]}>
              {`${copy.takesOut} ${takenOut}`}
            </Text>
          )}
          <CommandOutcome outcome={obstacle ? { text: obstacle, isDone: false } : outcome} isEdited={false} />
          <Button
            label={stored ? copy.update : copy.create}
            busy={photos.isUploading}
            // The button waits until the user could read what a colleague has changed in the meantime, and which
            // targets the promotion would lose.
            agreesTo={isReplacing || takenOut ? `${contentsOf(stored)} ${takenOut}` : undefined}
            onPress={save}
          />
        </View>
      }
    >
      <Card small title={copy.campaign}>
        <TextField {...field('name')} maxLength={MAX_NAME_LENGTH} />
        {form.type === 'COUPON' && (
          <TextField
            {...field('couponCode')}
            maxLength={MAX_COUPON_CODE_LENGTH}
            direction="ltr"
            autoCapitalize="characters"
          />
        )}
        <PromotionPicture url={form.imageUrl} photos={photos} fault={faultText('imageUrl')} />
        <TextField {...field('description')} maxLength={MAX_DESCRIPTION_LENGTH} optional multiline />
      </Card>
      <Card small title={copy.type}>
        <ChoiceChips
          label={copy.type}
          choices={promotionTypes.map((key) => ({ key, label: promotionTypeCopy[language][key] }))}
          chosen={form.type}
          onChoose={(type) => set({ type })}
        />
      </Card>
      <Card small title={copy.values}>
        {promotionValues[form.type].map((name) => (
          <TextField key={name} {...valueField(name)} />
        ))}
        {form.type === 'FREE_DELIVERY' && <Text style={quiet}>{copy.deliveryCosts}</Text>}
        <TextField {...valueField('minSubtotal')} optional />
      </Card>
      <Card small title={copy.appliesTo}>
        {form.type === 'FREE_DELIVERY' ? (
          <Text style={quiet}>{copy.wholeDelivery}</Text>
        ) : (
          <ChoiceChips
            label={copy.appliesTo}
            choices={promotionScopes.map((key) => ({ key, label: promotionScopeCopy[language][key] }))}
            chosen={form.appliesTo}
            onChoose={chooseScope}
          />
        )}
        {scope !== 'STORE_WIDE' && (
          <PickerBox
            label={`${targetsName} (${formatCount(targets.length, language)})`}
            chosen={targetNames(form, catalog, language)}
            placeholder={copy.chooseTargets}
            error={faultText(scope === 'CATEGORY' ? 'categoryIds' : 'productIds')}
            onPress={() => openPicker(scope)}
          />
        )}
      </Card>
      <Card small title={copy.schedule}>
        <Text style={quiet}>{copy.scheduleHint}</Text>
        <PromotionDateField
          startsWith="beginOfDay"
          label={copy.startAt}
          value={form.startAt}
          onChange={(startAt) => set({ startAt })}
        />
        <PromotionDateField
          startsWith="endOfDay"
          label={copy.endAt}
          value={form.endAt}
          onChange={(endAt) => set({ endAt })}
        />
        {faults.endAt && (
          <Text role="alert" style={[styles.note, { color: colors.error }]}>
            {faultText('endAt')}
          </Text>
        )}
      </Card>
      <Card small title={copy.control}>
        <SwitchRow
          label={copy.stacking}
          value={form.allowsStacking}
          onChange={(allowsStacking) => set({ allowsStacking })}
        />
        <SwitchRow label={copy.active} value={form.isActive} onChange={(isActive) => set({ isActive })} />
      </Card>
      <Card small title={copy.review}>
        {Object.entries(texts)
          .filter(([, text]) => text !== '-')
          .map(([name, text]) => (
            <Text key={name} style={quiet}>{`${name}: ${localeValue(text, language)}`}</Text>
          ))}
      </Card>
      {picked && (
        <PromotionTargetPicker
          {...picked}
          catalog={catalog}
          onChoose={(choose) => setPicked((last) => last && { ...last, chosen: choose(last.chosen) })}
          onConfirm={() => {
            // `picked` is still set during this call, so set() keeps the starting version from
            // openPicker. Only the list of the picked kind is written, and the other kind keeps
            // its targets.
            set(picked.kind === 'PRODUCT' ? { productIds: picked.chosen } : { categoryIds: picked.chosen });
            closePicker();
          }}
          onClose={closePicker}
        />
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 680 },
  footer: { gap: 12 },
  note: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
