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

/** Tells the server that the driver is there, whichever screen he looks at. */
function Heartbeat() {
  useDriverPresence();
  return null;
}

const styles = StyleSheet.create({
  bar: { borderTopStartRadius: 28, borderTopEndRadius: 28 },
  // "Notifications" fits a quarter of the narrowest phone.
  label: { fontSize: 11 },
});
