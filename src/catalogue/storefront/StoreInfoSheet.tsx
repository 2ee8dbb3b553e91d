/*
 * Shows a store's picture, description, category and delivery terms in a sheet that its parent
 * opens and closes through visible. It reads nothing itself: the texts are derived from the store
 * passed in, with general wording where the store has none of its own.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { repairText } from '@/ui/language/repairText';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Picture } from '@/ui/widgets/Picture';
import { getCustomerStoreSurfaceImage } from '../browse/storeBrowse';
import type { CustomerStore } from '../marketplace';
import { resolveDeliveryText, storeCategoryLabel } from './storefront';
import { storefrontCopy } from './storefront.copy';

type StoreInfoSheetProps = { store: CustomerStore; language: Language; visible: boolean; onClose: () => void };

export function StoreInfoSheet({ store, language, visible, onClose }: StoreInfoSheetProps) {
  const { theme } = useTheme();
  // Without an image the picture area is left out entirely; the icon fallback is handed to Picture
  // for an address that exists.
  const image = getCustomerStoreSurfaceImage(store);
  // Uses || and not ??, because a description of blanks only is trimmed to an empty string, which
  // must also give way to the general text.
  const description = store.description?.trim() || storefrontCopy[language].details;
  // The icon doubles as the React key of its row, so each fact added here needs an icon of its
  // own.
  const facts: [icon: IconName, fact: string][] = [
    ['storefront-outline', repairText(storeCategoryLabel(store.storeCategoryId, language))],
    ['bicycle-outline', resolveDeliveryText(store, language)],
  ];

  return (
    <Sheet visible={visible} title={store.name} onClose={onClose}>
      {image && (
        <Picture
          uri={image}
          fallback={<Ionicons name="storefront-outline" size={36} color={theme.textTertiary} />}
          style={[styles.picture, { backgroundColor: theme.surfaceSecondary }]}
        />
      )}
      <Text style={[styles.text, { color: theme.text }]}>{repairText(description)}</Text>
      {facts.map(([icon, fact]) => (
        <View key={icon} style={styles.fact}>
          <Ionicons name={icon} size={20} color={theme.textSecondary} />
          <Text style={[styles.text, styles.factText, { color: theme.textSecondary }]}>{fact}</Text>
        </View>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  picture: { width: '100%', height: 160, borderRadius: 22 },
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  factText: { flex: 1 },
});
