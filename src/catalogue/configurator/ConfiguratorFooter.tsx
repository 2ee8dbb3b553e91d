import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { localeText } from '@/ui/locale/locale';
import { useIsLowWindow } from '@/ui/screenEnd';
import { font } from '@/ui/theme/fonts';
import { Button } from '@/ui/widgets/Button';
import { configuratorCopy } from './configurator.copy';
import type { ConfiguratorColors } from './configuratorLook';

type ConfiguratorFooterProps = {
  total: string;
  language: Language;
  colors: ConfiguratorColors;
  busy: boolean;
  canConfirm: boolean;
  onCancel: () => void;
  onConfirm: () => unknown;
};

export function ConfiguratorFooter(props: ConfiguratorFooterProps) {
  const { total, language, colors, busy, canConfirm, onCancel, onConfirm } = props;
  const text = configuratorCopy[language];
  // Below two lines of footer, nothing would be left there of what is to be chosen.
  const isLow = useIsLowWindow();
  const line = [styles.row, isLow && styles.half];
  return (
    <View style={[styles.footer, isLow && styles.row]}>
      <View style={line}>
        <View style={styles.texts}>
          <Text style={[localeText(language), styles.heading, { color: colors.text }]}>{text.total}</Text>
          <Text style={[localeText(language), styles.note, { color: colors.muted }]}>{text.totalNote}</Text>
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
          onPress={onConfirm}
          style={styles.confirm}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  half: { flex: 1 },
  texts: { flex: 1 },
  heading: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  note: { ...font.regular, fontSize: 11, lineHeight: 18 },
  total: { maxWidth: '55%' },
  amount: { ...font.bold, fontSize: 19, lineHeight: 30 },
  cancel: { flex: 1 },
  confirm: { flex: 2 },
});
