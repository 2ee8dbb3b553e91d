/*
 * Takes the whole screen when there is no store to show, and keeps a back button so the customer
 * can leave. A store marked as gone gets a fixed message with a retry; otherwise ReadPlaceholder
 * draws the state of the read.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { type Read, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { BackButton } from '@/ui/widgets/BackButton';
import { storefrontCopy } from './storefront.copy';

type StorefrontPlaceholderProps = {
  read: Read;
  /** Whether the server has answered that there is no such store. */
  isGone: boolean;
  onBack: () => void;
};

/** Shown in place of a store that is loading or cannot be shown. */
export function StorefrontPlaceholder({ read, isGone, onBack }: StorefrontPlaceholderProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  // The arrow drops the arguments of the press, which refetch would otherwise receive as its
  // options.
  const retry = { label: t('common.retry'), onPress: () => read.refetch() };

  // The top inset is added to 12 points of spacing, so an inset of 47 gives 59. isGone is checked
  // before the read, so a route without a store id gets the message too.
  return (
    <View style={[styles.screen, { paddingTop: top + 12, backgroundColor: theme.background }]}>
      <BackButton glyph="chevron" onPress={onBack} style={styles.back} />
      <View style={styles.middle}>
        {isGone ? (
          <EmptyState
            icon="alert-circle-outline"
            title={customerCheckoutLabel(language, 'storeUnavailable')}
            action={retry}
          />
        ) : (
          <ReadPlaceholder read={read} failure={{ title: storefrontCopy[language].storeFailed }} />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: 14 },
  back: { width: 42, height: 42, borderRadius: 21 },
  middle: { flex: 1, width: '100%', maxWidth: 480, alignSelf: 'center', justifyContent: 'center' },
});
