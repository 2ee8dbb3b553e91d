import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { DocumentFile } from '@/accounts/applications/DocumentFile';
import { withPickedDocument } from '@/accounts/applications/withPickedDocument';
import { MOST_FILES, type SupportAttachment } from '@/business/support/ticket';
import { beforeSending } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import type { PickedDocument } from '@/platform/documents';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { useSession } from '@/ui/reads/useSession';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { uploadTicketFile } from './ticketFiles.api';

const copy = copyByLanguage({
  add: { ar: 'إرفاق ملف', en: 'Attach file' },
  remove: { ar: 'إزالة', en: 'Remove' },
  failed: {
    ar: 'تعذر تنفيذ الإجراء. اختر صورة أو PDF حتى 5 ميغابايت وحاول مجددًا.',
    en: 'Unable to complete this action. Choose an image or PDF up to 5 MB and try again.',
  },
  hint: {
    ar: 'صور أو PDF · حتى 5 ميغابايت لكل ملف · 10 ملفات كحد أقصى',
    en: 'Images or PDF · Up to 5 MB each · Maximum 10 files',
  },
  busy: { ar: 'جارٍ تحميل المرفق…', en: 'Loading attachment…' },
});

type TicketFilesProps = {
  files: SupportAttachment[];
  /** Receives the list after a file was added or removed. Without it, files can only be opened. */
  onChange?: (files: SupportAttachment[]) => void;
  /** The ticket that a new file belongs to. Only customers upload files before their ticket exists. */
  ticketId?: string;
  /** Added to the labels for screen readers on screens that have two lists of files. */
  about?: string;
  disabled?: boolean;
  /** Told when an upload begins and ends, as a form must not be sent meanwhile. */
  onBusyChange?: (busy: boolean) => void;
};

/** The files of a ticket or an answer, which can be opened, added and removed. */
export function SupportAttachments({
  files,
  onChange,
  ticketId,
  about,
  disabled = false,
  onBusyChange,
}: TicketFilesProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copy[language];
  const session = useSession();
  const { attempt, outcome, setOutcome } = useOutcome(text.add, unlessForbidden(text.failed));
  // Once the form is being sent, a failed upload would read as a failure of the form.
  if (disabled && outcome) setOutcome(undefined);

  /** Kept with the form, so that a user who leaves and comes back still sees the upload running. */
  const [isOnItsWay, setIsOnItsWay] = useFormDraft(`file for ${ticketId ?? 'a new ticket'}`, () => false);

  const { onPress: add, busy: isPicking } = useSinglePress(async () => {
    if (!session || !onChange) return;
    const upload = async (file: PickedDocument) => {
      setIsOnItsWay(() => true);
      // An upload without an answer counts as not sent: the file is in no message yet, so the user can add it again.
      const sent = await beforeSending(uploadTicketFile(session, file, ticketId)).finally(() =>
        setIsOnItsWay(() => false),
      );
      onChange([...files, sent]);
    };
    await attempt(() => withPickedDocument(upload));
  });
  const busy = isPicking || (isOnItsWay && onChange !== undefined);
  useEffect(() => {
    onBusyChange?.(busy);
    return () => onBusyChange?.(false);
  }, [busy, onBusyChange]);

  if (!onChange && files.length === 0) return null;
  const quiet = [styles.hint, { color: theme.textSecondary }];
  return (
    <View style={styles.files}>
      {files.map((file) => (
        <Card key={file.url} small title={inOwnDirection(file.name)} subtitle={typeLabel(file)}>
          <DocumentFile document={documentOf(file)} name={file.name} />
          {onChange && (
            <Button
              kind="secondary"
              icon="trash-outline"
              label={text.remove}
              spokenLabel={`${text.remove}: ${file.name}`}
              disabled={disabled || busy}
              onPress={() => onChange(files.filter(({ url }) => url !== file.url))}
            />
          )}
        </Card>
      ))}
      {onChange && <Text style={quiet}>{text.hint}</Text>}
      {onChange && files.length < MOST_FILES && (
        <Button
          kind="secondary"
          icon="attach-outline"
          label={text.add}
          spokenLabel={about && `${text.add}: ${about}`}
          disabled={disabled}
          busy={busy}
          onPress={add}
        />
      )}
      {busy && (
        <Text accessibilityLiveRegion="polite" style={quiet}>
          {text.busy}
        </Text>
      )}
      <CommandOutcome outcome={outcome} isEdited={false} />
    </View>
  );
}

const typeLabel = ({ type }: SupportAttachment) => type.split('/')[1]?.toUpperCase();

const documentOf = ({ url, name, type }: SupportAttachment) => ({
  id: url.split('/').at(-1) ?? '',
  status: 'READY',
  downloadUrl: url,
  fileName: name,
  mimeType: type,
});

const styles = StyleSheet.create({
  files: { gap: 10 },
  hint: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
