import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { V2Page } from '@/ui/kits/v2/V2Page';

/** Page of a checkout step (basket, address, payment, review), with its buttons side by side in the footer. */
export function StepPage({ footer, ...page }: ComponentProps<typeof V2Page>) {
  return (
    <V2Page
      {...page}
      notificationRoute="/(customer)/notifications"
      footer={footer && <View style={styles.row}>{footer}</View>}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
