import { StyleSheet, View } from 'react-native';
import { useScrollIntoView } from '@/ui/page/pressGuard';
import { FinancialAccountSummary } from '../accounts/FinancialAccountSummary';
import { type LandingLink, LandingLinks } from './LandingParts';

/** Opens below what the person was looking at, so the page leads there. */
export function AccountDetails({ links }: { links: readonly LandingLink[] }) {
  const beginning = useScrollIntoView();
  return (
    <View style={styles.details}>
      <View ref={beginning}>
        <LandingLinks links={links} />
      </View>
      <FinancialAccountSummary />
    </View>
  );
}

const styles = StyleSheet.create({ details: { gap: 16 } });
