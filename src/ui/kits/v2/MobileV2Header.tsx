import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '../../controls/Text';
import { localeBackChevron } from '../../locale/locale';
import { leaveScreen, openScreen } from '../../openScreen';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import { useV2Look } from './useV2Look';

const copy = {
  back: { ar: 'رجوع', en: 'Back' },
  notifications: { ar: 'الإشعارات', en: 'Notifications' },
} satisfies Record<string, Record<Language, string>>;

type MobileV2HeaderProps = {
  title: string;
  subtitle?: string;
  /** Replaces going back one screen. */
  onBack?: () => unknown;
  hideBack?: boolean;
  notificationRoute?: Href;
  /** Replaces the notification bell. */
  right?: ReactNode;
};

export function MobileV2Header({
  title,
  subtitle,
  onBack = leaveScreen,
  hideBack = false,
  notificationRoute,
  right,
}: MobileV2HeaderProps) {
  const { palette, language } = useV2Look();
  const { commerce } = palette;
  const backLook = commerce && [styles.circle, { backgroundColor: palette.card, borderColor: palette.border }];

  return (
    <View style={[styles.bar, { borderBottomColor: palette.border }, commerce && styles.commerceBar]}>
      {hideBack ? (
        <View style={styles.action} />
      ) : (
        <ActionPressable label={copy.back[language]} onPress={onBack} style={[styles.action, backLook]}>
          <Ionicons name={localeBackChevron(language)} size={22} color={palette.text} />
        </ActionPressable>
      )}
      <View style={styles.titles}>
        <Text fits role="heading" style={[styles.title, commerce && styles.commerceTitle, { color: palette.text }]}>
          {title}
        </Text>
        {commerce && <View style={[styles.accent, { backgroundColor: palette.blue }]} />}
        {subtitle ? (
          <Text style={[styles.subtitle, commerce && styles.commerceSubtitle, { color: palette.muted }]}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {right ?? (
        <ActionPressable
          label={copy.notifications[language]}
          disabled={!notificationRoute}
          onPress={() => notificationRoute && openScreen(notificationRoute)}
          style={styles.action}
        >
          <Ionicons name="notifications-outline" size={21} color={palette.text} />
        </ActionPressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 58,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 6,
    paddingHorizontal: 14,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  commerceBar: { minHeight: 78, paddingHorizontal: 20, borderBottomWidth: 0 },
  action: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  circle: { borderRadius: 22, borderWidth: 1 },
  titles: { flex: 1, alignItems: 'center', paddingHorizontal: 8 },
  title: { ...font.bold, alignSelf: 'stretch', fontSize: 16, lineHeight: 24, textAlign: 'center' },
  commerceTitle: { fontSize: 23, lineHeight: 35 },
  accent: { width: 46, height: 3, marginTop: 5, borderRadius: 2 },
  subtitle: { ...font.regular, marginTop: 1, fontSize: 9, lineHeight: 14, textAlign: 'center' },
  commerceSubtitle: { fontSize: 12, lineHeight: 19 },
});
