import { StyleSheet, View } from 'react-native';
import { useScrollIntoView } from '@/ui/page/pressGuard';
import { FinancialAccountSummary } from '../accounts/FinancialAccountSummary';
import { type LandingLink, LandingLinks } from './LandingParts';

/** The full account, which opens at the end of the page. The page scrolls to it, since it would appear out of view. */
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
