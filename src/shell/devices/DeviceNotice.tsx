/*
 * Lays out the shared page of the blocking device screens: an icon on a plate, a heading, a text,
 * then whatever the caller passes in. The Wi-Fi button comes last on each notice, without a
 * condition here, because ChooseNetwork itself renders nothing unless the device is a store's
 * tablet.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { StatusBar } from '@/platform/StatusBar';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ChooseNetwork } from './ChooseNetwork';

type DeviceNoticeProps = { icon: IconName; title: string; body: string; children?: ReactNode };

/** A full-screen notice that blocks the device. Only the buttons in `children` can lead away from it. */
export function DeviceNotice({ icon, title, body, children }: DeviceNoticeProps) {
  const { theme, isDark } = useTheme();
  return (
    <Page width="form">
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
        <ChooseNetwork />
      </View>
    </Page>
  );
}

/**
 * The column centres its items, so a button that should fill the width has to set alignSelf to
 * "stretch", as ChooseNetwork does. flexGrow centres a short notice and still lets a long one
 * grow. The plate leaves 23 points around the icon: 88 less two borders of 1 and the icon's 40,
 * halved.
 */
const styles = StyleSheet.create({
  column: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 14 },
  plate: { width: 88, height: 88, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 28 },
  title: { ...font.bold, marginTop: 8, fontSize: 24, lineHeight: 38, textAlign: 'center' },
  body: { ...font.regular, fontSize: 15, lineHeight: 25, textAlign: 'center' },
});
