/*
 * Offers a preview and a download of one uploaded file. Both buttons pass a function to the same
 * run, which gives it the tenant's session and turns a failure into an alert. A preview of a
 * picture puts the downloaded result into state, and the modal shows as long as that state is set.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { ApplicationDocument } from '@/accounts/applications/documents';
import { downloadPicture, openDocument, saveDocument } from '@/accounts/applications/documents.api';
import type { MobileSession } from '@/core/session/record';
import { useIsForeground } from '@/platform/useIsForeground';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { ExpandedProof } from '@/ui/proof/ExpandedProof';
import { useSession } from '@/ui/reads/useSession';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { documentsCopy } from './review.copy';

/** Looks at an uploaded file. Pictures stay within the app, and go from view with it. */
export function DocumentFile({ document, name }: { document: ApplicationDocument; name: string }) {
  const { language } = useI18n();
  const copy = documentsCopy[language];
  const session = useSession('tenant');
  const [picture, setPicture] = useState<string>();
  const isForeground = useIsForeground();
  // Setting state during render makes React render again before anything is shown. The test for a
  // picture ends this after one round, and the picture does not come back by itself when the app
  // returns to the foreground.
  if (picture && !isForeground) setPicture(undefined);
  const close = () => setPicture(undefined);

  // One guard serves both actions, so its busy flag disables the preview while a download runs,
  // and the reverse.
  const { onPress: run, busy } = useSinglePress(async (look: (reader: MobileSession) => Promise<unknown>) => {
    // Without a session a press does nothing, and no alert is shown.
    if (!session) return;
    await look(session).catch(() => premiumAlert(name, copy.notOpened, undefined, { variant: 'error' }));
  });
  const view = async (reader: MobileSession) => {
    // Returning the promise passes a failure on to the catch in run. Files other than pictures go
    // to openDocument and leave the modal closed.
    if (!document.mimeType.startsWith('image/')) return openDocument(reader, document);
    // A download that ends while the app is in the background is dropped by the check during
    // render.
    setPicture(await downloadPicture(reader, document));
  };

  return (
    <View style={buttonRow}>
      <Button
        kind="secondary"
        icon="eye-outline"
        label={copy.preview}
        spokenLabel={`${copy.preview}: ${name}`}
        disabled={busy}
        onPress={() => run(view)}
        style={inButtonRow(2)}
      />
      <Button
        kind="secondary"
        icon="download-outline"
        label={copy.download}
        spokenLabel={`${copy.download}: ${name}`}
        disabled={busy}
        onPress={() => run((reader) => saveDocument(reader, document))}
        style={inButtonRow(2)}
      />
      <ModalLayer visible={picture !== undefined} animationType="fade" language={language} onRequestClose={close}>
        {picture && <ExpandedProof uri={picture} label={name} close={close} />}
      </ModalLayer>
    </View>
  );
}
