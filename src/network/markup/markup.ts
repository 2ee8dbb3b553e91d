import { z } from 'zod';
import { minorAmount } from '@/core/fields';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { toLatinDigits } from '@/ui/input/digits';
import { localeValue } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';

const markupTypeSchema = z.enum(['PERCENTAGE', 'FIXED']);

export type MarkupType = z.infer<typeof markupTypeSchema>;

/** What a store's products cost beyond the store's own price. The value stays as it was typed. */
export type MarkupSelection = { mode: 'DEFAULT' } | { mode: 'CUSTOM'; rule: { type: MarkupType; value: string } };

export const markupGovernanceSchema = z.object({
  mode: z.enum(['PLATFORM_LOCKED', 'TENANT_MANAGED']),
  type: markupTypeSchema,
  basisPoints: z.number().nullable(),
  fixedAmountMinor: minorAmount.nullable(),
  currencyCode: z.string().nullable(),
  version: z.number().nullable(),
  effectiveFrom: z.string().nullable(),
});

/** Whether an operator may choose the markup of its stores, or the platform has set it for all. */
export type MarkupGovernance = z.infer<typeof markupGovernanceSchema>;

const MOST: Record<MarkupType, number> = { PERCENTAGE: 100, FIXED: 1_000_000_000 };

export function validMerchantMarkupSelection(selection: MarkupSelection | undefined): selection is MarkupSelection {
  if (selection?.mode !== 'CUSTOM') return selection?.mode === 'DEFAULT';
  const { type, value } = selection.rule;
  const typed = value.trim();
  return /^[0-9]+(\.[0-9]{1,2})?$/.test(typed) && Number(typed) <= MOST[type];
}

/** Many keyboards put a blank behind what they complete. */
export function sentMarkup(selection: MarkupSelection): MarkupSelection {
  if (selection.mode === 'DEFAULT') return selection;
  return { mode: 'CUSTOM', rule: { ...selection.rule, value: selection.rule.value.trim() } };
}

/** Arabic keyboards have digits and a point of their own, others a comma for it. */
export function typedMarkup(text: string): string {
  return toLatinDigits(text).replace(/[,\u066B]/g, '.');
}

export function governedMarkup(rule: MarkupGovernance, language: Language): string {
  if (rule.type === 'PERCENTAGE') return localeValue(`${(rule.basisPoints ?? 0) / 100}%`, language);
  return formatExactMoney(
    rule.currencyCode ? readMinor(rule.fixedAmountMinor, rule.currencyCode) : undefined,
    language,
  );
}
