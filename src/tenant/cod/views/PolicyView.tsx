/*
 * Shows the custody policy read-only: the age limit, the daily cutoff, the switches and the
 * thresholds per currency. Switches and currencies come from shared lists, so a name in
 * POLICY_SWITCHES must exist both as a key of the policy and as a key of the copy. Changes are
 * made in a form that open starts.
 */
import { money } from '@/core/money';
import { CodButton, CodCard, CodMoney, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { COD_CURRENCIES, POLICY_SWITCHES } from '../cashNetwork';
import type { NetworkProps } from '../codNetworkViews';
import { codScreenCopy } from '../codScreen.copy';

/** The rules for the cash that drivers carry. */
export function PolicyView({ overview: { policy }, rights, canAct, open }: NetworkProps) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  return (
    <CodCard title={copy.collectionPolicy}>
      <CodText>{`${copy.maxAge}: ${policy.maxCustodyAgeMinutes} ${copy.minutes}`}</CodText>
      <CodText>{`${copy.cutoff}: ${policy.dailyCutoffLocalTime ?? copy.notConfigured}`}</CodText>
      {POLICY_SWITCHES.map((name) => (
        <CodText key={name}>{`${copy[name]}: ${policy[name] ? copy.enabled : copy.disabled}`}</CodText>
      ))}
      {COD_CURRENCIES.map((code) => {
        // A currency without a usable threshold is left out, where a missing cutoff is spelled out
        // as not configured.
        const threshold = money(policy.thresholdByCurrency[code], code);
        return threshold && <CodMoney exact compact key={code} label={copy.threshold} amount={threshold} />;
      })}
      {rights.canConfigure && (
        <CodButton label={copy.editPolicy} disabled={!canAct} onPress={() => open({ kind: 'policy' })} />
      )}
    </CodCard>
  );
}
