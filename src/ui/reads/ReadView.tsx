import type { UseQueryResult } from '@tanstack/react-query';
import type { ComponentType, ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { hasApiErrorCode } from '@/core/apiError';
import { hasFailed } from '@/core/queryCache';
import { EmptyState } from '../controls/EmptyState';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { useLayoutChange } from '../page/pressGuard';
import { useTheme } from '../theme/useTheme';
import { FailureNotice, type FailureNoticeProps } from './FailureNotice';

const copy = copyByLanguage({
  noRight: { ar: 'ليست لديك صلاحية لعرض هذا.', en: 'You have no permission to see this.' },
  askTeam: { ar: 'يمكن لمن يدير فريقك أن يمنحك إياها.', en: 'Whoever manages your team can give it to you.' },
});

export type Read<Data = unknown> = Pick<UseQueryResult<Data>, 'data' | 'isError' | 'errorUpdateCount'> & {
  error?: unknown;
  refetch: () => unknown;
};

/** No fault, and nothing that trying again would change. */
export const isForbidden = ({ error }: Pick<Read, 'error'>) => hasApiErrorCode(error, 'FORBIDDEN');

type Failure = {
  /** What could not be read, for example "Unable to load stores". */
  title: string;
  body?: string;
  /** Of one record: that it is gone, or somebody else's. Trying again would not bring it. */
  missing?: string;
  /** What the button that tries again says, where that is not "Retry". */
  retry?: string;
  /** Says it in another look, both in the place of the content and beside it. A small part of a screen wants no card. */
  Notice?: ComponentType<FailureNoticeProps>;
};

type ReadViewProps<Data> = {
  read: Read<Data>;
  /** False where something else on the screen says it. */
  failure: Failure | false;
  /** The shape of what is on its way; a spinner otherwise. */
  loading?: ReactNode;
  /** Stands in the place of an answer that holds nothing. Nothing else ever counts as empty. */
  empty?: ReactNode;
  isEmpty?: (data: Data) => boolean;
  children: (data: Data) => ReactNode;
};

const holdsNothing = (data: unknown) => Array.isArray(data) && data.length === 0;

/**
 * The four states of a read. What has been read once stays on view; a later failure is said above it, with the way to
 * try again. A list that scrolls by itself takes `ReadNotice` into its header and `ReadPlaceholder` into the place of
 * its rows.
 */
export function ReadView<Data>({ read, failure, loading, empty, isEmpty, children }: ReadViewProps<Data>) {
  const { data } = read;
  if (data === undefined) return <ReadPlaceholder read={read} failure={failure} loading={loading} />;
  const showsEmpty = empty !== undefined && (isEmpty ?? holdsNothing)(data);
  return (
    <>
      <ReadNotice read={read} failure={failure} />
      {showsEmpty ? empty : children(data)}
    </>
  );
}

/** Says beside the content that it could not be read again. Nothing while there is no content. */
export function ReadNotice({ read, failure }: Pick<ReadViewProps<unknown>, 'read' | 'failure'>) {
  const { language, t } = useI18n();
  useLayoutChange(read.data);
  if (!failure) return null;
  const { title, retry = t('common.retry'), Notice = FailureNotice } = failure;
  if (!read.isError || read.data === undefined) return null;
  return (
    <Notice title={isForbidden(read) ? copy[language].noRight : title} retry={retry} onRetry={() => read.refetch()} />
  );
}

type ReadPlaceholderProps = Pick<ReadViewProps<unknown>, 'read' | 'failure' | 'loading' | 'empty'>;

/** Stands where there are no rows: none have come yet, they could not be read, or there are none. */
export function ReadPlaceholder({ read, failure, loading, empty }: ReadPlaceholderProps) {
  const { language, t } = useI18n();
  const { tenantSurface } = useTheme();
  const onRetry = () => read.refetch();
  if (read.data !== undefined) return empty;
  if (!hasFailed(read)) return loading ?? <Loading />;
  if (!failure) return null;
  const { title, body, missing, retry = t('common.retry'), Notice } = failure;
  if (isForbidden(read)) {
    const { noRight, askTeam } = copy[language];
    return <EmptyState icon="lock-closed-outline" title={noRight} body={tenantSurface ? askTeam : undefined} />;
  }
  if (missing && hasApiErrorCode(read.error, 'NOT_FOUND')) return <EmptyState icon="search-outline" title={missing} />;
  if (Notice) return <Notice title={title} retry={retry} onRetry={onRetry} />;
  const action = { label: retry, icon: 'refresh', onPress: onRetry } as const;
  return <EmptyState icon="cloud-offline-outline" title={title} body={body} action={action} />;
}

function Loading() {
  const { t } = useI18n();
  const { theme } = useTheme();
  return (
    <View role="status" aria-label={t('common.loading')} style={styles.loading}>
      <ActivityIndicator size="large" color={theme.tint} />
    </View>
  );
}

const styles = StyleSheet.create({
  loading: { alignItems: 'center', justifyContent: 'center', paddingVertical: 64 },
});
