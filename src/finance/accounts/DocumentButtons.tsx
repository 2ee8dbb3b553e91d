import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { reasonForPeople } from '@/core/apiError';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import type { Outcome } from '@/ui/commands/useOutcome';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { accountCopy } from './account.copy';
import { type AccountDocument, type DocumentFormat, documentFormats, useShareAccount } from './accountDocument';

const formats = Object.keys(documentFormats) as DocumentFormat[];

/** Hands a month or the account on view to another app. `subject` tells a screen reader which. */
export function DocumentButtons({ document, subject }: { document: AccountDocument; subject: string }) {
  const { language, palette } = useV2Look();
  const { share, isSharing } = useShareAccount();
  const [outcome, setOutcome] = useState<Outcome>();

  async function hand(format: DocumentFormat) {
    setOutcome(undefined);
    await share({ ...document, format }).catch((error) => {
      const reason = reasonForPeople(error);
      setOutcome({ text: [accountCopy[language].downloadError, reason].filter(Boolean).join('\n'), isDone: false });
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
            onPress={() => hand(format)}
            palette={palette}
            language={language}
          />
        ))}
      </View>
      <CommandOutcome outcome={outcome} isEdited={false} />
    </View>
  );
}

const styles = StyleSheet.create({ documents: { gap: 10 } });
