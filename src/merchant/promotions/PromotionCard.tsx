/*
 * Shows one promotion as a card with its picture, name, status, a row of short facts and three
 * buttons. It holds no promotion state of its own: the promotion comes in through props, and a
 * button press hands that same object back to the caller, which does the editing, switching or
 * deleting. The facts are rebuilt on every render from the promotion, the chosen language and the
 * current time. Start and end dates therefore depend on the clock, while the status badge and the
 * switch button follow only the isActive flag.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { serverNow } from '@/core/serverClock';
import { useClock } from '@/core/useClock';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { Picture } from '@/ui/widgets/Picture';
import { MerchantPanel } from '../workspace/MerchantPanel';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import type { MerchantPromotion } from './promotion';
import { promotionEditorCopy, promotionScopeCopy, promotionsCopy, promotionTypeCopy } from './promotions.copy';

/**
 * In milliseconds. Handed to useClock as the step for the time that the date facts are compared
 * with.
 */
const A_MINUTE = 60_000;

type PromotionCardProps = {
  promotion: MerchantPromotion;
  /** Whether another command is still being sent. */
  isBlocked: boolean;
  /**
   * Position of the card, if switching the promotion on or off removes it from the filtered list. The button then
   * blocks for a moment when another promotion moves up under the finger.
   */
  place: string | undefined;
  /**
   * Receives the whole promotion, not just its id, so it gets the version this card was drawn
   * from.
   */
  onEdit: (promotion: MerchantPromotion) => void;
  /**
   * The result is typed as unknown because the card ignores it. A caller may pass a function that
   * returns a promise, but has to handle its failure itself.
   */
  onSwitch: (promotion: MerchantPromotion) => unknown;
  onDelete: (promotion: MerchantPromotion) => void;
};

export function PromotionCard({ promotion, isBlocked, place, onEdit, onSwitch, onDelete }: PromotionCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { isTablet } = useMerchantResponsive();
  const copy = promotionsCopy[language];
  const { name, description, couponCode, imageUrl, type, appliesTo, percentOff, isActive } = promotion;
  const { startAt, endAt } = promotion;
  // Both dates are compared with this one value, so the wording for start and end agrees within a
  // render. A start equal to now is no longer listed, and an end equal to now already reads as
  // ended.
  const now = useClock(serverNow, A_MINUTE);
  const { products, categories } = promotionEditorCopy[language];
  const typeLabel = promotionTypeCopy[language][type];
  // Entries that do not apply come out as false, null or undefined, and the filter at the end
  // keeps only strings. A running promotion for 3 products with a description, a coupon code and
  // an end date gives five facts: type, scope, product count, code and end. The texts also serve
  // as React keys below.
  const facts = [
    typeLabel,
    promotionScopeCopy[language][appliesTo],
    appliesTo === 'PRODUCT' && `${products}: ${formatCount(promotion.productIds.length, language)}`,
    appliesTo === 'CATEGORY' && `${categories}: ${formatCount(promotion.categoryIds.length, language)}`,
    // Without a description, the coupon code is already shown in its place.
    description !== '' && couponCode,
    startAt && Date.parse(startAt) > now && `${copy.starts} ${formatDate(startAt, 'dateAndTime', language)}`,
    // A promotion can still be marked as active after its end date.
    endAt && `${Date.parse(endAt) > now ? copy.ends : copy.ended} ${formatDate(endAt, 'dateAndTime', language)}`,
  ].filter((fact) => typeof fact === 'string');
  // Room for a fourth button, because the one with an icon is wider than a third of the row.
  const button = { kind: 'secondary', disabled: isBlocked, style: inButtonRow(4) } as const;

  // The label over the picture tests percentOff against undefined, so 0 would read "0%" instead of
  // falling back to the type. It belongs to the picture block, so a card without an image does not
  // show it. The spoken labels add the name, because the visible ones are the same on every card.
  return (
    <MerchantPanel style={styles.card}>
      {imageUrl ? (
        <View>
          <Picture
            uri={imageUrl}
            label={name}
            fallback={<Ionicons name="pricetags-outline" size={32} color={theme.textTertiary} />}
            style={[styles.picture, isTablet && styles.tallPicture, { backgroundColor: theme.surfaceSecondary }]}
          />
          <Text style={[styles.value, { color: theme.text, backgroundColor: theme.card }]}>
            {percentOff === undefined ? typeLabel : `${percentOff}%`}
          </Text>
        </View>
      ) : null}
      <View style={styles.head}>
        <View style={styles.texts}>
          <Text role="heading" numberOfLines={2} style={[styles.name, { color: theme.text }]}>
            {name}
          </Text>
          <Text numberOfLines={2} style={[styles.note, { color: theme.textSecondary }]}>
            {description || couponCode || copy.noDescription}
          </Text>
        </View>
        <Badge label={isActive ? copy.active : copy.inactive} variant={isActive ? 'success' : 'warning'} />
      </View>
      <View style={styles.facts}>
        {facts.map((fact) => (
          <Text
            key={fact}
            style={[styles.fact, { color: theme.textSecondary, backgroundColor: theme.surfaceSecondary }]}
          >
            {fact}
          </Text>
        ))}
      </View>
      <View style={buttonRow}>
        <Button {...button} label={copy.edit} spokenLabel={`${copy.edit}: ${name}`} onPress={() => onEdit(promotion)} />
        <Button
          {...button}
          icon={isActive ? 'pause-outline' : 'play-outline'}
          label={isActive ? copy.disable : copy.enable}
          spokenLabel={`${isActive ? copy.disable : copy.enable}: ${name}`}
          agreesTo={place}
          onPress={() => onSwitch(promotion)}
        />
        <Button
          {...button}
          kind="danger"
          label={copy.delete}
          spokenLabel={`${copy.delete}: ${name}`}
          onPress={() => onDelete(promotion)}
        />
      </View>
    </MerchantPanel>
  );
}

/**
 * The value and fact labels have a radius of half their line height (14 of 28, 13 of 26), which
 * rounds their ends fully. Change both numbers together. The value label uses start instead of
 * left, so it changes sides in a right-to-left layout.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  picture: { width: '100%', height: 144, borderRadius: borderRadius.lg },
  tallPicture: { height: 180 },
  value: {
    ...font.bold,
    position: 'absolute',
    top: spacing.sm,
    start: spacing.sm,
    paddingHorizontal: 12,
    fontSize: 14,
    lineHeight: 28,
    borderRadius: 14,
    overflow: 'hidden',
  },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  texts: { flex: 1 },
  name: { ...font.bold, fontSize: 16, lineHeight: 26 },
  note: { ...font.regular, fontSize: 13, lineHeight: 21 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
  fact: { ...font.medium, paddingHorizontal: 10, fontSize: 12, lineHeight: 26, borderRadius: 13, overflow: 'hidden' },
});
