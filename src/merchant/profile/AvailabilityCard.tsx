/*
 * Shows whether the store is open and lets the merchant switch it. The position comes from
 * `isOpen`, while `form.setOpen` carries out the change and `form.opened` holds its outcome.
 * During the change a spinner takes the place of the switch, so it cannot be turned a second time.
 * An obstacle to selling changes the hint and is explained by its own notice.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { Card } from '@/ui/controls/Card';
import { OnOffSwitch } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { merchantDanger, merchantSuccess } from '../workspace/merchantColors';
import { storeCopy } from './profile.copy';
import { SaleObstacleNotice, useSaleObstacle } from './SaleObstacleNotice';
import type { StoreForm } from './useStoreForm';

/** Switch that opens or closes the store at once, independent of unsaved changes below it. */
export function AvailabilityCard({ isOpen, form }: { isOpen: boolean; form: StoreForm }) {
  const { language } = useI18n();
  const { theme, isDark, colors } = useTheme();
  const copy = storeCopy[language];
  // The dark theme takes its own success and error colours, the light theme the merchant ones. The
  // pair is in the order open, closed.
  const [open, closed] = isDark ? [colors.success, colors.error] : [merchantSuccess, merchantDanger];
  const tone = isOpen ? open : closed;
  // With an obstacle the store may be open and still get no orders, so the usual hint would
  // contradict the notice below it. The empty string drops the hint.
  const openHint = useSaleObstacle() ? '' : copy.openHint;
  // Saving comes first, whatever the position. After that, an open store without an obstacle shows
  // `openHint`, an open one with an obstacle shows no hint, and a closed one shows `closedHint` in
  // either case.
  const hint = form.isOpening ? copy.saving : isOpen ? openHint : copy.closedHint;
  return (
    <Card>
      <View style={styles.row}>
        <Ionicons name={isOpen ? 'radio-button-on' : 'pause-circle-outline'} size={26} color={tone} />
        <View style={styles.texts}>
          <Text role="heading" style={[styles.title, { color: theme.text }]}>
            {copy.availabilityTitle}
          </Text>
          <Text style={[styles.state, { color: tone }]}>{isOpen ? copy.openStateOpen : copy.openStateClosed}</Text>
        </View>
        <View style={styles.control}>
          {form.isOpening ? (
            <ActivityIndicator color={theme.tint} />
          ) : (
            <OnOffSwitch
              label={copy.availabilityTitle}
              value={isOpen}
              disabled={form.isBusy}
              onChange={(value) => void form.setOpen(value)}
            />
          )}
        </View>
      </View>
      {hint && (
        <Text accessibilityLiveRegion="polite" style={[styles.hint, { color: theme.textSecondary }]}>
          {hint}
        </Text>
      )}
      {!isOpen && <Text style={[styles.hint, { color: theme.textSecondary }]}>{copy.ordersBeforeClosing}</Text>}
      <SaleObstacleNotice />
      <CommandOutcome outcome={form.opened} isEdited={false} />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 16, lineHeight: 26 },
  state: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  // Reserves the size of the switch while the smaller spinner replaces it.
  control: { minWidth: 52, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  hint: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
