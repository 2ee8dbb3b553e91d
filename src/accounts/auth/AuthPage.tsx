import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Page } from '@/ui/page/Page';
import { spacing } from '@/ui/theme/baseTokens';
import { BackButton } from '@/ui/widgets/BackButton';

/** The page of a signed-out form, which stands in the middle where there is room. */
export function AuthPage({ foot, children }: { foot?: ReactNode; children: ReactNode }) {
  return (
    <Page width="form" heading={<BackButton home="/(auth)/role-select" />}>
      <View style={styles.body}>{children}</View>
      {foot}
    </Page>
  );
}

const styles = StyleSheet.create({
  body: { flexGrow: 1, justifyContent: 'center', gap: spacing.xxl, paddingVertical: spacing.xxl },
});
