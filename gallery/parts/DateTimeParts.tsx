/*
 * Shows the date field for promotions twice, once with a date and once without, each bound to its
 * own state so that both can be changed.
 */
import { useState } from 'react';
import type { Language } from '@/core/market';
import { PromotionDateField } from '@/ui/widgets/PromotionDateField';
import { Sample } from '../Sample';

const copy = {
  ar: { start: 'بداية العرض', end: 'نهاية العرض' },
  en: { start: 'Start of the promotion', end: 'End of the promotion' },
} satisfies Record<Language, object>;

export function DateTimeParts({ language }: { language: Language }) {
  // The Z marks UTC: 07:30 here is 10:30 in a zone three hours ahead.
  const [start, setStart] = useState('2026-08-02T07:30:00.000Z');
  const [end, setEnd] = useState('');
  return (
    <Sample name="PromotionDateField">
      <PromotionDateField label={copy[language].start} value={start} onChange={setStart} />
      <PromotionDateField label={copy[language].end} value={end} onChange={setEnd} />
    </Sample>
  );
}
