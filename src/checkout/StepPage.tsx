import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { MobileV2Header } from '@/ui/kits/v2/MobileV2Header';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { Page } from '@/ui/page/Page';

type StepPageProps = ComponentProps<typeof Page> & { title: string; subtitle: string };

/** What the steps from the basket to the order look like. The button that leads on stands beside what belongs to it. */
export function StepPage({ title, subtitle, onBack, footer, ...page }: StepPageProps) {
  const { palette, language } = useV2Look();
  return (
    <Page
      {...page}
      background={palette.background}
      bar={
        <MobileV2Header
          {...{ title, subtitle, onBack, palette, language }}
          notificationRoute="/(customer)/notifications"
        />
      }
      footer={footer && <View style={styles.row}>{footer}</View>}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
