import type { ReactNode } from 'react';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { tenantMobileCopy } from '../tenantMobile.copy';

type TenantReadViewProps<Data> = {
  read: Read<Data> & { error: Error | null };
  /** Icon of the loading and the empty state. */
  icon: IconName;
  isEmpty?: (data: Data) => boolean;
  /** Text of the empty state, instead of the console's usual one. */
  empty?: string;
  children: (data: Data) => ReactNode;
};

/** A `ReadView` with the console's texts for loading, failed and empty. */
export function TenantReadView<Data>({ read, icon, isEmpty, empty, children }: TenantReadViewProps<Data>) {
  const { language } = useI18n();
  const { common } = tenantMobileCopy(language);
  return (
    <ReadView
      read={read}
      failure={{ title: common.error, body: errorText(read.error, language) }}
      loading={<EmptyState icon={icon} title={common.loading} />}
      empty={<EmptyState icon={icon} title={empty ?? common.empty} />}
      isEmpty={isEmpty}
    >
      {children}
    </ReadView>
  );
}
