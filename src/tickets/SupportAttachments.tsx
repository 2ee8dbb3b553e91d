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
import { inOwnDirection, localeText } from '@/ui/locale/locale';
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
  /** Takes the list with one file more or less. Without it, files can only be opened. */
  onChange?: (files: SupportAttachment[]) => void;
  /** To which ticket a new file belongs. Only customers have files before they have one. */
  ticketId?: string;
  /** What a screen reader adds, where a screen has room for files twice. */
  about?: string;
  disabled?: boolean;
  /** While a file is on its way, what it belongs to must not be sent. */
  onBusyChange?: (busy: boolean) => void;
};

/** The pictures and documents of a ticket, of an answer, or of one that is being written. */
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
  const { attempt, outcome } = useOutcome(text.add, unlessForbidden(text.failed));

  /** Also for somebody who has looked at another screen meanwhile. */
  const [isOnItsWay, setIsOnItsWay] = useFormDraft(`file for ${ticketId ?? 'a new ticket'}`, () => false);

  const { onPress: add, busy: isPicking } = useSinglePress(async () => {
    if (!session || !onChange) return;
    const upload = async (file: PickedDocument) => {
      setIsOnItsWay(() => true);
      // One whose answer got lost stands in no message.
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
  const quiet = [styles.hint, localeText(language), { color: theme.textSecondary }];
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
