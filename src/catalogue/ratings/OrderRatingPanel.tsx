import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { reviewOf } from '../reviews';
import { useOrderReviewState, useSubmitOrderReview } from '../reviews.queries';
import { type RatingTarget, ratingTargets } from './orderRating';
import { copyFor } from './orderRating.copy';
import { type RatingDraft, RatingTargetCard } from './RatingTargetCard';

const emptyDraft: RatingDraft = { rating: 0, comment: '', isSent: false };

/** A customer's ratings for one delivered order: each store and the driver by itself. */
export function OrderRatingPanel({ orderId }: { orderId: string }) {
  return <RatingPanel key={orderId} orderId={orderId} />;
}

function RatingPanel({ orderId }: { orderId: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copyFor(language);
  const state = useOrderReviewState(orderId);
  const submission = useSubmitOrderReview(orderId);
  const [drafts, setDrafts] = useState<Record<string, RatingDraft>>({});

  const change = ({ key }: RatingTarget, changed: Partial<RatingDraft>) =>
    setDrafts((current) => ({ ...current, [key]: { ...emptyDraft, ...current[key], ...changed } }));

  const { onPress: submit, busy } = useSinglePress(async (target: RatingTarget) => {
    const { targetType, targetId } = target;
    const { rating, comment } = drafts[target.key] ?? emptyDraft;
    if (rating < 1) return premiumAlert(text.title, target.question);
    try {
      await submission.mutateAsync({ targetType, targetId, rating, comment: comment.trim() || undefined });
    } catch (failure) {
      const reason = failure instanceof Error ? failure.message : '';
      return premiumAlert(text.title, reason || text.retry, undefined, { variant: 'error' });
    }
    change(target, { isSent: true });
    premiumToast(text.sent, 'success');
  });

  if (state.isLoading) return <ActivityIndicator color={theme.tint} style={styles.loading} />;

  const targets = state.data?.eligible ? ratingTargets(state.data, language) : [];
  return (
    <>
      {state.isError && (
        <ActionPressable
          label={text.retry}
          onPress={() => state.refetch()}
          style={[styles.failure, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
        >
          <Text style={[localeText(language), styles.failureText, { color: theme.text }]}>{text.retry}</Text>
        </ActionPressable>
      )}
      {targets.length > 0 && (
        <View style={styles.panel}>
          <Text role="heading" style={[localeText(language), styles.title, { color: theme.text }]}>
            {text.title}
          </Text>
          {targets.map((target) => (
            <RatingTargetCard
              key={target.key}
              target={target}
              draft={drafts[target.key] ?? emptyDraft}
              submitted={state.data && reviewOf(state.data, target)?.rating}
              isSending={busy}
              onChange={(changed) => change(target, changed)}
              onSubmit={() => submit(target)}
            />
          ))}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  loading: { padding: 24 },
  failure: { justifyContent: 'center', padding: 16, borderWidth: 1, borderRadius: 20 },
  failureText: { ...font.medium, fontSize: 14, lineHeight: 23 },
  panel: { gap: 12 },
  title: { ...font.bold, fontSize: 19, lineHeight: 29 },
});
