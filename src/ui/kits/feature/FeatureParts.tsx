import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Card } from '../../controls/Card';
import { LiveRegion } from '../../controls/LiveRegion';
import { Text } from '../../controls/Text';
import { useI18n } from '../../language/I18nProvider';
import { commerceShadows } from '../../theme/commerceTokens';
import { useTheme } from '../../theme/useTheme';
import { RegistrationButton } from '../registration/RegistrationButton';
import { featureCopy, ui } from './featureStyles';

export function FeatureCard({ children }: { children: ReactNode }) {
  return <Card style={[ui.card, commerceShadows.card]}>{children}</Card>;
}

type FeatureTextProps = { children: ReactNode; strong?: boolean; centred?: boolean };

export function FeatureText({ children, strong = false, centred = false }: FeatureTextProps) {
  const { theme } = useTheme();
  const look = strong ? [ui.subtitle, { color: theme.text }] : [ui.body, { color: theme.textSecondary }];
  return <Text style={[look, centred && styles.centred]}>{children}</Text>;
}

type FeatureStateProps = {
  loading: boolean;
  /** Any value that counts as true stands for a failed read. */
  error: unknown;
  /** Text for an empty answer. */
  empty: string;
  retry?: () => unknown;
};

/** Takes the place of content that is loading, could not be loaded or is empty. */
export function FeatureState({ loading, error, empty, retry }: FeatureStateProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = featureCopy[language];
  const icon = error ? 'cloud-offline-outline' : 'storefront-outline';
  const outcome = error ? copy.failed : empty;

  return (
    <FeatureCard>
      <LiveRegion style={styles.state}>
        {loading ? (
          <ActivityIndicator size="large" color={theme.tint} style={styles.visual} />
        ) : (
          <View style={[ui.icon, { backgroundColor: theme.surfaceSecondary }]}>
            <Ionicons name={icon} size={26} color={theme.tint} />
          </View>
        )}
        <FeatureText strong centred>
          {loading ? copy.loading : outcome}
        </FeatureText>
      </LiveRegion>
      {error && retry ? <RegistrationButton label={copy.retry} onPress={retry} /> : null}
    </FeatureCard>
  );
}

type SettlementNoteProps = {
  /** "MERCHANT_MANAGED": the store pays its driver. In every other mode, the platform does. */
  mode: string | null | undefined;
  /** Whether the mode was stored with an order, instead of being the current one of a store or a driver. */
  frozen?: boolean;
};

/** Says who pays a store's own driver. */
export function SettlementNote({ mode, frozen = false }: SettlementNoteProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = featureCopy[language];
  const isByMerchant = mode === 'MERCHANT_MANAGED';

  return (
    <View style={[styles.note, { backgroundColor: theme.surfaceSecondary }]}>
      <View style={styles.noteTitle}>
        <Ionicons name={isByMerchant ? 'storefront-outline' : 'wallet-outline'} size={22} color={theme.tint} />
        <View style={styles.noteName}>
          <FeatureText strong>{isByMerchant ? copy.byMerchant : copy.toDriver}</FeatureText>
        </View>
      </View>
      <FeatureText>{isByMerchant ? copy.byMerchantNote : copy.toDriverNote}</FeatureText>
      <FeatureText>{frozen ? copy.recorded : copy.current}</FeatureText>
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  state: { alignItems: 'center', gap: 16, paddingVertical: 18 },
  // As tall as the icon that replaces the spinner.
  visual: { height: 46 },
  note: { gap: 10, padding: 17, borderRadius: 20 },
  noteTitle: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  noteName: { flex: 1 },
});
