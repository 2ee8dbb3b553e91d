/*
 * Draws the small building blocks of the kit: buttons, texts, cards, amounts and page controls,
 * each a thin layer over a shared control. Colours come from useCodUI at render, so they follow
 * the theme, while sizes sit in the static styles below. CodMoney passes its label through
 * CodText, and the button and the pager both get their look from the v2 button.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import { Card } from '../../controls/Card';
import { DottedText } from '../../controls/DottedText';
import { Pager, type PagerProps } from '../../controls/Pager';
import { Text } from '../../controls/Text';
import { formatExactMoney, formatMoney } from '../../money/formatMoney';
import { font } from '../../theme/fonts';
import { V2Button, type V2ButtonProps, v2ButtonLook } from '../v2/V2Button';
import { codStyles, useCodUI } from './useCodUI';

type CodButtonProps = Pick<
  V2ButtonProps,
  'label' | 'spokenLabel' | 'onPress' | 'icon' | 'selected' | 'disabled' | 'style' | 'agreesTo'
> & { busy?: boolean; secondary?: boolean; danger?: boolean };

/** Of several options, only the `selected` one is filled. */
export function CodButton({ busy, selected, secondary = selected === false, danger, ...button }: CodButtonProps) {
  // Danger wins over secondary. Because secondary defaults to selected === false, an option with
  // selected={false} is drawn as secondary and one with selected={true} as primary. A button that
  // leaves selected out stays primary, since undefined is not false.
  const kind = danger ? 'danger' : secondary ? 'secondary' : 'primary';
  return <V2Button {...button} selected={selected} kind={kind} loading={busy} />;
}

type CodTextProps = { children: ReactNode; muted?: boolean; error?: boolean; selectable?: boolean };

export function CodText({ children, muted, error, selectable }: CodTextProps) {
  const { palette } = useCodUI();
  const style = [styles.text, { color: error ? palette.red : muted ? palette.muted : palette.text }];
  // Only a plain string can go to DottedText. Mixed children such as {count} followed by a word
  // arrive as an array and take the ordinary Text. Errors take it too, because they need the alert
  // role, and so do selectable texts.
  if (typeof children === 'string' && !error && !selectable) return <DottedText style={style}>{children}</DottedText>;
  return (
    <Text role={error ? 'alert' : undefined} selectable={selectable} style={style}>
      {children}
    </Text>
  );
}

export function CodCard({ title, compact, children }: { title?: string; compact?: boolean; children: ReactNode }) {
  const { palette } = useCodUI();
  const colors = { backgroundColor: palette.card, borderColor: palette.border };
  const heading = { ...codStyles.title, color: palette.text };
  // compactCard is spread after the card style, so its gap of 9 and padding of 16 replace 16 and
  // 20, while the radius of 22 stays. The colours come last and apply to both sizes.
  return (
    <Card
      title={title}
      look={{
        frame: { ...codStyles.card, ...(compact && styles.compactCard), ...colors },
        title: heading,
        subtitle: heading,
      }}
    >
      {children}
    </Card>
  );
}

type CodMoneyProps = {
  amount: Money | undefined;
  label?: string;
  compact?: boolean;
  /** Shows hundredths of a pound too, instead of rounding to whole pounds. */
  exact?: boolean;
};

export function CodMoney({ amount, label, compact, exact }: CodMoneyProps) {
  const { palette, language } = useCodUI();
  // A missing amount goes to formatMoney even when exact is set, so formatExactMoney is never
  // handed undefined.
  return (
    <View style={compact ? styles.moneyRow : styles.money}>
      {label ? <CodText muted>{label}</CodText> : null}
      <Text fits style={[styles.amount, compact && styles.compactAmount, { color: palette.text }]}>
        {amount && exact ? formatExactMoney(amount, language) : formatMoney(amount, language)}
      </Text>
    </View>
  );
}

export function CodPager(pager: Pick<PagerProps, 'page' | 'total' | 'pageSize' | 'onPage'>) {
  const { palette } = useCodUI();
  return <Pager {...pager} look={v2ButtonLook(palette)} />;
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
});
