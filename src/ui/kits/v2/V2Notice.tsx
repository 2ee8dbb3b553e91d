import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import type { IconName } from '../../dialogs/premiumDialog';
import { font } from '../../theme/fonts';
import { lightTint } from './palette';
import { useV2Look } from './useV2Look';

const tones = {
  success: { color: 'green', icon: 'shield-checkmark-outline' },
  warning: { color: 'amber', icon: 'alert-circle-outline' },
  danger: { color: 'red', icon: 'warning-outline' },
  info: { color: 'blue', icon: 'information-circle-outline' },
} as const;

type V2NoticeProps = {
  title: string;
  body?: string;
  tone?: keyof typeof tones;
  icon?: IconName;
};

export function V2Notice({ title, body, tone = 'success', icon }: V2NoticeProps) {
  const { palette } = useV2Look();
  const { commerce } = palette;
  const color = palette[tones[tone].color];
  return (
    <View
      style={[
        styles.notice,
        commerce && styles.commerceNotice,
        !body && styles.titleOnly,
        { backgroundColor: lightTint(color) },
      ]}
    >
      <Ionicons name={icon ?? tones[tone].icon} size={19} color={color} />
      <View style={styles.texts}>
        <Text style={[styles.title, commerce && styles.commerceTitle, { color: palette.text }]}>{title}</Text>
        {body ? (
          <Text style={[styles.body, commerce && styles.commerceBody, { color: palette.muted }]}>{body}</Text>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { minHeight: 58, flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 12, borderRadius: 12 },
  commerceNotice: { padding: 16, borderRadius: 20 },
  titleOnly: { alignItems: 'center' },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 11, lineHeight: 17 },
  commerceTitle: { fontSize: 14, lineHeight: 22 },
  body: { ...font.regular, marginTop: 2, fontSize: 9, lineHeight: 14 },
  commerceBody: { fontSize: 14, lineHeight: 23 },
});
