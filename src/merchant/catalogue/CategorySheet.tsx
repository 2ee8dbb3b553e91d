/*
 * Lets the merchant add, rename and archive categories in one sheet. The text field serves two
 * modes, told apart by `begun`: without it, saving creates a category, and with it, saving renames
 * that one. Every command passes through `carryOut`, which reports the outcome and resets the
 * field after a success. All of them share one mutation, so while one is running the whole sheet
 * counts as busy.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MerchantCategory } from '@/business/catalogue/categories.api';
import { localizedMerchantCategoryName } from '@/catalogue/categories/categoryNames';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { type IconName, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { catalogScreenCopy, categoryManagerCopy } from './catalogue.copy';
import { type CategoryCommand, useCategoryCommand, useMerchantCategories } from './catalogue.queries';
import { MAX_NAME_LENGTH } from './productForm';

/** The store's product categories. The same text field creates a category and renames one. */
export function CategorySheet({ onClose }: { onClose: () => void }) {
  const { language } = useI18n();
  const copy = categoryManagerCopy[language];
  const categories = useMerchantCategories();
  const { mutateAsync: send, isPending } = useCategoryCommand();
  const { attempt, outcome, setOutcome } = useOutcome(copy.title);
  const [name, setName] = useState('');
  /** The category being renamed, as it was when the user began. Undefined while the field is for a new category. */
  const [begun, setBegun] = useState<MerchantCategory>();
  // Identifies one filled-in form, not one attempt. It stays the same when creating fails, so a
  // second try is sent under the same id, and it is replaced only after a success. `randomUuid` is
  // passed uncalled, so React runs it just for the first render.
  const [formId, setFormId] = useState(randomUuid);
  // The newest version of the category from the list. If the list is not there or no longer holds
  // the category, the version from the beginning is used, so the sheet does not slip from renaming
  // into creating while the user types.
  const renamed = begun && (categories.data?.find(({ id }) => id === begun.id) ?? begun);

  // Without an argument it returns the field to creating, with one it starts a rename. It leaves
  // `outcome` alone, so the message about a command that has just succeeded is not wiped by the
  // reset that follows it.
  function begin(category?: MerchantCategory) {
    // Fills in the stored name, not the localized one that the row displays, because the stored
    // name is what a rename replaces.
    setName(category?.name ?? '');
    setBegun(category);
  }

  async function carryOut(command: CategoryCommand, done: string) {
    // After a failure nothing below runs: the typed name, the mode and the form id stay as they
    // are for another try.
    if (!(await attempt(() => send(command), done))) return;
    if (command.kind === 'create') setFormId(randomUuid());
    // A finished create or rename always clears the field. An archive does so only if it removed
    // the category being renamed: while A is being renamed, archiving B leaves the text for A
    // untouched.
    if (command.kind !== 'archive' || command.seen.id === begun?.id) begin();
  }

  function save() {
    // Spaces around the name are dropped, so " Tea " is saved as "Tea", and a name made up of
    // spaces counts as missing. That is reported here without sending anything.
    const wanted = name.trim();
    if (!wanted) return setOutcome({ text: copy.nameRequired, isDone: false });
    return renamed
      ? carryOut({ kind: 'rename', seen: renamed, name: wanted }, copy.updated)
      : carryOut({ kind: 'create', form: formId, name: wanted }, copy.created);
  }

  // Only asks. The command is sent from the destructive button, with the category as it was when
  // its row was tapped.
  function archive(seen: MerchantCategory) {
    premiumAlert(
      copy.archiveTitle,
      copy.archiveBody,
      [
        { text: copy.cancel, style: 'cancel' },
        {
          text: copy.archive,
          style: 'destructive',
          onPress: () => void carryOut({ kind: 'archive', seen }, copy.archived),
        },
      ],
      { detail: localizedMerchantCategoryName(seen.name, language) },
    );
  }

  // While renaming, Cancel stands beside Save and each takes half of the row. Otherwise Add has
  // the row to itself.
  const button = { style: inButtonRow(renamed ? 2 : 1) };
  return (
    <Sheet
      visible
      title={copy.title}
      onClose={onClose}
      busy={isPending}
      style={styles.sheet}
      footer={
        <View style={styles.footer}>
          <TextField
            label={copy.name}
            hint={copy.nameHint}
            value={name}
            onChangeText={(typed) => {
              // A message belongs to the last command, so it goes as soon as the user types again.
              // This is also why `CommandOutcome` can be given a fixed `isEdited={false}`.
              setOutcome(undefined);
              setName(typed);
            }}
            maxLength={MAX_NAME_LENGTH}
            onSubmit={save}
          />
          <CommandOutcome outcome={outcome} isEdited={false} />
          <View style={buttonRow}>
            {renamed && <Button {...button} kind="secondary" label={copy.cancel} onPress={() => begin()} />}
            <Button
              {...button}
              label={renamed ? copy.save : copy.add}
              busy={isPending}
              // If a colleague has renamed the category in the meantime, the button waits until the user could read
              // that name.
              agreesTo={renamed?.updatedAt === begun?.updatedAt ? undefined : renamed?.updatedAt}
              onPress={save}
            />
          </View>
        </View>
      }
    >
      <ReadView
        read={categories}
        failure={{ title: catalogScreenCopy[language].categoryLoadError }}
        empty={<EmptyState icon="albums-outline" title={copy.none} />}
      >
        {(list) =>
          list.map((category) => (
            <CategoryRow
              key={category.id}
              name={localizedMerchantCategoryName(category.name, language)}
              isChosen={category.id === begun?.id}
              busy={isPending}
              onRename={() => begin(category)}
              onArchive={() => archive(category)}
            />
          ))
        }
      </ReadView>
    </Sheet>
  );
}

type CategoryRowProps = {
  name: string;
  isChosen: boolean;
  /**
   * Blocks both buttons of each row while a command is running, so no second one can start from
   * the list.
   */
  busy: boolean;
  onRename: () => void;
  onArchive: () => void;
};

function CategoryRow({ name, isChosen, busy, onRename, onArchive }: CategoryRowProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const copy = categoryManagerCopy[language];
  // A plain function that returns an element, not a component, so it can use the row's name, busy
  // state and styles directly. The name in the label tells apart the buttons of different rows for
  // a screen reader.
  const action = (icon: IconName, label: string, color: string, onPress: () => void) => (
    <ActionPressable label={`${label}: ${name}`} disabled={busy} onPress={onPress} style={styles.action}>
      <Ionicons name={icon} size={20} color={color} />
    </ActionPressable>
  );
  return (
    <View style={[styles.row, { borderColor: isChosen ? theme.tint : theme.border }]}>
      <Text numberOfLines={2} style={[styles.name, { color: theme.text }]}>
        {name}
      </Text>
      {action('create-outline', copy.edit, theme.text, onRename)}
      {action('archive-outline', copy.archive, colors.error, onArchive)}
    </View>
  );
}

/**
 * `flex: 1` on the name makes long names wrap instead of pushing the two icons out of the row.
 * `paddingStart` follows the reading direction, so the inset is also right in a right-to-left
 * language.
 */
const styles = StyleSheet.create({
  sheet: { maxWidth: 680 },
  footer: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', paddingStart: 14, borderWidth: 1, borderRadius: 16 },
  name: { ...font.medium, flex: 1, paddingVertical: 10, fontSize: 14, lineHeight: 22 },
  action: { alignItems: 'center', justifyContent: 'center' },
});
