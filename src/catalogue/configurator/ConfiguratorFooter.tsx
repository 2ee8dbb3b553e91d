/*
 * Draws the foot of the configurator: the total with a note or a warning beside it, and the
 * buttons to cancel and to confirm. It holds no state. The caller supplies the finished texts,
 * decides whether confirming is allowed, and gets the presses back through two callbacks.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { useIsLowWindow } from '@/ui/bottomInset';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { Button } from '@/ui/widgets/Button';
import { configuratorCopy } from './configurator.copy';
import type { ConfiguratorColors } from './configuratorLook';

type ConfiguratorFooterProps = {
  /**
   * Text that is already formatted; nothing is calculated here.
   */
  total: string;
  /**
   * Why the product cannot be ordered now, or not as it was configured. Shown beside the button, where it cannot be
   * scrolled out of view.
   */
  warning: string | undefined;
  language: Language;
  colors: ConfiguratorColors;
  /**
   * Disables the cancel button and puts the confirm button into its loading state.
   */
  busy: boolean;
  /**
   * Separate from `warning`, as both can hold at once: when an extra has run out, the warning
   * shows and the rest can still be added.
   */
  canConfirm: boolean;
  onCancel: () => void;
  /**
   * Handed to the button as it is, so the button also receives a promise that the handler returns.
   */
  onConfirm: () => unknown;
};

export function ConfiguratorFooter(props: ConfiguratorFooterProps) {
  const { total, warning, language, colors, busy, canConfirm, onCancel, onConfirm } = props;
  const text = configuratorCopy[language];
  // In a low window, a footer of two lines would leave no room for the choices.
  const isLow = useIsLowWindow();
  // When the footer becomes one row, `half` gives both lines the same width. Otherwise `isLow` is
  // false, which React Native skips in a list of styles.
  const line = [styles.row, isLow && styles.half];
  return (
    <View style={[styles.footer, isLow && styles.row]}>
      <View style={line}>
        <View style={styles.texts}>
          <Text style={[styles.heading, { color: colors.text }]}>{text.total}</Text>
          {warning ? (
            <LiveRegion style={styles.warning}>
              <Ionicons name="alert-circle-outline" size={18} color={baseColors.error} />
              <Text style={[styles.warningText, { color: colors.text }]}>{warning}</Text>
            </LiveRegion>
          ) : (
            <Text style={[styles.note, { color: colors.muted }]}>{text.totalNote}</Text>
          )}
        </View>
        <View style={styles.total}>
          <Text fits style={[styles.amount, { color: colors.text }]}>
            {total}
          </Text>
        </View>
      </View>
      <View style={line}>
        <Button variant="secondary" label={text.cancel} disabled={busy} onPress={onCancel} style={styles.cancel} />
        <Button
          icon="add"
          label={text.confirm}
          loading={busy}
          disabled={!canConfirm}
          agreesTo={warning}
          onPress={onConfirm}
          style={styles.confirm}
        />
      </View>
    </View>
  );
}

/**
 * The 55% limit on the total keeps room for the heading and the warning beside it. The buttons
 * share their line one to two: of 310 points, less the gap of 10, cancel gets 100 and confirm 200.
 */
const styles = StyleSheet.create({
  footer: { gap: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  half: { flex: 1 },
  texts: { flex: 1 },
  heading: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  note: { ...font.regular, fontSize: 11, lineHeight: 18 },
  warning: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  warningText: { ...font.medium, flex: 1, fontSize: 13, lineHeight: 21 },
  total: { maxWidth: '55%' },
  amount: { ...font.bold, fontSize: 19, lineHeight: 30 },
  cancel: { flex: 1 },
  confirm: { flex: 2 },
});
