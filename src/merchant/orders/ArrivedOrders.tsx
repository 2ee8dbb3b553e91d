import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { merchantAccent, merchantAccentContrast } from '../workspace/merchantColors';
import { merchantOrdersCopy } from './merchantOrders.copy';

type ArrivedOrdersProps = { count: number; isOutdated: boolean; onShowLatest: () => void };

/**
 * Button over the top of the inbox that says how many new orders wait. It adds them to the list, and takes out those that
 * have gone.
 */
export function ArrivedOrders({ count, isOutdated, onShowLatest }: ArrivedOrdersProps) {
  const { language } = useI18n();
  const copy = merchantOrdersCopy(language);
  if (count === 0 && !isOutdated) return null;
  const text = count === 0 ? copy.updateList : `${copy.arrived}: ${formatCount(count, language)}`;
  return (
    <LiveRegion style={styles.place}>
      {/* The button appears by itself, perhaps under a finger, so it takes a press only after a moment. */}
      <ActionPressable label={text} agreesTo="arrived" onPress={onShowLatest} style={styles.button}>
        <Ionicons name="arrow-up" size={18} color={merchantAccentContrast} />
        <Text style={styles.label}>{text}</Text>
      </ActionPressable>
    </LiveRegion>
  );
}

/** Width of the refresh button at the end of the heading, which must stay free. */
const BESIDE_REFRESH = 46 + spacing.sm;

const styles = StyleSheet.create({
  place: { alignSelf: 'flex-end', marginEnd: BESIDE_REFRESH },
  button: {
    ...shadows.lg,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.full,
    backgroundColor: merchantAccent,
  },
  label: { ...font.bold, color: merchantAccentContrast, fontSize: 14, lineHeight: 22 },
});
