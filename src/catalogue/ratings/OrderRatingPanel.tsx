/*
 * Reads the review state of an order, turns it into a list of targets and shows a card for each,
 * with a draft kept per target. A card reports edits through change and sending through submit,
 * which posts the draft and marks it as sent once the server has accepted it. Ratings already on
 * the server come from the review state, not from the drafts.
 */
import { StyleSheet, View } from 'react-native';
import { useFormDraft } from '@/core/formDraft';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Text } from '@/ui/controls/Text';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { reviewOf } from '../reviews';
import { useOrderReviewState, useSubmitOrderReview } from '../reviews.queries';
import { type RatingTarget, ratingTargets } from './orderRating';
import { copyFor } from './orderRating.copy';
import { type RatingDraft, RatingTargetCard } from './RatingTargetCard';

/**
 * A rating of 0 means that no star has been chosen, which submit refuses to send.
 */
const emptyDraft: RatingDraft = { rating: 0, comment: '', isSent: false };
const noDrafts = (): Record<string, RatingDraft> => ({});

/** Lets the customer rate each store and the driver of a delivered order. */
export function OrderRatingPanel({ orderId }: { orderId: string }) {
  // The key remounts the panel for another order, so that its hooks start afresh and carry nothing
  // over.
  return <RatingPanel key={orderId} orderId={orderId} />;
}

function RatingPanel({ orderId }: { orderId: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copyFor(language);
  const state = useOrderReviewState(orderId);
  const submission = useSubmitOrderReview(orderId);
  const tellFailure = useFailureDialog();
  // The order is part of the name, which keeps the drafts of different orders apart.
  const [drafts, setDrafts] = useFormDraft(`ratings of ${orderId}`, noDrafts);

  // Merges into the current drafts and not those of the last render, so a comment typed while a
  // rating is being sent survives the later isSent update. Choosing 4 stars on an untouched card
  // gives a rating of 4, an empty comment and isSent false.
  const change = ({ key }: RatingTarget, changed: Partial<RatingDraft>) =>
    setDrafts((current) => ({ ...current, [key]: { ...emptyDraft, ...current[key], ...changed } }));

  // One guard serves all cards, so while one rating is being sent every card is told that sending
  // is under way.
  const { onPress: submit, busy } = useSinglePress(async (target: RatingTarget) => {
    const { targetType, targetId } = target;
    const { rating, comment } = drafts[target.key] ?? emptyDraft;
    if (rating < 1) return premiumAlert(text.title, target.question);
    try {
      // A comment of blanks only is left out of the request.
      await submission.mutateAsync({ targetType, targetId, rating, comment: comment.trim() || undefined });
    } catch (failure) {
      // Returning here leaves the draft unsent and unchanged, ready for another attempt.
      return tellFailure(text.title, failure);
    }
    change(target, { isSent: true });
    premiumToast(text.sent, 'success');
  });

  return (
    <ReadView read={state} failure={{ title: text.retry, Notice: FailureNotice }}>
      {(reviews) => {
        // An order that is not eligible gets no targets, and without targets the panel shows
        // nothing, not even its heading.
        const targets = reviews.eligible ? ratingTargets(reviews, language) : [];
        if (targets.length === 0) return null;
        return (
          <View style={styles.panel}>
            <Text role="heading" style={[styles.title, { color: theme.text }]}>
              {text.title}
            </Text>
            <Text style={[styles.note, { color: theme.textSecondary }]}>{text.isPublic}</Text>
            {targets.map((target) => (
              <RatingTargetCard
                key={target.key}
                target={target}
                draft={drafts[target.key] ?? emptyDraft}
                submitted={reviewOf(reviews, target)?.rating}
                isSending={busy}
                onChange={(changed) => change(target, changed)}
                onSubmit={() => submit(target)}
              />
            ))}
          </View>
        );
      }}
    </ReadView>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 12 },
  title: { ...font.bold, fontSize: 19, lineHeight: 29 },
  note: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
