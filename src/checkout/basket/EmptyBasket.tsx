import { router } from 'expo-router';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { cartCopy } from './cartScreen.copy';

/** Shown on every checkout step while the basket is empty. */
export function EmptyBasket() {
  const copy = cartCopy[useI18n().language];
  const browse = { label: copy.browse, onPress: () => router.replace('/(customer)/explore') };
  return <EmptyState icon="basket-outline" title={copy.empty} body={copy.emptyBody} action={browse} />;
}
