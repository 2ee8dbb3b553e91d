/*
 * Edits the markup, delivery fee, tax and enabled flag of a tenant. Only the changed fields are
 * kept, and each render lays them over the stored settings, so new stored values show through
 * wherever the user has typed nothing. A second copy, the settings at the first change, makes it
 * possible to show what somebody else has saved in the meantime. Saving sends the stored settings
 * together with the changes, and then makes the answer the new base.
 */
import { useState } from 'react';
import { hasApiErrorCode } from '@/core/apiError';
import { readMinor } from '@/core/money';
import { MarkupGovernanceNotice } from '@/network/markup/MarkupGovernanceNotice';
import { markupHints } from '@/network/markup/markup.copy';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { SwitchRow } from '@/ui/controls/Switch';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatExactMoney } from '@/ui/money/formatMoney';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { isInForce } from './deliveryPolicy';
import { WHOLE_REGION } from './deliveryPolicy.api';
import { useDeliveryPolicy } from './deliveryPolicy.queries';
import { Quiet } from './PolicyFieldCard';
import {
  deliveryFeeModes,
  isMarkupLocked,
  type PricingChanges,
  pricingForm,
  readFee,
  readMarkup,
  readPercentage,
  type TenantPricingSettings,
  tenantMarkupModes,
  vatModes,
  withPricingChanges,
} from './pricingSettings';
import {
  deliveryFeeModeLabels,
  markupModeLabels,
  pricingCopy,
  pricingTexts,
  vatModeLabels,
} from './pricingSettings.copy';
import { useUpdatePricingSettings } from './pricingSettings.queries';

/**
 * A failed reload is reported by the isError flag of the result.
 */
type PricingSettingsFormProps = { stored: TenantPricingSettings; onReload: () => Promise<{ isError: boolean }> };

export function PricingSettingsForm({ stored, onReload }: PricingSettingsFormProps) {
  const { language } = useI18n();
  const copy = pricingCopy[language];
  const { mutateAsync, isPending } = useUpdatePricingSettings();
  // An empty object means that nothing is edited. Several places below count its keys to find that
  // out.
  const [changes, setChanges] = useState<PricingChanges>({});
  /** The stored settings when the user began to change them. Later differences are changes by a colleague. */
  const [before, setBefore] = useState(stored);
  // The callback chooses the text for a refusal. For FORBIDDEN it returns undefined and so gives
  // no text of its own.
  const { outcome, setOutcome, attempt } = useOutcome(copy.title, (refusal) =>
    hasApiErrorCode(refusal, 'FORBIDDEN') ? undefined : copy.notSaved,
  );

  /** Whether customers pay the price of the policy for the whole region, and not the fee of these settings. */
  const isReplaced = isInForce(useDeliveryPolicy(WHOLE_REGION).data);

  // What the controls show: the stored settings with the changes on top. It is derived and not
  // kept in state, so it cannot fall behind either of them.
  const form = pricingForm(stored, changes);
  const { deliveryFeeMode, vatMode } = form;
  // A changed amount always comes with the mode that it was typed for. Otherwise 7 percent would become 7 pounds when a
  // colleague changes the mode.
  const change = (changed: PricingChanges) => {
    // Only the first change sets the base. If later changes did so too, a colleague's save between
    // two keystrokes would become part of the base and no longer show up as a difference.
    if (Object.keys(changes).length === 0) setBefore(stored);
    setChanges((now) => ({ ...now, ...changed }));
  };

  // The message stays if the reload fails, because the values on screen are then still the old
  // ones.
  async function reload() {
    const { isError } = await onReload();
    if (!isError) setOutcome(undefined);
  }

  async function save() {
    // No result means that the changes do not make up complete settings, so the user gets a
    // message and no request is sent.
    if (!withPricingChanges(stored, changes)) return setOutcome({ text: copy.incomplete, isDone: false });
    // The saved settings are the new base: later differences are changes by a colleague.
    const saved =
      isReplaced && changes.deliveryFeeMode === 'FIXED' ? `${copy.saved} ${copy.policyApplies}` : copy.saved;
    // The base moves inside the attempt, so a refused save leaves it alone. Each edit creates a
    // new changes object, which is why the comparison by identity below works: if the user types
    // during the request, the object is no longer the one that was sent, and all changes are kept
    // for the next save.
    const isSaved = await attempt(async () => setBefore(await mutateAsync({ stored, changes })), saved);
    // Changes that were made while the request was on its way are not saved yet.
    if (isSaved) setChanges((now) => (now === changes ? {} : now));
  }

  // Each amount box appears only in the mode that uses it. While the changes cannot be combined
  // into settings, the comparison takes the stored values as the next ones, so a half-typed amount
  // does not appear as a replacement.
  return (
    <>
      <MarkupCard stored={stored} changes={changes} onChange={change} />
      <Card small title={copy.deliveryFee}>
        <ChoiceChips
          label={copy.deliveryFee}
          choices={deliveryFeeModes.map((key) => ({ key, label: deliveryFeeModeLabels[language][key] }))}
          chosen={deliveryFeeMode}
          onChoose={(mode) => change({ deliveryFeeMode: mode })}
        />
        {deliveryFeeMode === 'FIXED' && (
          <AmountField
            subject={copy.deliveryFee}
            typed={form.deliveryFee}
            value={readFee(form.deliveryFee)}
            currency={stored.defaultCurrency}
            onType={(deliveryFee) => change({ deliveryFee, deliveryFeeMode })}
          />
        )}
        {deliveryFeeMode === 'FIXED' && <Quiet>{isReplaced ? copy.policyApplies : copy.ownPriceOnly}</Quiet>}
      </Card>
      <Card small title={copy.tax}>
        <ChoiceChips
          label={copy.tax}
          choices={vatModes.map((key) => ({ key, label: vatModeLabels[language][key] }))}
          chosen={vatMode}
          onChoose={(mode) => change({ vatMode: mode })}
        />
        {vatMode === 'PERCENT' && (
          <AmountField
            subject={copy.tax}
            typed={form.vat}
            value={readPercentage(form.vat)}
            onType={(vat) => change({ vat, vatMode })}
          />
        )}
      </Card>
      <Card small>
        <SwitchRow label={copy.enabled} value={form.enabled} onChange={(enabled) => change({ enabled })} />
      </Card>
      <ReplacedValues
        before={pricingTexts(before, language)}
        now={pricingTexts(stored, language)}
        next={pricingTexts(withPricingChanges(stored, changes) ?? stored, language)}
      />
      <CommandOutcome outcome={outcome} isEdited={Object.keys(changes).length > 0} onRefresh={reload} />
      <Button
        label={isPending ? copy.saving : copy.save}
        // If a colleague has saved meanwhile, the replaced values must be on view for a moment before the press counts.
        agreesTo={stored.updatedAt === before.updatedAt ? undefined : stored.updatedAt}
        onPress={save}
      />
    </>
  );
}

type MarkupCardProps = {
  stored: TenantPricingSettings;
  changes: PricingChanges;
  onChange: (changed: PricingChanges) => void;
};

/**
 * Shows either the governance notice or the controls, never both, so a locked markup cannot be
 * edited here.
 */
function MarkupCard({ stored, changes, onChange }: MarkupCardProps) {
  const { language } = useI18n();
  const copy = pricingCopy[language];
  // Derived from the same two objects as the form of the parent, so the card and the rest of the
  // page agree.
  const { markup, tenantMarkupMode } = pricingForm(stored, changes);
  const { markupGovernance, defaultCurrency } = stored;
  // Pressing the chip that is already chosen does nothing; without that check it would wipe the
  // typed value. Typing sends the mode along with the text, so the two stay together in the
  // changes. The currency is passed only for a fixed markup, and its absence makes the box show a
  // percent sign.
  return (
    <Card small title={copy.markup}>
      {markupGovernance && isMarkupLocked(stored) ? (
        <MarkupGovernanceNotice value={markupGovernance} language={language} />
      ) : (
        <>
          <ChoiceChips
            label={copy.markup}
            choices={tenantMarkupModes.map((key) => ({ key, label: markupModeLabels[language][key] }))}
            chosen={tenantMarkupMode}
            // A percentage must not be sent as an amount, so a new value has to be typed.
            onChoose={(mode) => mode !== tenantMarkupMode && onChange({ tenantMarkupMode: mode, markup: '' })}
          />
          <AmountField
            subject={copy.markup}
            typed={markup}
            value={readMarkup(markup, tenantMarkupMode)}
            currency={tenantMarkupMode === 'FIXED' ? defaultCurrency : undefined}
            onType={(text) => onChange({ markup: text, tenantMarkupMode })}
          />
        </>
      )}
    </Card>
  );
}

type AmountFieldProps = {
  /**
   * Only part of the spoken label. The visible labels of several boxes can be identical, and a
   * screen reader user needs the subject to tell them apart.
   */
  subject: string;
  typed: string;
  /** In hundredths. Undefined if the text cannot be read. */
  value: number | undefined;
  /** Currency of an amount; undefined for a percentage. */
  currency?: string;
  onType: (text: string) => void;
};

function AmountField({ subject, typed, value, currency, onType }: AmountFieldProps) {
  const { language } = useI18n();
  const { unreadableAmount } = tenantMobileCopy(language).common;
  // An empty box has no value either, but it is not marked as wrong. Only text that is there and
  // cannot be read gets the error.
  const isUnreadable = value === undefined && typed.trim() !== '';
  // The hint repeats the amount as it was understood, so 1250 hundredths are shown as 12.5 units
  // of the currency. Zero gets a hint, too, because only undefined is excluded. Percentages have
  // no hint, and their error text differs from that for amounts.
  return (
    <TextField
      label={`${pricingCopy[language].value} (${currency ?? '%'})`}
      spokenLabel={`${pricingCopy[language].value} (${currency ?? '%'}) ${subject}`}
      value={typed}
      onChangeText={onType}
      keyboardType="decimal-pad"
      hint={currency && value !== undefined ? [formatExactMoney(readMinor(value, currency), language)] : undefined}
      error={isUnreadable ? (currency ? unreadableAmount : markupHints[language].PERCENTAGE) : undefined}
    />
  );
}
