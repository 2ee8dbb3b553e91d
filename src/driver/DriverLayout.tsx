import { StyleSheet } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { driverHiddenRoutes, driverTabs } from './driverRoutes';
import { useDriverPresence } from './presence.queries';

export function DriverLayout() {
  const { language } = useI18n();
  return (
    <>
      <Heartbeat />
      <WorkspaceTabs
        tabs={driverTabs(language)}
        hiddenRoutes={driverHiddenRoutes}
        barHeight={72}
        spaceBelow={12}
        barStyle={styles.bar}
        labelStyle={styles.label}
      />
    </>
  );
}

/** Sends the driver's heartbeats, whichever screen is open. */
function Heartbeat() {
  useDriverPresence();
  return null;
}

const styles = StyleSheet.create({
  bar: { borderTopStartRadius: 28, borderTopEndRadius: 28 },
  // Small enough for "Notifications" in a quarter of the narrowest phone.
  label: { fontSize: 11 },
});
