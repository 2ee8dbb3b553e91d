/*
 * Fills the screen while a store is loading or after it could not be shown. The loading flag alone
 * decides between the two looks: a spinner with muted text, or an error icon with a message and a
 * retry button.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { useI18n } from '@/ui/language/I18nProvider';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Button } from '@/ui/widgets/Button';

/**
 * onRetry may return anything, a promise included, so a refetch function fits without a wrapper.
 * The button is absent while loading, which keeps a second request from being started here.
 */
type StorefrontCoverProps = { loading: boolean; onRetry: () => unknown };

/** In the place of a store that has not been read yet, or that cannot be shown. */
export function StorefrontCover({ loading, onRetry }: StorefrontCoverProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();

  return (
    <View style={[styles.screen, { backgroundColor: theme.background }]}>
      {loading ? (
        <ActivityIndicator size="small" color={commerceBrand.primary} />
      ) : (
        <Ionicons name="alert-circle-outline" size={44} color={commerceBrand.error} />
      )}
      <Text style={[styles.text, { color: loading ? theme.textSecondary : theme.text }]}>
        {loading ? t('common.loading') : customerCheckoutLabel(language, 'storeUnavailable')}
      </Text>
      {!loading && <Button label={t('common.retry')} onPress={onRetry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32 },
  text: { ...font.medium, fontSize: 15, lineHeight: 25, textAlign: 'center' },
});
