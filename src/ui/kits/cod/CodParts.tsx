import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FittingText } from '@/platform/FittingText';
import { localeText } from '../../locale/locale';
import { formatMinorMoney, type MinorAmount } from '../../money/money';
import { font } from '../../theme/fonts';
import { V2Button, type V2ButtonProps } from '../v2/V2Button';
import { codStyles, useCodUI } from './useCodUI';

type CodButtonProps = Pick<
  V2ButtonProps,
  'label' | 'spokenLabel' | 'onPress' | 'icon' | 'selected' | 'disabled' | 'style'
> & { busy?: boolean; secondary?: boolean; danger?: boolean };

export function CodButton({ busy, secondary, danger, ...button }: CodButtonProps) {
  const { palette, language } = useCodUI();
  const kind = danger ? 'danger' : secondary ? 'secondary' : 'primary';
  return <V2Button {...button} kind={kind} loading={busy} palette={palette} language={language} />;
}

type CodTextProps = { children: ReactNode; muted?: boolean; error?: boolean; selectable?: boolean };

export function CodText({ children, muted, error, selectable }: CodTextProps) {
  const { palette, language } = useCodUI();
  const color = error ? palette.red : muted ? palette.muted : palette.text;
  return (
    <Text
      role={error ? 'alert' : undefined}
      accessibilityLiveRegion={error ? 'polite' : undefined}
      selectable={selectable}
      style={[localeText(language), styles.text, { color }]}
    >
      {children}
    </Text>
  );
}

export function CodCard({ title, compact, children }: { title?: string; compact?: boolean; children: ReactNode }) {
  const { palette, language } = useCodUI();
  const colors = { backgroundColor: palette.card, borderColor: palette.border };
  return (
    <View style={[codStyles.card, compact && styles.compactCard, colors]}>
      {title ? (
        <Text role="heading" style={[localeText(language), codStyles.title, { color: palette.text }]}>
          {title}
        </Text>
      ) : null}
      {children}
    </View>
  );
}

type CodMoneyProps = { value: MinorAmount | null | undefined; currency: string; label?: string; compact?: boolean };

export function CodMoney({ value, currency, label, compact }: CodMoneyProps) {
  const { palette, language } = useCodUI();
  const text = value == null ? '—' : formatMinorMoney(value, currency, language);
  return (
    <View style={compact ? styles.moneyRow : styles.money}>
      {label ? <CodText muted>{label}</CodText> : null}
      <FittingText
        style={[localeText(language), styles.amount, compact && styles.compactAmount, { color: palette.text }]}
      >
        {text}
      </FittingText>
    </View>
  );
}

const PAGE_SIZE = 20;

type CodPagerProps = { page: number; total: number; onPage: (page: number) => unknown };

/** The screen keeps the page and shows its twenty items. */
export function CodPager({ page, total, onPage }: CodPagerProps) {
  const { palette, t } = useCodUI();
  const pages = Math.max(1, Math.ceil(total / PAGE_SIZE));
  return (
    <View style={styles.pager}>
      <CodButton secondary label={t('Previous', 'السابق')} disabled={page <= 1} onPress={() => onPage(page - 1)} />
      <Text style={[styles.pages, { color: palette.text }]}>{`${page} / ${pages} · ${total}`}</Text>
      <CodButton
        secondary
        label={t('Next', 'التالي')}
        disabled={page * PAGE_SIZE >= total}
        onPress={() => onPage(page + 1)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
  compactCard: { gap: 9, padding: 16 },
  money: { flex: 1, minWidth: 120 },
  moneyRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  amount: { ...font.bold, fontSize: 24, lineHeight: 36 },
  compactAmount: { fontSize: 16, lineHeight: 24 },
  pager: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  // The numbers read as a fraction, in Arabic too.
  pages: { ...font.regular, flexShrink: 1, fontSize: 15, lineHeight: 25, textAlign: 'center', writingDirection: 'ltr' },
});
