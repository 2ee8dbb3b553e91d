import type { DirectRequestSettings } from '@/business/directRequests/directRequest';
import { currencyCode } from '@/core/fields';
import { isDate } from '@/core/session/record';
import { readDecimal } from '@/ui/input/digits';

/**
 * The default fee rule as text fields. After its type was changed, there is no value until one is typed: a percentage must
 * not be saved as an amount.
 */
export type RuleDraft = { type: 'FIXED' | 'PERCENT'; value: string | undefined };

export type RuleUpdate = { type: RuleDraft['type']; value: number; currency: string; expectedUpdatedAt: string };

export function directRequestRuleDraft({ defaultRule: { type, value } }: DirectRequestSettings): RuleDraft {
  return { type: type === 'PERCENT' ? 'PERCENT' : 'FIXED', value: String(value) };
}

/**
 * The typed value in whole units of the currency or as a percentage. Undefined when it cannot be read or a percentage
 * exceeds 100.
 */
export function readRuleValue({ type, value = '' }: RuleDraft): number | undefined {
  const read = Number(readDecimal(value, 2) ?? Number.NaN);
  return read <= (type === 'PERCENT' ? 100 : Number.MAX_SAFE_INTEGER) ? read : undefined;
}

/** The body to send, or undefined when a value or the settings' version is missing. An emptied field counts as 0. */
export function buildTenantDirectRequestSettingsUpdate(
  { currency, updatedAt }: DirectRequestSettings,
  draft: RuleDraft,
): RuleUpdate | undefined {
  const value = draft.value?.trim() === '' ? 0 : readRuleValue(draft);
  if (value === undefined || !currencyCode.safeParse(currency).success || !isDate(updatedAt)) return undefined;
  return { type: draft.type, value, currency, expectedUpdatedAt: updatedAt };
}
