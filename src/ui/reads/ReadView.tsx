import type { UseQueryResult } from '@tanstack/react-query';
import { type ComponentType, type ReactNode, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { hasApiErrorCode } from '@/core/apiError';
import { hasFailed } from '@/core/queryCache';
import { EmptyState } from '../controls/EmptyState';
import { useIsTypingHere } from '../input/fieldOrder';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { useLayoutChange } from '../page/pressGuard';
import { useTheme } from '../theme/useTheme';
import { FailureNotice, type FailureNoticeProps } from './FailureNotice';

export const forbiddenCopy = copyByLanguage({
  noRight: { ar: 'ليست لديك صلاحية لعرض هذا.', en: 'You have no permission to see this.' },
  askTeam: { ar: 'يمكن لمن يدير فريقك أن يمنحك إياها.', en: 'Whoever manages your team can give it to you.' },
});

export type Read<Data = unknown> = Pick<UseQueryResult<Data>, 'data' | 'isError' | 'errorUpdateCount'> & {
  error?: unknown;
  refetch: () => unknown;
};

/** Whether the user has no permission for this data. Trying again would not help. */
export const isForbidden = ({ error }: Pick<Read, 'error'>) => hasApiErrorCode(error, 'FORBIDDEN');

type Failure = {
  /** What could not be read, for example "Unable to load stores". */
  title: string;
  /** The reason, as `errorText` returns it. */
  body?: string;
  /** Message for a single record that no longer exists, or belongs to another user. No retry is offered with it. */
  missing?: string;
  /** Label of the retry button, if it differs from "Retry". */
  retry?: string;
  /** Replaces the card and the notice about a failed read, for a small part of a screen. */
  Notice?: ComponentType<FailureNoticeProps>;
};

type ReadViewProps<Data> = {
  read: Read<Data>;
  /** False if another part of the screen reports the failure. */
  failure: Failure | false;
  /** Shown until the first answer, instead of a spinner. */
  loading?: ReactNode;
  /** Shown for an empty answer only, never while loading or after a failure. */
  empty?: ReactNode;
  isEmpty?: (data: Data) => boolean;
  children: (data: Data) => ReactNode;
};

const isEmptyList = (data: unknown) => Array.isArray(data) && data.length === 0;

/**
 * Shows the data of a read, or its loading, failed or empty state. Data that has been read once stays visible: if a
 * later read fails, a notice with a retry button stands above it. A `ListPage` uses `ReadNotice` and `ReadPlaceholder`
 * instead, as its list scrolls by itself.
 */
export function ReadView<Data>({ read, failure, loading, empty, isEmpty, children }: ReadViewProps<Data>) {
  const { data } = read;
  if (data === undefined) return <ReadPlaceholder read={read} failure={failure} loading={loading} />;
  const showsEmpty = empty !== undefined && (isEmpty ?? isEmptyList)(data);
  return (
    <>
      <ReadNotice read={read} failure={failure} />
      {showsEmpty ? empty : children(data)}
    </>
  );
}

/** Notice above the data that it could not be read again. Draws nothing while there is no data. */
export function ReadNotice({ read, failure }: Pick<ReadViewProps<unknown>, 'read' | 'failure'>) {
  const { language, t } = useI18n();
  useLayoutChange(read.data);
  const isTold = useIsTold(read);
  if (!failure) return null;
  const { title, retry = t('common.retry'), Notice = FailureNotice } = failure;
  if (!isTold || read.data === undefined) return null;
  return (
    <Notice
      title={isForbidden(read) ? forbiddenCopy[language].noRight : title}
      retry={retry}
      onRetry={() => read.refetch()}
    />
  );
}

/**
 * Whether the user is told of a failure now. The notice would move the field in which somebody is typing, so it then
 * waits for the next failure.
 */
function useIsTold({ isError, errorUpdateCount }: Read): boolean {
  const isTyping = useIsTypingHere();
  const [latest, setLatest] = useState({ failure: errorUpdateCount, isTold: true });
  if (latest.failure !== errorUpdateCount) setLatest({ failure: errorUpdateCount, isTold: !isTyping });
  return isError && latest.isTold;
}

type ReadPlaceholderProps = Pick<ReadViewProps<unknown>, 'read' | 'failure' | 'loading' | 'empty'>;

/** Takes the place of the data while it loads, after a failure, and for an empty answer. */
export function ReadPlaceholder({ read, failure, loading, empty }: ReadPlaceholderProps) {
  const { language, t } = useI18n();
  const { tenantSurface } = useTheme();
  const onRetry = () => read.refetch();
  if (read.data !== undefined) return empty;
  if (!hasFailed(read)) return loading ?? <Loading />;
  if (!failure) return null;
  const { title, body, missing, retry = t('common.retry'), Notice } = failure;
  if (isForbidden(read)) {
    const { noRight, askTeam } = forbiddenCopy[language];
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
