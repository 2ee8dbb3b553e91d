/*
 * Offers a preview and a download of one stored document. Both buttons hand a function to the same
 * run, which supplies the session, blocks a second press and turns a failure into an alert. A
 * previewed picture is held only in the state of this component and shown in a modal layer, while
 * other kinds of file go to openApplicationDocument.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { MobileSession } from '@/core/session/record';
import { useIsForeground } from '@/platform/useIsForeground';
import { Button } from '@/ui/controls/Button';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { ExpandedProof } from '@/ui/proof/ExpandedProof';
import { useSession } from '@/ui/reads/useSession';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { applicantCopy } from './applicant.copy';
import type { StoredDocument } from './documents';
import { downloadPicture, openApplicationDocument, saveApplicationDocument } from './documents.api';

const copy = copyByLanguage({
  preview: { ar: 'معاينة', en: 'Preview' },
  download: { ar: 'تنزيل', en: 'Download' },
});

/** Looks at an uploaded file. Pictures stay within the app, and go from view with it. */
export function DocumentFile({ document, name }: { document: StoredDocument; name: string }) {
  const { language } = useI18n();
  const text = copy[language];
  const session = useSession();
  // Serves as content and switch at once: the modal is visible exactly while this is set.
  const [picture, setPicture] = useState<string>();
  const isForeground = useIsForeground();
  const isStillHere = useIsStillHere();
  // Set during rendering, so React renders again without the picture before anything is shown. The
  // check for a picture ends the cycle, and after a return to the app the preview has to be
  // pressed again.
  if (picture && !isForeground) setPicture(undefined);
  const close = () => setPicture(undefined);

  // The action is an argument, so one busy flag disables both buttons while either is at work.
  // Without a session a press does nothing.
  const { onPress: run, busy } = useSinglePress(async (look: (reader: MobileSession) => Promise<unknown>) => {
    if (!session) return;
    await look(session).catch(() =>
      premiumAlert(name, applicantCopy[language].notOpened, undefined, { variant: 'error' }),
    );
  });
  const view = async (reader: MobileSession) => {
    // An image/png is fetched and shown here, while an application/pdf takes this way out and
    // never sets the picture.
    if (!document.mimeType.startsWith('image/')) return openApplicationDocument(reader, document, isStillHere);
    const found = await downloadPicture(reader, document);
    // The download may outlast the screen, and a picture that arrives after that is dropped.
    if (isStillHere()) setPicture(found);
  };

  return (
    <View style={buttonRow}>
      <Button
        kind="secondary"
        icon="eye-outline"
        label={text.preview}
        spokenLabel={`${text.preview}: ${name}`}
        disabled={busy}
        onPress={() => run(view)}
        style={inButtonRow(2)}
      />
      <Button
        kind="secondary"
        icon="download-outline"
        label={text.download}
        spokenLabel={`${text.download}: ${name}`}
        disabled={busy}
        onPress={() => run((reader) => saveApplicationDocument(reader, document, isStillHere))}
        style={inButtonRow(2)}
      />
      <ModalLayer visible={picture !== undefined} animationType="fade" language={language} onRequestClose={close}>
        {picture && <ExpandedProof uri={picture} label={name} close={close} />}
      </ModalLayer>
    </View>
  );
}
