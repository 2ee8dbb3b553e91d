import { useState } from 'react';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { type Days, readDays } from './days';

const copy = copyByLanguage({
  wrongDays: {
    ar: 'استخدم تواريخ بصيغة YYYY-MM-DD وبترتيب صحيح.',
    en: 'Use valid YYYY-MM-DD dates in ascending order.',
  },
});

const day = { placeholder: 'YYYY-MM-DD', keyboardType: 'numeric', autoCapitalize: 'none' } as const;

type DayPairProps = {
  days: Days;
  labels: Days;
  /** Whether one day alone will do, for a period without a beginning or an end. */
  mayBeOpen?: boolean;
  disabled?: boolean;
  onChange: (changed: Partial<Days>) => void;
};

/** Two fields for the first and last day of a period. An error is shown only after the user has left the field. */
export function DayPair({ days, labels, mayBeOpen = false, disabled, onChange }: DayPairProps) {
  const { language } = useI18n();
  const [isTyping, setIsTyping] = useState(false);
  const { from, to } = days;
  const isWrong = !isTyping && (from || to) && !readDays(mayBeOpen ? { from: from || to, to: to || from } : days);
  const isFromWrong = (from !== '' || !mayBeOpen) && !readDays({ from, to: from });
  const field = (name: keyof Days) => ({
    label: labels[name],
    error: isWrong && isFromWrong === (name === 'from') ? copy[language].wrongDays : '',
    value: days[name],
    disabled,
    onChangeText: (text: string) => onChange({ [name]: text }),
    onFocus: () => setIsTyping(true),
    onBlur: () => setIsTyping(false),
  });
  return (
    <FieldPair>
      <TextField {...day} {...field('from')} />
      <TextField {...day} {...field('to')} />
    </FieldPair>
  );
}
