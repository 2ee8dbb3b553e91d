import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { majorText, money } from '@/core/money';
import { readCount } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { Revealed } from '@/ui/page/Revealed';
import { BOTH_MODES, modeLabel } from '../collectionModes';
import { collectionModes } from '../gatewayCommands';
import { parseManualAmount } from '../manualAmounts';
import { type GatewaySecurityPolicy, gatewaySecurityPolicySchema } from '../securityPolicy';
import { gatewayPolicyCopy } from './gatewayPolicies.copy';
import type { ConsoleProps } from './operation';

const limits = [
  ['dualApprovalThresholdMinor', 'independentApprovalStartingAt'],
  ['maxPayoutMinor', 'maximumPerPayout'],
  ['maxWindowAmountMinor', 'maximumWithinTheTimeWindow'],
] as const;
const times = [
  ['recipientCoolingMinutes', 'recipientChangeCoolingPeriodMinutes6043200', 5],
  ['balanceFreshnessSeconds', 'maximumProviderBalanceAgeSeconds10300', 3],
  ['velocityWindowSeconds', 'payoutTimeWindowSeconds6086400', 5],
] as const;

type Typed = Record<string, string>;

function typedPolicy(currencies: string[], saved: unknown): Typed {
  const { data } = gatewaySecurityPolicySchema.safeParse(saved);
  const amounts = currencies.flatMap((currency) =>
    limits.map(([name]) => {
      const minor = data?.currencyLimits[currency]?.[name];
      return [`${currency}.${name}`, minor ? majorText(money(BigInt(minor), currency)) : ''];
    }),
  );
  return Object.fromEntries([...amounts, ...times.map(([name]) => [name, data ? String(data[name]) : ''])]);
}

/** Nothing unless every amount and time can be read, and the limits agree with each other. */
export function readPolicy(currencies: string[], typed: Typed): GatewaySecurityPolicy | undefined {
  const currencyLimits: GatewaySecurityPolicy['currencyLimits'] = {};
  for (const currency of currencies) {
    const [approval, most, within] = limits.map(
      ([name]) => parseManualAmount(typed[`${currency}.${name}`] ?? '', currency)?.minor,
    );
    if (!approval || !most || !within || approval > most || within < most) return undefined;
    currencyLimits[currency] = {
      dualApprovalThresholdMinor: String(approval),
      maxPayoutMinor: String(most),
      maxWindowAmountMinor: String(within),
    };
  }
  const read = Object.fromEntries(times.map(([name]) => [name, readCount(typed[name] ?? '')]));
  return gatewaySecurityPolicySchema.safeParse({ currencyLimits, ...read }).data;
}

export function SecurityPolicyEditor(props: ConsoleProps) {
  const { currencyCodes = [], securityPolicy } = props.gateway.wallet ?? {};
  // What is typed belongs to the policy as it was then.
  return <SecurityPolicyForm key={JSON.stringify([currencyCodes, securityPolicy])} {...props} />;
}

function SecurityPolicyForm({ gateway, can, isBusy, operate }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const { currencyCodes = [], securityPolicy } = gateway.wallet ?? {};
  const [typed, setTyped] = useState(() => typedPolicy(currencyCodes, securityPolicy));
  const [isInvalid, setInvalid] = useState(false);
  const disabled = !can('configureWallet');

  function save() {
    const policy = readPolicy(currencyCodes, typed);
    setInvalid(!policy);
    return policy && operate({ action: 'CONFIGURE_SECURITY_POLICY', securityPolicy: policy });
  }

  const field = (name: string, label: string, maxLength: number) => (
    <CodField
      key={name}
      numeric
      label={label}
      value={typed[name] ?? ''}
      maxLength={maxLength}
      disabled={disabled}
      onChange={(text) => setTyped({ ...typed, [name]: text })}
    />
  );

  return (
    <CodCard title={copy.payoutLimitsAndIndependentApprovals}>
      <CodText muted>
        {
          copy.savingLimitsDoesNotEnableTransfersTheServerEnforcesActiveAdministratorPermissionsRecipientCoolingAndProviderBalanceFreshness
        }
      </CodText>
      {currencyCodes.length === 0 ? (
        <CodText muted>{copy.configureAWalletAndItsCurrenciesFirst}</CodText>
      ) : (
        <>
          {currencyCodes.map((currency) => (
            <View key={currency} style={styles.fields}>
              <CodText>{currencyLabel(currency, language)}</CodText>
              {limits.map(([name, label]) =>
                field(`${currency}.${name}`, `${copy[label]} (${currencyLabel(currency, language)})`, 22),
              )}
            </View>
          ))}
          {times.map(([name, label, longest]) => field(name, copy[label], longest))}
          {isInvalid && (
            <CodText error>
              {
                copy.enterPositiveCurrencyAmountsAndValidTimeLimitsApprovalThresholdMustNotExceedThePayoutLimitTheWindowMustCoverOnePayout
              }
            </CodText>
          )}
          <CodButton label={copy.saveSecurityPolicy} disabled={disabled} busy={isBusy} onPress={save} />
        </>
      )}
    </CodCard>
  );
}

/** Which ways to pay by wallet each operator may offer. */
export function TenantPolicyEditor({ gateway: { tenantPolicies = [] }, can, isBusy, operate }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const [tenantId, setTenantId] = useState('');
  const [mode, setMode] = useState(BOTH_MODES);
  const [edits, setEdits] = useState(0);
  const disabled = !can('manageTenantPolicies');
  const fields = (
    <View style={styles.fields}>
      <CodField
        label={copy.tenantReference}
        value={tenantId}
        maxLength={191}
        disabled={disabled}
        onChange={setTenantId}
      />
      <CodChoice
        label={copy.allowedCollectionModes}
        value={mode}
        options={[
          ...collectionModes.map((id) => ({ id, name: modeLabel(id, language) })),
          { id: BOTH_MODES, name: copy.bothModes },
        ]}
        disabled={disabled}
        onChange={setMode}
      />
    </View>
  );
  return (
    <CodCard title={copy.tenantCollectionPolicies}>
      <CodText muted>
        {copy.chooseAllowedPaymentAndDeliveryCombinationsSavingDoesNotActivateAPolicyOrEnableRealPayments}
      </CodText>
      <CodText muted>{copy.tenantActivationReadinessBlocked}</CodText>
      {tenantPolicies.map((policy) => (
        <CodCard key={policy.tenantId} compact>
          <CodText selectable>{policy.tenantId}</CodText>
          <CodText>{policy.allowedModes.map((allowed) => modeLabel(allowed, language)).join(' · ')}</CodText>
          <CodText muted>{policy.enabled ? copy.policyEnabled : copy.policyAwaitingActivation}</CodText>
          <CodButton
            secondary
            label={copy.editAllowedModes}
            disabled={disabled}
            onPress={() => {
              const [only = BOTH_MODES, ...others] = policy.allowedModes;
              setTenantId(policy.tenantId);
              setMode(others.length > 0 ? BOTH_MODES : only);
              setEdits(edits + 1);
            }}
          />
        </CodCard>
      ))}
      {/* Below many operators nobody would see that it has been filled in. */}
      {edits > 0 ? <Revealed key={edits}>{fields}</Revealed> : fields}
      <CodButton
        label={copy.saveAllowedModes}
        disabled={disabled || tenantId.trim() === ''}
        busy={isBusy}
        onPress={() =>
          operate({
            action: 'SET_TENANT_POLICY',
            tenantId: tenantId.trim(),
            allowedModes: collectionModes.filter((one) => mode === BOTH_MODES || one === mode),
          })
        }
      />
    </CodCard>
  );
}

const styles = StyleSheet.create({ fields: { gap: 16 } });
