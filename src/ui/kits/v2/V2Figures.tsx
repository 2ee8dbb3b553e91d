import Ionicons from '@expo/vector-icons/Ionicons';
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { DottedText } from '../../controls/DottedText';
import { Text } from '../../controls/Text';
import type { IconName } from '../../dialogs/premiumDialog';
import { localeValue } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { mobileV2 } from './palette';
import { useV2Look } from './useV2Look';

type V2HeroProps = {
  eyebrow: string;
  /** The amount as text, already formatted. */
  amount: string;
  subtitle?: string;
  icon?: IconName;
  compact?: boolean;
  children?: ReactNode;
};

/** Banner with the most important amount of a screen. */
export function V2Hero({ eyebrow, amount, subtitle, icon = 'wallet-outline', compact = false, children }: V2HeroProps) {
  const { palette, language } = useV2Look();
  return (
    <LinearGradient
      colors={[mobileV2.heroA, mobileV2.heroB]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0.85 }}
      style={[styles.hero, compact && styles.compactHero, palette.tenant && styles.tenantHero]}
    >
      <View style={styles.heroTop}>
        <View style={styles.heroTexts}>
          <Text style={styles.eyebrow}>{eyebrow}</Text>
          <Text fits style={[styles.amount, { color: palette.heroText }]}>
            {localeValue(amount, language)}
          </Text>
          {subtitle ? <DottedText style={styles.heroSubtitle}>{subtitle}</DottedText> : null}
        </View>
        <View style={styles.heroIcon}>
          <Ionicons name={icon} size={26} color="#9CC3F7" />
        </View>
      </View>
      {children}
    </LinearGradient>
  );
}

/** Holds `MetricTile`s, two on each line. */
export function MetricTiles({ children }: { children: ReactNode }) {
  return <View style={styles.tiles}>{children}</View>;
}

type MetricTileProps = {
  label: string;
  value: string;
  hint?: string;
  color: string;
  icon?: IconName;
  style?: StyleProp<ViewStyle>;
};

export function MetricTile({ label, value, hint, color, icon, style }: MetricTileProps) {
  const { palette, language } = useV2Look();
  const colors = {
    backgroundColor: palette.card,
    borderColor: palette.border,
    borderTopColor: color,
    shadowColor: palette.shadow,
  };
  return (
    <View style={[styles.tile, palette.tenant && styles.tenantTile, colors, style]}>
      <View style={styles.tileTop}>
        {icon && <Ionicons name={icon} size={15} color={color} />}
        <Text numberOfLines={2} style={[styles.tileLabel, { color: palette.muted }]}>
          {label}
        </Text>
      </View>
      <Text fits style={[styles.tileValue, { color: palette.text }]}>
        {localeValue(value, language)}
      </Text>
      {hint ? (
        <Text numberOfLines={2} style={[styles.tileHint, { color: palette.muted }]}>
          {hint}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { minHeight: 148, justifyContent: 'space-between', gap: 8, padding: 19, borderRadius: 18, overflow: 'hidden' },
  compactHero: { minHeight: 123 },
  tenantHero: { padding: 22, borderRadius: 28 },
  heroTop: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: 14 },
  heroTexts: { flex: 1 },
  eyebrow: { ...font.bold, color: '#8EB6EC', fontSize: 9, lineHeight: 14, textTransform: 'uppercase' },
  amount: { ...font.bold, marginTop: 7, fontSize: 31, lineHeight: 47 },
  heroSubtitle: { ...font.regular, marginTop: 3, color: '#B8D0EE', fontSize: 10, lineHeight: 15 },
  heroIcon: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 10 },
  tile: {
    width: '48.8%',
    minHeight: 89,
    padding: 12,
    borderRadius: 13,
    borderWidth: 1,
    borderTopWidth: 3,
    shadowOpacity: 0.04,
    shadowRadius: 6,
    shadowOffset: { width: 0, height: 3 },
    elevation: 1,
  },
  tenantTile: { padding: 18, borderRadius: 24 },
  tileTop: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  tileLabel: { ...font.regular, flexShrink: 1, fontSize: 10, lineHeight: 15 },
  tileValue: { ...font.bold, marginTop: 8, fontSize: 17, lineHeight: 26 },
  tileHint: { ...font.regular, marginTop: 3, fontSize: 9, lineHeight: 14 },
});
