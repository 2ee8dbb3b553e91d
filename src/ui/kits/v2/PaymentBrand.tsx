import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { IconName } from '../../dialogs/premiumDialog';
import { mobileV2 } from './palette';

type Brand = { label: string; signs: { icon: IconName; color: string }[] };

const cash: Brand = { label: 'Cash on delivery', signs: [{ icon: 'cash-outline', color: mobileV2.green }] };

/** Icons for the payment methods. They stand in for the logos, which belong to the companies. */
const brands: Partial<Record<string, Brand>> = {
  sham: { label: 'Sham Cash', signs: [{ icon: 'wallet-outline', color: mobileV2.blue }] },
  card: {
    label: 'Visa and Mastercard',
    signs: [
      { icon: 'card-outline', color: mobileV2.blue },
      { icon: 'card-outline', color: mobileV2.amber },
    ],
  },
  bancontact: { label: 'Bancontact', signs: [{ icon: 'business-outline', color: mobileV2.blue }] },
  apple: { label: 'Apple Pay', signs: [{ icon: 'phone-portrait-outline', color: mobileV2.ink }] },
  google: { label: 'Google Pay', signs: [{ icon: 'scan-outline', color: mobileV2.green }] },
  paypal: { label: 'PayPal', signs: [{ icon: 'globe-outline', color: mobileV2.navy }] },
};

/** Icon of a payment method. An unknown type is shown as cash. */
export function PaymentBrand({ type }: { type: string }) {
  const { label, signs } = brands[type] ?? cash;
  const size = signs.length > 1 ? 16 : 20;
  return (
    <View role="img" aria-label={label} style={styles.box}>
      {signs.map(({ icon, color }) => (
        <Ionicons key={color} name={icon} size={size} color={color} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    width: 42,
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: 7,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: mobileV2.lightBorder,
    backgroundColor: '#FFFFFF',
    overflow: 'hidden',
  },
});
