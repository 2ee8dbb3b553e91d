import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { majorText, money } from '@/core/money';
import { ReplacedValues, replacedBy } from '@/ui/commands/ReplacedValues';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { readCount, toLatinDigits } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import type { CentralGateway } from '../centralGateway';
import { collectionModes } from '../centralGatewayActions';
import { BOTH_MODES, inOrder, modeLabel } from '../collectionModes';
import { parseManualAmount } from '../manualAmounts';
import { type GatewaySecurityPolicy, gatewaySecurityPolicySchema } from '../securityPolicy';
import { PagedRows } from '../workspace/PagedRows';
import type { ConsoleProps } from './consoleProps';
import { gatewayPolicyCopy } from './gatewayPolicies.copy';

const limits = [
  ['dualApprovalThresholdMinor', 'independentApprovalStartingAt'],
  ['maxPayoutMinor', 'maximumPerPayout'],
  ['maxWindowAmountMinor', 'maximumWithinTheTimeWindow'],
] as const;
const times = [
  ['recipientCoolingMinutes', 'recipientChangeCoolingPeriodMinutes6043200'],
  ['balanceFreshnessSeconds', 'maximumProviderBalanceAgeSeconds10300'],
  ['velocityWindowSeconds', 'payoutTimeWindowSeconds6086400'],
] as const;

type Typed = Record<string, string>;
type Field = [name: string, label: string];

function typedPolicy(currencies: string[], policy: GatewaySecurityPolicy | undefined): Typed {
  const amounts = currencies.flatMap((currency) =>
    limits.map(([name]) => {
      const minor = policy?.currencyLimits[currency]?.[name];
      return [`${currency}.${name}`, minor ? majorText(money(BigInt(minor), currency)) : ''];
    }),
  );
  return Object.fromEntries([...amounts, ...times.map(([name]) => [name, policy ? String(policy[name]) : ''])]);
}

/** Undefined unless every amount and time is valid and the limits agree with each other. */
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

export function GatewaySecurityPolicyEditor({ gateway, can, isBusy, operate }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const { currencyCodes = [], securityPolicy } = gateway.wallet ?? {};
  const saved = typedPolicy(currencyCodes, securityPolicy);
  // Holds only the fields that the user has changed. All others follow the latest record, so that saving does not put
  // back a limit that a colleague has changed meanwhile.
  const [changes, setChanges] = useState<Typed>({});
  const isChanged = Object.keys(changes).length > 0;
  const before = typedPolicy(currencyCodes, useTypedOver(securityPolicy, isChanged));
  const typed = { ...saved, ...changes };
  const policy = readPolicy(currencyCodes, typed);
  const next = policy ? typedPolicy(currencyCodes, policy) : typed;
  const isReplacing = isChanged && replacedBy(next, { before, now: saved }).length > 0;
  const [isInvalid, setInvalid] = useState(false);
  const disabled = !can('configureWallet');

  async function save() {
    setInvalid(!policy);
    if (!policy) return;
    const isOutdated = ({ wallet }: CentralGateway) =>
      replacedBy(next, { before: saved, now: typedPolicy(currencyCodes, wallet?.securityPolicy) }).length > 0;
    if (await operate({ action: 'CONFIGURE_SECURITY_POLICY', securityPolicy: policy }, isOutdated)) setChanges({});
  }

  const amounts = (currency: string) =>
    limits.map(
      ([name, label]): Field => [`${currency}.${name}`, `${copy[label]} (${currencyLabel(currency, language)})`],
    );
  const durations = times.map(([name, label]): Field => [name, copy[label]]);
  const named = (values: Typed) =>
    Object.fromEntries(
      [...currencyCodes.flatMap(amounts), ...durations].map(([name, label]) => [label, values[name] ?? '']),
    );

  const field = (number: 'amount' | 'count', [name, label]: Field) => (
    <CodField
      key={name}
      number={number}
      label={label}
      value={typed[name] ?? ''}
      disabled={disabled}
      onChange={(text) => setChanges({ ...changes, [name]: text })}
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
              {amounts(currency).map((one) => field('amount', one))}
            </View>
          ))}
          {durations.map((one) => field('count', one))}
          {isReplacing && <ReplacedValues before={named(before)} now={named(saved)} next={named(next)} />}
          {isInvalid && (
            <CodText error>
              {
                copy.enterPositiveCurrencyAmountsAndValidTimeLimitsApprovalThresholdMustNotExceedThePayoutLimitTheWindowMustCoverOnePayout
              }
            </CodText>
          )}
          <CodButton
            agreesTo={isReplacing ? JSON.stringify(saved) : undefined}
            label={copy.saveSecurityPolicy}
            disabled={disabled}
            busy={isBusy}
            onPress={save}
          />
        </>
      )}
    </CodCard>
  );
}

const readReference = (typed: string) => toLatinDigits(typed).trim();

const modesOf = (id: string, { tenantPolicies = [] }: CentralGateway) =>
  inOrder(tenantPolicies.find(({ tenantId }) => tenantId === id)?.allowedModes ?? []);

/** The ways to pay by wallet that each operator may offer. */
export function GatewayTenantPolicyEditor({ gateway, can, isBusy, operate }: ConsoleProps) {
  const { language } = useCodUI();
  const copy = gatewayPolicyCopy[language];
  const [tenantId, setTenantId] = useState('');
  const [mode, setMode] = useState(BOTH_MODES);
  const [edits, setEdits] = useState(0);
  /** The operator's modes that the user has seen or sent. Others come from a colleague, and are not replaced unseen. */
  const [known, setKnown] = useState<string[]>([]);
  const disabled = !can('manageTenantPolicies');

  function save() {
    const id = readReference(tenantId);
    const allowedModes = collectionModes.filter((one) => mode === BOTH_MODES || one === mode);
    return operate({ action: 'SET_TENANT_POLICY', tenantId: id, allowedModes }, (now) => {
      const [stored, next] = [modesOf(id, now), inOrder(allowedModes)];
      setKnown([stored, next]);
      return ![...known, next].includes(stored);
    });
  }

  function choose(reference: string) {
    setTenantId(reference);
    setKnown([modesOf(readReference(reference), gateway)]);
  }

  const fields = (
    <View style={styles.fields}>
      <CodField label={copy.tenantReference} value={tenantId} maxLength={191} disabled={disabled} onChange={choose} />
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
      <PagedRows rows={gateway.tenantPolicies ?? []}>
        {(policy) => (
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
                choose(policy.tenantId);
                setMode(others.length > 0 ? BOTH_MODES : only);
                setEdits(edits + 1);
              }}
            />
          </CodCard>
        )}
      </PagedRows>
      {/* Scrolls to the fields: below a long list, the user would not see that they have been filled in. */}
      {edits > 0 ? <ScrollIntoView key={edits}>{fields}</ScrollIntoView> : fields}
      <CodButton
        label={copy.saveAllowedModes}
        disabled={disabled || tenantId.trim() === ''}
        busy={isBusy}
        onPress={save}
      />
    </CodCard>
  );
}

const styles = StyleSheet.create({ fields: { gap: 16 } });
