import { type ReactNode, useState } from 'react';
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
import { minorToDecimal, typedByCurrency } from './typedValues';

type PolicyEditorProps = {
  policy: CodPolicy;
  busy: boolean;
  message: ReactNode;
  onClose: () => void;
  onSave: (changes: Partial<PolicyBody>) => void;
};

export function PolicyEditor({ policy, busy, message, onClose, onSave }: PolicyEditorProps) {
  const { language } = useCodUI();
  const copy = policyEditorCopy[language];
  const [isInvalid, setInvalid] = useState(false);
  const [before] = useState(() => policyBodyOf(policy));
  const [form, setForm] = useState(() => ({
    switches: Object.fromEntries(POLICY_SWITCHES.map((name) => [name, policy[name]])) as Record<PolicySwitch, boolean>,
    maxAge: String(policy.maxCustodyAgeMinutes),
    SYP: minorToDecimal(policy.thresholdByCurrency.SYP),
    USD: minorToDecimal(policy.thresholdByCurrency.USD),
    cutoff: policy.dailyCutoffLocalTime ?? '',
  }));
  const bind = (name: 'maxAge' | 'SYP' | 'USD' | 'cutoff') => ({
    label: copy[name],
    value: form[name],
    disabled: busy,
    onChange: (text: string) => setForm((now) => ({ ...now, [name]: toLatinDigits(text) })),
  });

  function save() {
    const body = policySchema.safeParse({
      ...form.switches,
      maxCustodyAgeMinutes: readCount(form.maxAge),
      thresholdByCurrency: typedByCurrency(form, COD_CURRENCIES),
      dailyCutoffLocalTime: form.cutoff.trim() || null,
    });
    setInvalid(!body.success);
    if (!body.success) return;
    const isChanged = ([name, value]: [string, unknown]) =>
      JSON.stringify(value) !== JSON.stringify({ ...before }[name]);
    onSave(Object.fromEntries(Object.entries(body.data).filter(isChanged)));
  }

  return (
    <CodSheet title={copy.title} busy={busy} onClose={onClose}>
      {POLICY_SWITCHES.map((name) => (
        <CodToggle
          key={name}
          label={copy[name]}
          value={form.switches[name]}
          disabled={busy}
          onChange={(value) => setForm((now) => ({ ...now, switches: { ...now.switches, [name]: value } }))}
        />
      ))}
      <CodField number="count" maxLength={5} {...bind('maxAge')} />
      <CodField number="amount" {...bind('SYP')} />
      <CodField number="amount" {...bind('USD')} />
      <CodField maxLength={5} placeholder="18:00" {...bind('cutoff')} />
      {isInvalid ? (
        <ScrollIntoView>
          <CodText error>{copy.invalid}</CodText>
        </ScrollIntoView>
      ) : (
        message
      )}
      <CodButton label={copy.save} busy={busy} onPress={save} />
    </CodSheet>
  );
}
