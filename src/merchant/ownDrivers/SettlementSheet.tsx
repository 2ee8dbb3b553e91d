/*
 * Lets a store choose how it pays its drivers and save that choice. The selection is a local
 * draft: it starts from mode, changes with the user's presses, and reaches the owner only through
 * onSave. The button is disabled while the draft equals mode, so an unchanged setting is not sent.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import { SettlementChoices } from '@/network/ownDrivers/SettlementChoices';
import type { SettlementMode } from '@/network/ownDrivers/storeDriver';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ownTeamCopy } from './ownDrivers.copy';

type SettlementSheetProps = {
  visible: boolean;
  /** How the store pays its drivers at present. */
  mode: SettlementMode;
  busy: boolean;
  /** Message about the last command. */
  outcome: ReactNode;
  onClose: () => void;
  onSave: (mode: SettlementMode) => unknown;
};

/** Sets how the store's own drivers are paid, except those with an agreement of their own. */
export function SettlementSheet({ visible, mode, busy, outcome, onClose, onSave }: SettlementSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ownDriverCopy[language];
  const [chosen, setChosen] = useState(mode);
  // Visibility at the previous render, kept to notice the moment of opening or closing.
  const [wasVisible, setWasVisible] = useState(visible);
  // Setting state during render makes React render again before it draws the children, so an old
  // draft is not seen on opening. The condition is needed: without it the renders would never end.
  // A change of mode while the sheet is open leaves the draft alone.
  if (visible !== wasVisible) {
    setWasVisible(visible);
    // Each time the sheet opens, the current mode is selected.
    if (visible) setChosen(mode);
  }
  return (
    <Sheet
      visible={visible}
      title={copy.settlement}
      busy={busy}
      onClose={onClose}
      footer={
        <View style={styles.actions}>
          {outcome}
          <Button
            label={busy ? ownTeamCopy[language].saving : copy.save}
            busy={busy}
            disabled={chosen === mode}
            onPress={() => onSave(chosen)}
          />
        </View>
      }
    >
      <SettlementChoices value={chosen} onChange={setChosen} disabled={busy} />
      <Text style={[styles.hint, { color: theme.textSecondary }]}>{copy.future}</Text>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  actions: { gap: 10 },
  hint: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
