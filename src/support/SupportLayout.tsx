/*
 * Lays out the support workspace as four tabs whose titles come from the copy of the current
 * language, and passes them to WorkspaceTabs with the routes that get no tab. Those two, kb and
 * settings, are opened from the menu of SupportProfileScreen.
 */
import { StyleSheet } from 'react-native';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';

const copy = copyByLanguage({
  home: { ar: 'الدعم', en: 'Support' },
  tickets: { ar: 'التذاكر', en: 'Tickets' },
  notifications: { ar: 'الإشعارات', en: 'Notifications' },
  profile: { ar: 'الملف الشخصي', en: 'Profile' },
});

export function SupportLayout() {
  const text = copy[useI18n().language];
  return (
    <WorkspaceTabs
      tabs={[
        { route: 'index', title: text.home, icon: 'home-outline' },
        { route: 'tickets', title: text.tickets, icon: 'chatbubbles-outline' },
        { route: 'notifications', title: text.notifications, icon: 'notifications-outline' },
        { route: 'profile', title: text.profile, icon: 'settings-outline' },
      ]}
      hiddenRoutes={['kb', 'settings']}
      barHeight={72}
      spaceBelow={12}
      barStyle={styles.flat}
    />
  );
}

/**
 * Elevation draws the shadow of a view on Android, so zero keeps the bar flat there.
 */
const styles = StyleSheet.create({ flat: { elevation: 0 } });
