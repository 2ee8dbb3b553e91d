import { useI18n } from '@/ui/language/I18nProvider';
import { recordsCopy } from './records.copy';
import { useRecordName } from './records.queries';

type TenantRecordNameProps = { kind: 'GOVERNORATE' | 'CITY' | 'ZONE'; value: string };

/** The name of a saved place, to be used inside a `Text`. */
export function TenantRecordName({ kind, value }: TenantRecordNameProps) {
  const { language } = useI18n();
  const copy = recordsCopy[language];
  const { name, isLoading } = useRecordName(kind, value);
  return name || (isLoading ? copy.loadingName : copy.unavailable);
}
