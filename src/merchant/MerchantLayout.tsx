/*
 * Draws the merchant frame: a sidebar or a bottom bar, the header, the current operator, and the
 * tabs with their screens. MerchantLayout listens to the workspace revision and passes it as a
 * key; MerchantWorkspaceLayout, beneath the provider, reads the measures, the operator and the
 * number of new orders and hands them down. A new revision throws away the component state under
 * the key, while what is stored elsewhere stays.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { getMerchantWorkspaceRevision, subscribeMerchantWorkspaceRevision } from '@/core/session/merchantWorkspace';
import { useLateSwitch, useMerchantWorkspaceIdentity } from '@/network/workspace/merchantWorkspace.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { MerchantHeaderInsetsContext } from '@/ui/workspace/headerInsets';
import { WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { useNewOrderCount } from './orders/merchantOrders.queries';
import { MerchantSidebar } from './workspace/MerchantSidebar';
import { MerchantWorkspaceHeader } from './workspace/MerchantWorkspaceHeader';
import { MerchantWorkspaceIdentity } from './workspace/MerchantWorkspaceIdentity';
import { MerchantWorkspaceProvider, useMerchantResponsive } from './workspace/merchantFrame';
import { merchantHiddenRoutes, merchantTabs } from './workspace/merchantTabs';

/**
 * Frame of all merchant screens. After a switch to another operator's workspace it is mounted anew, so that no screen
 * keeps anything of the previous one.
 */
export function MerchantLayout() {
  const revision = useSyncExternalStore(subscribeMerchantWorkspaceRevision, getMerchantWorkspaceRevision);
  return (
    <MerchantWorkspaceProvider key={revision}>
      <MerchantWorkspaceLayout />
    </MerchantWorkspaceProvider>
  );
}

/**
 * Apart from MerchantLayout so that useMerchantResponsive is called beneath
 * MerchantWorkspaceProvider, and the hooks here start afresh with each revision.
 */
function MerchantWorkspaceLayout() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // Two separate matters: on a tablet the header replaces the bottom bar, while the sidebar has a
  // width of 0 whenever it is not shown, even on a tablet.
  const { isTablet, sidebarWidth } = useMerchantResponsive();
  const { data: workspace } = useMerchantWorkspaceIdentity();
  // Gets undefined until the operator is known. With the id, a switch whose answer was lost can
  // still be finished.
  useLateSwitch(workspace?.tenant.id);
  // Read once here so that the sidebar, header and tabs show the same number.
  const newOrders = useNewOrderCount();

  return (
    <View style={[styles.frame, { backgroundColor: theme.background }]}>
      {sidebarWidth > 0 && <MerchantSidebar width={sidebarWidth} newOrders={newOrders} />}
      <View style={styles.column}>
        {isTablet && <MerchantWorkspaceHeader newOrders={newOrders} operator={workspace?.tenant} />}
        <MerchantWorkspaceIdentity operator={workspace?.tenant} phone={!isTablet} />
        <MerchantHeaderInsetsContext value>
          <WorkspaceTabs
            tabs={merchantTabs(language, newOrders)}
            hiddenRoutes={merchantHiddenRoutes}
            hasBar={!isTablet}
            hidesWithKeyboard
            barHeight={70}
            spaceBelow={8}
            barStyle={[styles.bar, { borderColor: theme.border }]}
            labelStyle={styles.label}
          />
        </MerchantHeaderInsetsContext>
      </View>
    </View>
  );
}

/**
 * A minimum width of 0 lets the column shrink beside the sidebar even if its content is wider.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, flexDirection: 'row' },
  column: { flex: 1, minWidth: 0 },
  bar: { borderTopWidth: 1, borderTopStartRadius: 28, borderTopEndRadius: 28 },
  label: { ...font.semibold, fontSize: 10.5 },
});
