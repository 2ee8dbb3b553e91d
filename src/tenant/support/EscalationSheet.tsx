/*
 * Shows a sheet with one text field and hands the trimmed reason to `onEscalate`. The parent
 * decides when the sheet is visible and busy; the typed text lives in a form draft here, and is
 * emptied once the parent reports success.
 */
import { StyleSheet } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { supportActionCopy } from '@/tickets/tickets.copy';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { deskCopy, escalationCopy } from './desk.copy';

type EscalationSheetProps = {
  ticketId: string;
  visible: boolean;
  isBusy: boolean;
  onClose: () => void;
  /** Resolves to whether the ticket was escalated. The reason is kept until then. */
  onEscalate: (reason: string) => Promise<boolean>;
};

/**
 * Serves both as the first value of the draft and as the update that empties it.
 */
const noReason = () => '';

/** Asks for a reason and passes a ticket on to the platform. */
export function EscalationSheet({ ticketId, visible, isBusy, onClose, onEscalate }: EscalationSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = escalationCopy[language];
  // The id in the key gives each ticket a draft of its own.
  const [reason, setReason] = useFormDraft(`reason to escalate ${ticketId}`, noReason);

  async function escalate() {
    // The reason is optional, so spaces alone are sent as ''. If the promise gives false or
    // rejects, the draft keeps the text as typed.
    if (await onEscalate(reason.trim())) setReason(noReason);
  }

  return (
    <Sheet
      visible={visible}
      title={copy.title}
      busy={isBusy}
      onClose={onClose}
      footer={<Button label={deskCopy[language].escalate} disabled={isBusy} onPress={escalate} />}
    >
      <Text style={[styles.text, { color: theme.textSecondary }]}>{copy.explanation}</Text>
      <TextField
        multiline
        label={copy.reason}
        hint={supportActionCopy[language].readByReporter}
        maxLength={1_000}
        disabled={isBusy}
        value={reason}
        onChangeText={(typed) => setReason(() => typed)}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 14, lineHeight: 23 } });
