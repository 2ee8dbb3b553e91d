import { hasFailed } from '@/core/queryCache';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import type { Read } from '@/ui/reads/ReadView';

/** Says that the entries of a picker could not be loaded, with a button that tries again. */
export function ListFailure({ list }: { list: Read }) {
  const { language } = useI18n();
  const { optionsUnavailable, retry } = registrationCopy(language);
  if (!hasFailed(list)) return null;
  return <FailureNotice title={optionsUnavailable} retry={retry} onRetry={list.refetch} />;
}
