import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { lightTint } from '@/ui/kits/v2/palette';
import { useSession } from '@/ui/reads/useSession';
import { font } from '@/ui/theme/fonts';
import { gatewayStatus } from '../gatewayLabels';

const SETTLED = ['VERIFIED_PAID', 'COMPLETED'];

export function StatusChip({ status }: { status: string }) {
  const { palette, language } = useCodUI();
  const role = useSession()?.role;
  const color = SETTLED.includes(status) ? palette.green : palette.amber;
  return (
    <View style={[styles.chip, { backgroundColor: lightTint(color) }]}>
      <Text style={[styles.label, { color: palette.text }]}>{gatewayStatus(status, language, role)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: { alignSelf: 'flex-start', flexShrink: 1, paddingHorizontal: 12, paddingVertical: 5, borderRadius: 12 },
  label: { ...font.bold, fontSize: 12, lineHeight: 19 },
});
