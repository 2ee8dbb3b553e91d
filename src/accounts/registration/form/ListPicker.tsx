/*
 * Draws a picker for a list that is read from the server, with a notice and a retry button when
 * the read fails. Options, disabled state and placeholder all follow from the one `list`, and the
 * remaining props go to the picker as they are.
 */
import type { ComponentProps } from 'react';
import { hasFailed } from '@/core/queryCache';
import { RegistrationPicker } from '@/ui/kits/registration/RegistrationPicker';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import type { Read } from '@/ui/reads/ReadView';
import type { ListEntry } from '../lists';

type ListPickerProps = Omit<ComponentProps<typeof RegistrationPicker>, 'options' | 'referenceType' | 'directory'> & {
  list: Read<readonly ListEntry[]>;
};

/** A picker whose entries the server knows. Without them nobody gets on, so a failed read can be tried again. */
export function ListPicker({ list, ...picker }: ListPickerProps) {
  const { language } = useI18n();
  // Neither data nor a failure so far. After a failure without data the picker stays disabled but
  // no longer says that it is loading, as the notice below it explains why.
  const isOnItsWay = !list.data && !hasFailed(list);
  return (
    <>
      <RegistrationPicker
        {...picker}
        options={list.data ?? []}
        disabled={!list.data}
        placeholder={isOnItsWay ? registrationCopy(language).loading : undefined}
      />
      <ListFailure list={list} />
    </>
  );
}

export function ListFailure({ list }: { list: Read }) {
  const { language } = useI18n();
  const { optionsUnavailable, retry } = registrationCopy(language);
  if (!hasFailed(list)) return null;
  return <FailureNotice title={optionsUnavailable} retry={retry} onRetry={list.refetch} />;
}
