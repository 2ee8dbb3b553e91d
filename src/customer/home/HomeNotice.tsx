/*
 * Supplies the two cards a home section shows in place of its content: one for an empty result and
 * one for a failed read. The first is a plain view with nothing to press, the second is a button
 * as a whole. HomeFailure takes the props of FailureNotice, so it can be handed to a ReadView as
 * its Notice, as the store rows do.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import type { FailureNoticeProps } from '@/ui/reads/FailureNotice';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useHomeLook } from './homeLook';

type HomeNoticeProps = {
  icon: IconName;
  title: string;
  /**
   * Without a body the title and icon stay centred, since the card keeps its minimum height of
   * 132.
   */
  body?: string;
};

/** Shown in a section that is empty. */
export function HomeNotice({ icon, title, body }: HomeNoticeProps) {
  // The card grows with its container, so it can fill a place that is taller than its own content.
  const { palette } = useHomeLook();
  return (
    <View style={[styles.card, { backgroundColor: palette.card, borderColor: palette.border }]}>
      <View style={[styles.plate, { backgroundColor: palette.blueSoft }]}>
        <Ionicons name={icon} size={22} color={palette.cyan} />
      </View>
      <Text style={[styles.title, { color: palette.text }]}>{title}</Text>
      {body && <Text style={[styles.body, { color: palette.muted }]}>{body}</Text>}
    </View>
  );
}

/** Tells on the home that a read has failed. A press anywhere on the card tries again. */
export function HomeFailure({ title, retry, onRetry }: FailureNoticeProps) {
  // The label joins the title and the retry text, because the card is a single button and both
  // texts belong to its name. The fainter style applies while ActionPressable blocks the button.
  const { palette } = useHomeLook();
  return (
    <ActionPressable
      label={`${title} ${retry}`}
      onPress={onRetry}
      style={[styles.failure, { backgroundColor: palette.card, borderColor: palette.border }]}
      blockedStyle={styles.trying}
    >
      <Ionicons name="cloud-offline-outline" size={22} color={palette.cyan} />
      <Text style={[styles.title, styles.failureTitle, { color: palette.text }]}>{title}</Text>
      <Text style={[styles.retry, { color: palette.cyan }]}>{retry}</Text>
    </ActionPressable>
  );
}

/**
 * The title style is shared and centred. In the failure row failureTitle comes later in the style
 * array and so overrides the alignment, and its flex pushes the retry text to the end of the row.
 * Swapping the two would centre the title again.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    minHeight: 132,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  failure: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  failureTitle: { flex: 1, textAlign: 'start' },
  trying: { opacity: 0.6 },
  plate: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.md,
  },
  title: { ...font.semibold, fontSize: 15, lineHeight: 24, textAlign: 'center' },
  body: { ...font.regular, fontSize: 13, lineHeight: 21, textAlign: 'center' },
  retry: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
