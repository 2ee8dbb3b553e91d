import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StatusBar } from '@/platform/StatusBar';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

type DeviceNoticeProps = { icon: IconName; title: string; body: string; children?: ReactNode };

/** Holds a device. There is no way on but what it offers itself. */
export function DeviceNotice({ icon, title, body, children }: DeviceNoticeProps) {
  const { theme, isDark } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <SteadyScroll
      alwaysBounceVertical={false}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={[styles.screen, { paddingTop: top + 24, paddingBottom: bottom + 24 }]}
    >
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <View style={styles.column}>
        <View style={[styles.plate, { backgroundColor: theme.surface, borderColor: theme.border }]}>
          <Ionicons name={icon} size={40} color={theme.tint} />
        </View>
        <Text accessibilityRole="header" style={[styles.title, { color: theme.text }]}>
          {title}
        </Text>
        <Text style={[styles.body, { color: theme.textSecondary }]}>{body}</Text>
        {children}
      </View>
    </SteadyScroll>
  );
}

const styles = StyleSheet.create({
  screen: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24 },
  column: { width: '100%', maxWidth: 460, alignItems: 'center', gap: 14 },
  plate: { width: 88, height: 88, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 28 },
  title: { ...font.bold, marginTop: 8, fontSize: 24, lineHeight: 38, textAlign: 'center' },
  body: { ...font.regular, fontSize: 15, lineHeight: 25, textAlign: 'center' },
});
