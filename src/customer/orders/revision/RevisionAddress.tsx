/*
 * Draws the address fields of an order revision and keeps no text of its own: each value comes
 * from `address`, and each edit goes up through `onChange`.
 */
import { StyleSheet, View } from 'react-native';
import type { OrderRevisionAddress } from '@/checkout/revision/storedRevision';
import { FieldOrder } from '@/ui/input/fieldOrder';
import { CodField } from '@/ui/kits/cod/CodFields';
import { useI18n } from '@/ui/language/I18nProvider';
import { revisionCopy } from './revision.copy';

type RevisionAddressProps = {
  address: OrderRevisionAddress;
  disabled: boolean;
  /**
   * Receives only the field that was edited, so the owner has to merge it into the rest of the
   * address.
   */
  onChange: (change: Partial<OrderRevisionAddress>) => void;
};

export function RevisionAddress({ address, disabled, onChange }: RevisionAddressProps) {
  const { language } = useI18n();
  const copy = revisionCopy[language];
  // Ties a field's value and its change to the same key. Typing 12 as the house number calls
  // `onChange` with `addressHouseNumber` set to '12' and nothing else.
  const field = (name: keyof OrderRevisionAddress, label: string) => ({
    label,
    disabled,
    value: address[name],
    onChange: (text: string) => onChange({ [name]: text }),
  });

  // The empty half beside the country keeps that field as narrow as the paired ones; alone in its
  // row, it would stretch across it.
  return (
    <FieldOrder>
      <View style={styles.fields}>
        <CodField {...field('address', copy.street)} />
        <View style={styles.row}>
          <View style={styles.half}>
            <CodField {...field('addressHouseNumber', copy.number)} />
          </View>
          <View style={styles.half}>
            <CodField {...field('addressZip', copy.zip)} />
          </View>
        </View>
        <CodField {...field('addressCity', copy.city)} />
        <CodField {...field('addressRegion', copy.region)} />
        <View style={styles.row}>
          <View style={styles.half}>
            <CodField {...field('addressCountry', copy.country)} capitals />
          </View>
          <View style={styles.half} />
        </View>
        <CodField {...field('addressLine2', copy.details)} />
        <CodField {...field('addressNotes', copy.notes)} multiline />
      </View>
    </FieldOrder>
  );
}

const styles = StyleSheet.create({
  fields: { gap: 12 },
  row: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
});
