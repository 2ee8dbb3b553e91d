import { useNavigation } from 'expo-router';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { useI18n } from '@/ui/language/I18nProvider';
import { backTo } from '@/ui/workspace/tabHistory';
import { cartCopy } from './cartScreen.copy';

/** Stands below the server's reason for refusing an order, such as a dish that is sold out. */
export function BackToBasket() {
  const navigation = useNavigation();
  const { language } = useI18n();
  return (
    <V2Button
      kind="secondary"
      icon="basket-outline"
      label={cartCopy[language].change}
      onPress={() => navigation.dispatch(backTo('cart'))}
    />
  );
}
