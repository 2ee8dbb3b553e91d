import type { DirectRequestSettings } from '@/business/directRequests/directRequest';
import { currencyCode } from '@/core/fields';
import { isDate } from '@/core/session/record';
import { readDecimal } from '@/ui/input/digits';

/** The rule as the operator edits it. */
export type RuleDraft = { type: 'FIXED' | 'PERCENT'; value: string };

export type RuleUpdate = { type: RuleDraft['type']; value: number; currency: string; expectedUpdatedAt: string };

export function directRequestRuleDraft({ defaultRule: { type, value } }: DirectRequestSettings): RuleDraft {
  return { type: type === 'PERCENT' ? 'PERCENT' : 'FIXED', value: String(value) };
}

/** In whole units of the currency, or a percentage. Nothing for what cannot be read, or would be more than all. */
export function readRuleValue({ type, value }: RuleDraft): number | undefined {
  const read = Number(readDecimal(value, 2) ?? Number.NaN);
  return read <= (type === 'PERCENT' ? 100 : Number.MAX_SAFE_INTEGER) ? read : undefined;
}

/** Nothing when the draft or the settings cannot be sent. An empty value is no fee. */
export function buildTenantDirectRequestSettingsUpdate(
  { currency, updatedAt }: DirectRequestSettings,
  draft: RuleDraft,
): RuleUpdate | undefined {
  const value = draft.value.trim() === '' ? 0 : readRuleValue(draft);
  if (value === undefined || !currencyCode.safeParse(currency).success || !isDate(updatedAt)) return undefined;
  return { type: draft.type, value, currency, expectedUpdatedAt: updatedAt };
}
