import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { isOneWord } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from './tenantPresentation';

type FactProps = {
  label: string;
  value: string;
  note?: string;
  /** Takes a whole line, for an email address or other long words. */
  wide?: boolean;
  /** The value can be selected and copied. */
  selectable?: boolean;
};

/** Arranges `Fact`s side by side, as far as there is room. */
export function Facts({ children }: { children: ReactNode }) {
  return <View style={factStyles.facts}>{children}</View>;
}

/** A value with its label. */
export function Fact({ label, value, note, wide = false, selectable }: FactProps) {
  const { theme } = useTheme();
  const { fontScale } = useWindowDimensions();
  const quiet = [factStyles.note, { color: theme.textSecondary }];
  return (
    <View
      style={[
        tenantPresentation.inset,
        factStyles.fact,
        // Wide enough for a date or a telephone number, so that they never break inside.
        { flexBasis: wide ? '100%' : 135 * fontScale, backgroundColor: theme.surfaceSecondary },
      ]}
    >
      <Text style={quiet}>{label}</Text>
      <Text fits={isOneWord(value)} selectable={selectable} style={[factStyles.value, { color: theme.text }]}>
        {value}
      </Text>
      {note && <Text style={quiet}>{note}</Text>}
    </View>
  );
}

export const factStyles = StyleSheet.create({
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  fact: { flexGrow: 1, flexShrink: 1, paddingVertical: 10, paddingHorizontal: 14 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  value: { ...font.semibold, fontSize: 13, lineHeight: 22 },
});
