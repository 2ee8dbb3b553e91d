/*
 * Draws the availability card from its props: it keeps no state and sends nothing itself, and a
 * press goes straight to `onPress`. `connected` and `outside` choose the heading and the colour of
 * both dots, while `onShift` chooses the button. The two can differ, so the card may show no
 * connection and still offer to go offline. Its words come from the copy table for the current
 * language, except `status`, which arrives as finished text.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { availabilityCardCopy } from './availabilityCard.copy';

/**
 * These colours are read once, outside the component, so they stay the same when the theme
 * changes.
 */
const { warning, success, info } = baseColors;

type DriverAvailabilityCardProps = {
  /** The driver is online, with or without a mission. */
  connected: boolean;
  /** The button goes offline, not online. Unlike `connected`, it stays true while the server cannot be reached. */
  onShift: boolean;
  /** The driver is online outside the service area, where there are no offers. */
  outside: boolean;
  /**
   * Goes to the button alone. The heading and the dots do not change while work is going on.
   */
  busy: boolean;
  /**
   * Independent of `busy`: the button receives both.
   */
  disabled: boolean;
  /**
   * Shown as it is, within the live region, since it can change without a press.
   */
  status: string;
  /**
   * The result is not used, so a handler may also return a promise.
   */
  onPress: () => unknown;
};

/** Shows whether the driver is online, with the button that changes it. */
export function DriverAvailabilityCard(props: DriverAvailabilityCardProps) {
  const { connected, onShift, outside, busy, disabled, status, onPress } = props;
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = availabilityCardCopy[language];
  // `outside` is tested first, because a driver outside the area may be connected too: both true
  // gives the warning colour, `connected` alone success, neither info.
  const dot = { backgroundColor: outside ? warning : connected ? success : info };

  return (
    <Card>
      <View style={styles.head}>
        <View style={[styles.vehicle, { backgroundColor: theme.surfaceSecondary }]}>
          <Ionicons name="car-sport" size={30} color={info} />
          <View style={[styles.corner, dot, { borderColor: theme.card }]} />
        </View>
        <View style={styles.texts}>
          <Text style={[styles.caption, { color: theme.textSecondary }]}>{copy.title}</Text>
          <Text role="heading" style={[styles.headline, { color: theme.text }]}>
            {connected ? copy.online : copy.ready}
          </Text>
        </View>
      </View>
      <LiveRegion style={styles.line}>
        <View style={[styles.dot, dot]} />
        <Text style={[styles.status, { color: theme.text }]}>{status}</Text>
      </LiveRegion>
      <Button
        kind={onShift ? 'secondary' : 'primary'}
        icon="power"
        label={onShift ? copy.goOffline : copy.goOnline}
        busy={busy}
        disabled={disabled}
        onPress={onPress}
      />
      {outside && (
        <View style={[styles.line, styles.notice, { borderTopColor: theme.border }]}>
          <Ionicons name="location" size={22} color={warning} />
          <Text style={[styles.status, { color: theme.text }]}>{copy.outside}</Text>
        </View>
      )}
    </Card>
  );
}

/**
 * The corner dot is 20 wide with a border of 3 on both sides, which leaves 14 of colour. The
 * border has the card's colour, so the dot looks cut out of the vehicle tile.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  vehicle: { width: 60, height: 60, alignItems: 'center', justifyContent: 'center', borderRadius: 22 },
  corner: { position: 'absolute', end: -3, bottom: -3, width: 20, height: 20, borderWidth: 3, borderRadius: 10 },
  texts: { flex: 1 },
  caption: { ...font.medium, fontSize: 14, lineHeight: 23 },
  headline: { ...font.bold, fontSize: 23, lineHeight: 35 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  status: { ...font.semibold, flexShrink: 1, fontSize: 16, lineHeight: 26 },
  notice: { paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth },
});
