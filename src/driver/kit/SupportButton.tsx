import { useSuggestedSubject } from '@/tickets/newTicket';
import { Button } from '@/ui/controls/Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { driverPortalLabel } from '../driver.copy';

type SupportButtonProps = { problem: 'nobodyOpens' | 'deliveryProblem'; orderId: string };

/** Leads to support, with the number of the order in the subject of the new ticket. */
export function SupportButton({ problem, orderId }: SupportButtonProps) {
  const { language } = useI18n();
  const suggestSubject = useSuggestedSubject();

  function askSupport() {
    // Customers write of their order under the same number.
    suggestSubject(`${driverPortalLabel(language, 'helpWithOrder')} ${orderId.slice(-8)}`);
    openScreen('/(driver)/driver-support');
  }

  return (
    <Button
      kind="secondary"
      icon="help-buoy-outline"
      label={driverPortalLabel(language, problem)}
      onPress={askSupport}
    />
  );
}
