import { StyleSheet } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { driverHiddenRoutes, driverTabs } from './driverRoutes';

export function DriverLayout() {
  const { language } = useI18n();
  return (
    <WorkspaceTabs
      tabs={driverTabs(language)}
      hiddenRoutes={driverHiddenRoutes}
      barHeight={72}
      spaceBelow={12}
      barStyle={styles.bar}
      labelStyle={styles.label}
    />
  );
}

const styles = StyleSheet.create({
  bar: { borderTopStartRadius: 28, borderTopEndRadius: 28 },
  // "Notifications" fits a quarter of the narrowest phone.
  label: { fontSize: 11 },
});
