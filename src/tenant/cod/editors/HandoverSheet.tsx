/*
 * Takes the batch that `useCreatedBatch` holds and shows its id, expected amount and handover
 * code, or nothing while there is no batch. Leaving passes null to `keep`. If the code is needed
 * for the receipt, the sheet's own close asks first, while the button at the bottom closes at once
 * and then calls `onDone`.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { CodButton, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { font } from '@/ui/theme/fonts';
import { isDirectDeposit } from '../cashNetwork';
import { useCreatedBatch } from '../cashNetwork.queries';
import { batchSheetsCopy } from '../codEditors.copy';

/**
 * Shows the handover code of a new batch. The code cannot be read again, so the sheet stays until the user closes it.
 */
export function HandoverSheet({ onDone }: { onDone: () => void }) {
  const { language, palette } = useCodUI();
  const copy = batchSheetsCopy[language];
  const { value: created, keep } = useCreatedBatch();
  if (!created) return null;
  const close = () => keep(null);
  // `ReceiveEditor` uses the same test: a direct deposit can be confirmed without a code, so this
  // sheet then closes without a warning.
  const needsPin = !isDirectDeposit(created.batch.destinationType);

  // Going back leaves the batch in place and the code on screen. Agreeing runs `close` alone, so
  // `onDone` is not called on this path.
  function askToClose() {
    const buttons = [
      { text: copy.backToPin, style: 'cancel' as const },
      { text: copy.close, agreesTo: copy.closeBody, onPress: close },
    ];
    premiumAlert(copy.closeTitle, copy.closeBody, buttons, { variant: 'warning' });
  }

  return (
    <CodSheet title={copy.handoverTitle} onClose={needsPin ? askToClose : close}>
      <CodText selectable>{created.batch.id}</CodText>
      <CodMoney exact label={copy.expected} amount={created.batch.expected} />
      <CodText muted>{copy.pin}</CodText>
      <Text selectable style={[styles.pin, { color: palette.text }]}>
        {created.handoverPin}
      </Text>
      {needsPin && <CodText>{copy.closeBody}</CodText>}
      <CodText muted>{copy.pinNote}</CodText>
      <CodButton
        // A second press on "Create batch" would otherwise close the sheet before the code was read.
        agreesTo={created.batch.id}
        label={copy.done}
        onPress={() => {
          close();
          onDone();
        }}
      />
    </CodSheet>
  );
}

/**
 * The code runs left to right even where the layout runs right to left.
 */
const styles = StyleSheet.create({
  pin: { ...font.bold, fontSize: 32, lineHeight: 48, letterSpacing: 6, textAlign: 'center', writingDirection: 'ltr' },
});
