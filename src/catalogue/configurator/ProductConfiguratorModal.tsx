import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import type { OrderRevisionDraftItem } from '@/customer/orders/revisionDraft';
import { commerceShadows } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/themePreference';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import type { CustomerProduct } from '../marketplace';
import { type ConfiguratorColors, SHEET_WIDTH } from './configuratorLook';
import { ProductConfigurator } from './ProductConfigurator';

type ProductConfiguratorModalProps = {
  visible: boolean;
  product: CustomerProduct | null;
  language: Language;
  colors: ConfiguratorColors;
  /** A confirmed line is on its way: nothing can be changed, confirmed again or closed. */
  busy?: boolean;
  /** The sheet stays until the caller hides it. */
  onCancel: () => void;
  onConfirm: (item: OrderRevisionDraftItem) => unknown;
};

/** The sheet in which a person turns a product into a line of their order. */
export function ProductConfiguratorModal(props: ProductConfiguratorModalProps) {
  const { visible, product, language, colors, busy = false, onCancel, onConfirm } = props;
  const { theme } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const close = () => {
    if (!busy) onCancel();
  };

  return (
    <ModalLayer visible={visible && product !== null} animationType="slide" language={language} onRequestClose={close}>
      <View style={[styles.screen, { backgroundColor: theme.overlay, paddingTop: top }]}>
        {/* Screen readers have the close button for this. */}
        <Pressable
          testID="configurator-backdrop"
          accessible={false}
          aria-hidden
          onPress={close}
          style={StyleSheet.absoluteFill}
        />
        <View
          accessibilityViewIsModal
          style={[
            styles.sheet,
            commerceShadows.modal,
            { backgroundColor: colors.card, borderColor: colors.border, paddingBottom: Math.max(16, bottom) },
          ]}
        >
          {visible && product && (
            <ProductConfigurator
              key={product.id}
              {...{ product, language, colors, busy, onConfirm }}
              onCancel={close}
            />
          )}
        </View>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  sheet: {
    width: '100%',
    maxWidth: SHEET_WIDTH,
    maxHeight: '94%',
    borderTopWidth: 1,
    borderTopStartRadius: 28,
    borderTopEndRadius: 28,
  },
});
