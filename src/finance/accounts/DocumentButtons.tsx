/*
 * Offers one button per document format and shares the document in the format pressed. All buttons
 * are disabled while a document is being shared. A failure ends up in `outcome` and is shown below
 * the buttons, while success leaves no message.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasApiErrorCode, reasonForPeople } from '@/core/apiError';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import type { Outcome } from '@/ui/commands/useOutcome';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { type AccountDocument, documentFormats, type FinancialExportFormat, useShareAccount } from './accountDocument';
import { financialCenterCopy } from './financialCenter.copy';

/**
 * `Object.keys` is typed as returning plain strings, hence the cast. The order of the keys is the
 * order of the buttons.
 */
const formats = Object.keys(documentFormats) as FinancialExportFormat[];

/** Buttons that share a document as PDF, Excel or CSV. `subject` names the document to screen readers. */
export function DocumentButtons({ document, subject }: { document: AccountDocument; subject: string }) {
  const { language } = useI18n();
  const { share, isSharing } = useShareAccount();
  const [outcome, setOutcome] = useState<Outcome>();

  // The old message goes first, so that it does not stand beside a new attempt. A failure of
  // `share` is caught here because the button does not handle the promise.
  async function shareAs(format: FinancialExportFormat) {
    setOutcome(undefined);
    await share({ ...document, format }).catch((error) => {
      const copy = financialCenterCopy[language];
      // A server may limit the number of transactions in a document. It need not say so in words.
      const isTooLong = 'filters' in document && hasApiErrorCode(error, 'VALIDATION');
      // A reason in words comes first, and the advice to choose a shorter period only fills in for
      // a missing one. With neither, `filter(Boolean)` drops the empty value and the message is a
      // single line.
      const reason = reasonForPeople(error, language) ?? (isTooLong && copy.shorterPeriod);
      setOutcome({ text: [copy.downloadError, reason].filter(Boolean).join('\n'), isDone: false });
    });
  }

  return (
    <View style={styles.documents}>
      <View style={buttonRow}>
        {formats.map((format) => (
          <V2Button
            key={format}
            kind="secondary"
            label={documentFormats[format].label}
            spokenLabel={`${documentFormats[format].label}: ${subject}`}
            disabled={isSharing}
            onPress={() => shareAs(format)}
          />
        ))}
      </View>
      <CommandOutcome outcome={outcome} isEdited={false} />
    </View>
  );
}

const styles = StyleSheet.create({ documents: { gap: 10 } });
