/*
 * Lets the customer rate one target of an order with stars and a comment, and locks itself once
 * the rating is sent. The card keeps no state: presses and typing leave through `onChange` as a
 * partial draft and return through `draft`. A rating that the server already holds takes
 * precedence over the draft.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { RatingTarget } from './orderRating';
import { copyFor } from './orderRating.copy';
import { STARS } from './ratings';

export type RatingDraft = {
  /** 0 until a star has been pressed. */
  rating: number;
  /**
   * Shown with its length under the field, and no longer shown once the rating is sent.
   */
  comment: string;
  /** Whether the server has accepted the rating, even if the reviews could not be read since. */
  isSent: boolean;
};

/**
 * Shared by the field and the counter under it, so that the counter shows the same limit at which
 * typing stops.
 */
const MAX_COMMENT_LENGTH = 1000;

type RatingTargetCardProps = {
  target: RatingTarget;
  draft: RatingDraft;
  /** Number of stars that the server holds. Undefined before the rating. */
  submitted: number | undefined;
  /** Whether a rating of this order is being sent. Only one is sent at a time. */
  isSending: boolean;
  /**
   * Gets only the field that changed, so the caller has to merge it into the draft. Replacing the
   * draft would lose the comment when a star is pressed.
   */
  onChange: (changed: Partial<RatingDraft>) => void;
  /**
   * The button is disabled only during sending, so this can be called while the rating is still 0.
   */
  onSubmit: () => unknown;
};

export function RatingTargetCard({ target, draft, submitted, isSending, onChange, onSubmit }: RatingTargetCardProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const text = copyFor(language);
  // Either sign is enough. With the draft's flag alone, the stars stay locked and the button stays
  // away although `submitted` is still undefined.
  const isSent = submitted !== undefined || draft.isSent;
  // With 4 from the server and 2 in the draft, the card shows 4. The rating fills each star up to
  // it but checks only the one equal to it: 3 fills stars 1 to 3 and checks the third. A rating of
  // 0 checks none.
  const rating = submitted ?? draft.rating;

  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text style={[styles.title, { color: theme.text }]}>{target.title}</Text>
      <Text style={[styles.question, { color: theme.textSecondary }]}>{target.question}</Text>
      <View role="radiogroup" aria-label={target.title} style={styles.stars}>
        {STARS.map((star) => (
          <ActionPressable
            key={star}
            role="radio"
            label={`${target.title}: ${star} / ${STARS.length}`}
            checked={star === rating}
            disabled={isSent}
            onPress={() => onChange({ rating: star })}
            style={styles.star}
          >
            <Ionicons name={star <= rating ? 'star' : 'star-outline'} size={30} color={colors.warning} />
          </ActionPressable>
        ))}
      </View>
      {isSent ? (
        <View style={[styles.sent, { backgroundColor: `${colors.success}1C` }]}>
          <Ionicons name="checkmark-circle" size={18} color={colors.success} />
          <Text style={[styles.sentText, { color: theme.text }]}>{text.sent}</Text>
        </View>
      ) : (
        <>
          <TextField
            multiline
            hidesLabel
            label={`${target.title}: ${text.comment}`}
            placeholder={text.comment}
            value={draft.comment}
            maxLength={MAX_COMMENT_LENGTH}
            onChangeText={(comment) => onChange({ comment })}
          />
          <Text style={[styles.counter, { color: theme.textTertiary }]}>
            {`${draft.comment.length}/${MAX_COMMENT_LENGTH}`}
          </Text>
          <Button
            label={text.submit}
            spokenLabel={`${text.submit}: ${target.title}`}
            disabled={isSending}
            onPress={onSubmit}
          />
        </>
      )}
    </View>
  );
}

/**
 * The counter is written from left to right, so that "12/1000" keeps its order in an Arabic layout
 * too.
 */
const styles = StyleSheet.create({
  card: { gap: 8, padding: 18, borderWidth: 1, borderRadius: 22 },
  title: { ...font.semibold, fontSize: 16, lineHeight: 25 },
  question: { ...font.regular, fontSize: 13, lineHeight: 21 },
  stars: { flexDirection: 'row', gap: 4 },
  star: { alignItems: 'center', justifyContent: 'center' },
  sent: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 12, borderRadius: 14 },
  sentText: { ...font.medium, flex: 1, fontSize: 13, lineHeight: 21 },
  counter: { ...font.regular, fontSize: 11, lineHeight: 17, textAlign: 'end', writingDirection: 'ltr' },
});
