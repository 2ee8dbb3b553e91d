/*
 * Lets the merchant pick one of the preset preparation times and saves it. The highlighted chip is
 * the user's choice or, before there is one, the stored time, so the read is not copied into
 * state. A failed save is told in the footer and leaves the sheet open; a successful one shows a
 * toast and closes it.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { preparationCopy } from './catalogue.copy';
import { usePreparationTime, useSavePreparationTime } from './catalogue.queries';
import { getPreparationRangeLabel, preparationTimePresets } from './preparationTime';

/** Sets the usual preparation time that the store's customers see. */
export function PreparationSheet({ onClose }: { onClose: () => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = preparationCopy[language];
  const stored = usePreparationTime();
  const { mutateAsync: save, isPending } = useSavePreparationTime();
  const { attempt, outcome } = useOutcome(copy.error);
  // Key of the chip the user tapped. While it is undefined, a stored time that arrives late or is
  // read again still decides which chip is highlighted.
  const [chosen, setChosen] = useState<string>();
  // The key is `min` as text, so two presets must not share the same `min`.
  const choices = preparationTimePresets.map((time) => ({
    key: String(time.min),
    label: getPreparationRangeLabel(time, language),
  }));
  // With a stored `min` of 20 and no choice yet, this finds the preset whose key is `20`. It is
  // undefined while the stored time is being read, or when no preset has that `min`; the save
  // button is then disabled.
  const time = preparationTimePresets.find(({ min }) => String(min) === (chosen ?? String(stored.data?.min)));

  async function submit() {
    if (!time || !(await attempt(() => save(time)))) return;
    premiumToast(copy.saved);
    onClose();
  }

  return (
    <Sheet
      visible
      title={copy.preparationTime}
      onClose={onClose}
      busy={isPending}
      style={styles.sheet}
      footer={
        <>
          <CommandOutcome outcome={outcome} isEdited={false} />
          <Button label={copy.save} disabled={!time} onPress={submit} />
        </>
      }
    >
      <Text style={[styles.hint, { color: theme.textSecondary }]}>{copy.hint}</Text>
      <ReadView read={stored} failure={{ title: copy.loadError }}>
        {() => (
          <ChoiceChips
            label={copy.preparationTime}
            choices={choices}
            chosen={time && String(time.min)}
            disabled={isPending}
            onChoose={setChosen}
          />
        )}
      </ReadView>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 680 },
  hint: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
