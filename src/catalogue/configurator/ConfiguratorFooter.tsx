import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { Language } from '@/core/market';
import { FittingText } from '@/platform/FittingText';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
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
  return (
    <View style={styles.footer}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text style={[localeText(language), styles.heading, { color: colors.text }]}>{text.total}</Text>
          <Text style={[localeText(language), styles.note, { color: colors.muted }]}>{text.totalNote}</Text>
        </View>
        <View style={styles.total}>
          <FittingText style={[styles.amount, { color: colors.text }]}>{total}</FittingText>
        </View>
      </View>
      <View style={styles.row}>
        <ActionPressable
          label={text.cancel}
          disabled={busy}
          onPress={onCancel}
          style={[styles.button, styles.cancel, { borderColor: colors.border }]}
          blockedStyle={styles.blocked}
        >
          <Text style={[styles.caption, { color: colors.text }]}>{text.cancel}</Text>
        </ActionPressable>
        <ActionPressable
          label={text.confirm}
          disabled={!canConfirm}
          busy={busy}
          onPress={onConfirm}
          style={[styles.button, styles.confirm, { borderColor: colors.primary, backgroundColor: colors.primary }]}
          blockedStyle={styles.blocked}
        >
          {(state) =>
            state.busy ? (
              <ActivityIndicator size="small" color={colors.onPrimary} />
            ) : (
              <>
                <Ionicons name="add" size={20} color={colors.onPrimary} />
                <Text style={[styles.caption, { color: colors.onPrimary }]}>{text.confirm}</Text>
              </>
            )
          }
        </ActionPressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1 },
  heading: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  note: { ...font.regular, fontSize: 11, lineHeight: 18 },
  total: { maxWidth: '55%' },
  amount: { ...font.bold, fontSize: 19, lineHeight: 30 },
  button: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 25,
  },
  cancel: { flex: 1 },
  confirm: { flex: 2 },
  caption: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  blocked: { opacity: 0.55 },
});
