/*
 * Resolves a store link that carries no id in its path. The component takes the id from the query:
 * if there is one, it redirects to that store's screen and the list is not read, otherwise it
 * reads the stores and lists them through `ListPage`. Each row leads to the same route as the
 * redirect, built by `storefront`, so the two ways cannot drift apart.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { commerceBrand, fontSize, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { copyFor } from '../browse/explore.copy';
import type { CustomerStore } from '../marketplace';
import { useStores } from '../stores.queries';
import { firstParam } from './storefront';

const copy = copyByLanguage({
  empty: { ar: 'لا توجد متاجر.', en: 'No stores found.' },
  open: { ar: 'مفتوح', en: 'Open' },
});

/**
 * `as const` keeps the path as a literal type, which a plain `string` would lose, so the router's
 * types can check it.
 */
const storefront = (storeId: string) => ({ pathname: '/(customer)/store/[storeId]', params: { storeId } }) as const;

/**
 * Target of links to a store without an id in their path. With a `storeId` parameter it opens that store, otherwise it
 * lists all stores.
 */
export function CustomerStoreFallback() {
  const { language, t } = useI18n();
  // A query parameter that occurs more than once arrives as an array, so it is brought down to one
  // value before it is used as an id.
  const storeId = firstParam(useLocalSearchParams<{ storeId?: string | string[] }>().storeId);
  // Hooks have to run on every render, so this one stands above the early return. `enabled` ties
  // the request to the case in which the list is shown.
  const stores = useStores({ enabled: storeId === '' });

  // A redirect replaces the current route, so going back from the store does not land here and
  // redirect again.
  if (storeId) return <Redirect href={storefront(storeId)} />;
  return (
    <ListPage
      title={t('customer.browseStores')}
      subtitle={t('customer.selectStoreToStart')}
      read={stores}
      failure={{ title: copyFor(language).errorTitle }}
      empty={<EmptyState icon="storefront-outline" title={copy[language].empty} />}
      rows={stores.data}
      keyOf={({ id }) => id}
      renderRow={(store) => <StoreRow store={store} />}
    />
  );
}

/**
 * One store in the list. A closed store is dimmed but can still be opened. The whole row is one
 * button, so its label joins name and status, as in "Yasmin al-Sham, Closed".
 */
function StoreRow({ store: { id, name, isOpen } }: { store: CustomerStore }) {
  const { language, t } = useI18n();
  const { theme, isDark } = useTheme();
  const status = isOpen ? copy[language].open : t('customer.closed');
  const pill = isOpen ? commerceBrand.primary : theme.cardBorder;

  return (
    <ActionPressable
      label={`${name}, ${status}`}
      onPress={() => openScreen(storefront(id))}
      style={[
        styles.row,
        !isDark && shadows.sm,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
        !isOpen && styles.closed,
      ]}
    >
      <View style={styles.texts}>
        <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
        <Text style={[styles.text, { color: theme.textSecondary }]}>{status}</Text>
      </View>
      <View style={[styles.pill, { backgroundColor: pill }]}>
        <Text style={[styles.view, { color: isOpen ? commerceBrand.onPrimary : theme.text }]}>{t('common.view')}</Text>
      </View>
    </ActionPressable>
  );
}

/**
 * `closed` comes last in the row's style array and lowers the opacity of the whole row, pill
 * included.
 */
const styles = StyleSheet.create({
  text: { ...font.regular, fontSize: fontSize.sm, lineHeight: 22 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: 20,
  },
  closed: { opacity: 0.7 },
  texts: { flex: 1, gap: 6 },
  name: { ...font.bold, fontSize: fontSize.md, lineHeight: 24 },
  pill: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm, borderRadius: 16 },
  view: { ...font.bold, fontSize: fontSize.sm, lineHeight: 21 },
});
