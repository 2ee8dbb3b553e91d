import { hasFailed } from '@/core/queryCache';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import type { Read } from '@/ui/reads/ReadView';

/** Without the entries of a list nobody gets on, so a failed read can be tried again. */
export function ListFailure({ list }: { list: Read }) {
  const { language } = useI18n();
  const { optionsUnavailable, retry } = registrationCopy(language);
  if (!hasFailed(list)) return null;
  return <FailureNotice title={optionsUnavailable} retry={retry} onRetry={list.refetch} />;
}
