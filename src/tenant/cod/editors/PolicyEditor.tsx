/*
 * Edits the cash policy as a form of switches and texts. What is shown is the saved policy with
 * the user's own changes laid over it, so a newer policy from the parent appears in the untouched
 * fields. On saving, the texts are read back into numbers, checked by `policySchema` and compared
 * with the stored policy, and `onSave` gets the fields that differ. `ReplacedValues` receives the
 * earlier, the saved and the typed values under their labels.
 */
import { type ReactNode, useState } from 'react';
import { ReplacedValues } from '@/ui/commands/ReplacedValues';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { readCount, toLatinDigits } from '@/ui/input/digits';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import {
  COD_CURRENCIES,
  type CodPolicy,
  POLICY_SWITCHES,
  type PolicyBody,
  type PolicySwitch,
  policyBodyOf,
  policySchema,
} from '../cashNetwork';
import { policyEditorCopy } from '../codEditors.copy';
import { codScreenCopy } from '../codScreen.copy';
import { minorToDecimal, typedByCurrency } from './typedValues';

/**
 * `message` gives way to the form's own error while the last attempt to save was invalid.
 */
type PolicyEditorProps = {
  policy: CodPolicy;
  busy: boolean;
  message: ReactNode;
  onClose: () => void;
  onSave: (changes: Partial<PolicyBody>) => Promise<void>;
};

/**
 * Numbers and the time stay text while they are edited, so a half-typed value can stand in its
 * field until `save` reads it.
 */
type PolicyForm = Record<PolicySwitch, boolean> & Record<'maxAge' | 'SYP' | 'USD' | 'cutoff', string>;

/**
 * Thresholds come in hundredths and are shown as decimals: 1250 becomes "12.50". A policy without
 * a cutoff gives an empty field, which `save` turns back into null.
 */
function formOf({
  maxCustodyAgeMinutes,
  thresholdByCurrency,
  dailyCutoffLocalTime,
  ...switches
}: CodPolicy): PolicyForm {
  return {
    ...switches,
    maxAge: String(maxCustodyAgeMinutes),
    SYP: minorToDecimal(thresholdByCurrency.SYP),
    USD: minorToDecimal(thresholdByCurrency.USD),
    cutoff: dailyCutoffLocalTime ?? '',
  };
}

export function PolicyEditor({ policy, busy, message, onClose, onSave }: PolicyEditorProps) {
  const { language } = useCodUI();
  const copy = policyEditorCopy[language];
  const [isInvalid, setInvalid] = useState(false);
  // Only the fields that the user has changed. The others show what a colleague saves meanwhile.
  const [changes, setChanges] = useState<Partial<PolicyForm>>({});
  const saved = formOf(policy);
  const before = formOf(useTypedOver(policy, Object.keys(changes).length > 0));
  const typed = { ...saved, ...changes };
  // The cutoff is converted here and not in `typed`, which feeds the fields, so the user keeps
  // seeing the digits he typed while `save` gets "18:00".
  const form = { ...typed, cutoff: toLatinDigits(typed.cutoff) };
  // A field stays in `changes` even when it is set back to its saved value; `save` then finds no
  // difference and leaves it out.
  const change = (name: keyof PolicyForm, value: string | boolean) => setChanges((now) => ({ ...now, [name]: value }));
  const bind = (name: 'maxAge' | 'SYP' | 'USD' | 'cutoff') => ({
    label: copy[name],
    value: typed[name],
    disabled: busy,
    onChange: (text: string) => change(name, text),
  });
  const textOf = (value: string | boolean) =>
    typeof value === 'string' ? value || '-' : codScreenCopy[language][value ? 'enabled' : 'disabled'];
  const named = (values: PolicyForm) =>
    Object.fromEntries(Object.entries(values).map(([name, value]) => [copy[name as keyof PolicyForm], textOf(value)]));

  // An amount that cannot be read becomes NaN for the schema to refuse, while an empty one is left
  // out of the thresholds.
  async function save() {
    const { maxAge, SYP, USD, cutoff, ...switches } = form;
    const body = policySchema.safeParse({
      ...switches,
      maxCustodyAgeMinutes: readCount(maxAge),
      thresholdByCurrency: typedByCurrency({ SYP, USD }, COD_CURRENCIES),
      dailyCutoffLocalTime: cutoff.trim() || null,
    });
    // Set on success too, so that the error of an earlier attempt goes away.
    setInvalid(!body.success);
    if (!body.success) return;
    const stored = policyBodyOf(policy);
    // Compared as JSON because the thresholds are an object, and two equal objects are not
    // identical.
    const isChanged = ([name, value]: [string, unknown]) =>
      JSON.stringify(value) !== JSON.stringify({ ...stored }[name]);
    // The thresholds are one field of the body: if just the SYP amount was changed, the filled USD
    // amount is sent with it. If nothing differs, `onSave` still gets an empty object.
    await onSave(Object.fromEntries(Object.entries(body.data).filter(isChanged)));
  }

  return (
    <CodSheet title={copy.title} busy={busy} onClose={onClose}>
      {POLICY_SWITCHES.map((name) => (
        <CodToggle
          key={name}
          label={copy[name]}
          value={form[name]}
          disabled={busy}
          onChange={(value) => change(name, value)}
        />
      ))}
      <CodField number="count" {...bind('maxAge')} />
      <CodField number="amount" {...bind('SYP')} />
      <CodField number="amount" {...bind('USD')} />
      <CodField placeholder="18:00" {...bind('cutoff')} />
      <ReplacedValues before={named(before)} now={named(saved)} next={named(form)} />
      {isInvalid ? (
        <ScrollIntoView>
          <CodText error>{copy.invalid}</CodText>
        </ScrollIntoView>
      ) : (
        message
      )}
      <CodButton agreesTo={JSON.stringify(saved)} label={copy.save} busy={busy} onPress={save} />
    </CodSheet>
  );
}
