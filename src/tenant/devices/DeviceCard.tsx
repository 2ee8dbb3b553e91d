/*
 * Shows one device of a tenant as a card: an icon for its operating mode, its name, its store, its
 * status and when it was last seen. It only displays the device it is given and keeps no state;
 * language and theme come from hooks.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import type { TenantDevice } from './devices';
import { deviceStatusLabel, devicesCopy } from './devices.copy';

export function DeviceCard({ device }: { device: TenantDevice }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The dash stands in only for an undefined name, as a default in destructuring does not apply to
  // null.
  const { deviceName = '-', merchant, status, operatingMode, lastSeenAt } = device;
  const copy = devicesCopy[language];
  const quiet = [styles.small, { color: theme.textSecondary }];
  // Only ACTIVE gets the accent colour; any other status stays muted.
  const ink = status === 'ACTIVE' ? theme.tint : theme.textSecondary;
  // The plate appends 18 to the tint as a hexadecimal alpha, about 9% opacity, which needs a tint
  // written as six hex digits. An empty formatted date falls through to the text for never.
  return (
    <Card>
      <View style={styles.head}>
        <View style={[styles.plate, { backgroundColor: `${theme.tint}18` }]}>
          <Ionicons
            name={operatingMode === 'KIOSK' ? 'tablet-portrait-outline' : 'phone-portrait-outline'}
            size={22}
            color={theme.tint}
          />
        </View>
        <View style={styles.names}>
          <Text numberOfLines={1} style={[styles.name, { color: theme.text }]}>
            {deviceName}
          </Text>
          {merchant?.name && (
            <Text numberOfLines={1} style={quiet}>
              {merchant.name}
            </Text>
          )}
        </View>
        {status && (
          <Text style={[styles.status, { color: ink, backgroundColor: theme.surfaceSecondary }]}>
            {deviceStatusLabel(status, language)}
          </Text>
        )}
      </View>
      <Text style={quiet}>
        {copy.lastSeen}: {formatDate(lastSeenAt, 'dateAndTime', language) || copy.never}
      </Text>
    </Card>
  );
}

/**
 * The names may shrink to zero width, so a long one is cut instead of pushing the status out.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  plate: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 15 },
  names: { flex: 1, minWidth: 0 },
  name: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  small: { ...font.regular, fontSize: 13, lineHeight: 21 },
  status: {
    ...font.semibold,
    maxWidth: '45%',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 20,
  },
});
