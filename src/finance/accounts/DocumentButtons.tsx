import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { buttonRow } from '@/ui/widgets/buttonRow';
import { accountCopy } from './account.copy';
import { type AccountDocument, type DocumentFormat, documentFormats, useShareAccount } from './accountDocument';

const formats = Object.keys(documentFormats) as DocumentFormat[];

/** Hands a month or the account on view to another app. `subject` tells a screen reader which. */
export function DocumentButtons({ document, subject }: { document: AccountDocument; subject: string }) {
  const { language, palette } = useV2Look();
  const { share, isSharing } = useShareAccount();
  const [hasFailed, setHasFailed] = useState(false);

  async function hand(format: DocumentFormat) {
    setHasFailed(false);
    await share({ ...document, format }).catch(() => setHasFailed(true));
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
      {hasFailed && (
        <Text
          role="alert"
          accessibilityLiveRegion="polite"
          style={[styles.failure, localeText(language), { color: palette.red }]}
        >
          {accountCopy[language].downloadError}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  documents: { gap: 6 },
  failure: { ...font.semibold, fontSize: 13, lineHeight: 22 },
});
