import { z } from 'zod';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { toLatinDigits } from '@/ui/input/digits';
import { localeValue } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';

const markupTypeSchema = z.enum(['PERCENTAGE', 'FIXED']);

export type MarkupType = z.infer<typeof markupTypeSchema>;

/** What customers pay on top of a store's own prices. `value` is the text as it was typed. */
export type MarkupSelection = { mode: 'DEFAULT' } | { mode: 'CUSTOM'; rule: { type: MarkupType; value: string } };

export const markupGovernanceSchema = z.object({
  mode: z.enum(['PLATFORM_LOCKED', 'TENANT_MANAGED']),
  type: markupTypeSchema,
  basisPoints: z.number().nullable(),
  fixedAmountMinor: z.string().nullable(),
  currencyCode: z.string().nullable(),
  version: z.number().nullable(),
  effectiveFrom: z.string().nullable(),
});

/** The platform's rule on markups, and whether operators may choose the markup of their stores themselves. */
export type MarkupGovernance = z.infer<typeof markupGovernanceSchema>;

const MOST: Record<MarkupType, number> = { PERCENTAGE: 100, FIXED: 1_000_000_000 };

export function validMerchantMarkupSelection(selection: MarkupSelection | undefined): selection is MarkupSelection {
  if (selection?.mode !== 'CUSTOM') return selection?.mode === 'DEFAULT';
  const { type, value } = selection.rule;
  const typed = value.trim();
  return /^[0-9]+(\.[0-9]{1,2})?$/.test(typed) && Number(typed) <= MOST[type];
}

/** Removes the blank that many keyboards add after a suggestion. */
export function trimMarkupSelection(selection: MarkupSelection): MarkupSelection {
  if (selection.mode === 'DEFAULT') return selection;
  return { mode: 'CUSTOM', rule: { ...selection.rule, value: selection.rule.value.trim() } };
}

/** Typed text with Latin digits and a decimal point: Arabic keyboards have other digits and separators. */
export function normalizeMarkupText(text: string): string {
  return toLatinDigits(text).replace(/[,\u066B]/g, '.');
}

export function platformMarkupLabel(rule: MarkupGovernance, language: Language): string {
  if (rule.type === 'PERCENTAGE') return localeValue(`${(rule.basisPoints ?? 0) / 100}%`, language);
  return formatExactMoney(readMinor(rule.fixedAmountMinor, rule.currencyCode || DEFAULT_CURRENCY), language);
}
