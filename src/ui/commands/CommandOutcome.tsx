import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { useScrollIntoView } from '../page/pressGuard';
import { FailureNotice } from '../reads/FailureNotice';
import { font } from '../theme/fonts';
import { useStatusColors } from '../theme/useStatusColors';
import { useTheme } from '../theme/useTheme';
import type { Outcome } from './useOutcome';

type CommandOutcomeProps = {
  outcome: Outcome | undefined;
  /**
   * Whether the form has unsaved changes. A message such as "Saved" is hidden then, as it would seem to include them.
   */
  isEdited: boolean;
  /** Reads the record again. The message offers it when another user has changed the record meanwhile. */
  onRefresh?: () => unknown;
};

/** Message beside a button that says whether its command succeeded. `useOutcome` provides the outcome. */
export function CommandOutcome({ outcome, isEdited, onRefresh }: CommandOutcomeProps) {
  if (!outcome || (outcome.isDone && isEdited)) return null;
  return <Notice outcome={outcome} onRefresh={outcome.isOutdated ? onRefresh : undefined} />;
}

function Notice({ outcome: { text, isDone }, onRefresh }: { outcome: Outcome; onRefresh?: () => unknown }) {
  const { t } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const message = useScrollIntoView();
  if (onRefresh) {
    return (
      <View ref={message}>
        <FailureNotice title={text} retry={t('common.refresh')} onRetry={onRefresh} />
      </View>
    );
  }
  const color = isDone ? signals.success : theme.textSecondary;
  return (
    <View ref={message} style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text accessibilityLiveRegion="polite" style={[styles.text, { color }]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, borderWidth: 1, borderRadius: 19 },
  text: { ...font.medium, fontSize: 15, lineHeight: 25 },
});
