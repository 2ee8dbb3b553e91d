import type { UseQueryResult } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { Button } from '@/ui/controls/Button';
import { Chip } from '@/ui/controls/Chip';
import { Picker } from '@/ui/controls/Picker';
import { Text } from '@/ui/controls/Text';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { quantityOf, type TenantOrderCatalogProduct, type TenantOrderDraftLine } from './newOrder';
import { newOrderCopy } from './newOrder.copy';

type NewOrderLineProps = {
  line: TenantOrderDraftLine;
  position: number;
  /** Undefined until a store is chosen. */
  catalog: UseQueryResult<TenantOrderCatalogProduct[]> | undefined;
  currency: string;
  onChange: (changed: Partial<TenantOrderDraftLine>) => void;
  /** Undefined for the only line, which cannot be removed. */
  onRemove?: () => void;
};

export const lineTitle = (position: number, language: Language) =>
  `${newOrderCopy[language].order} ${inOwnDirection(`#${position}`)}`;

export function NewOrderLine({ line, position, catalog, currency, onChange, onRemove }: NewOrderLineProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = newOrderCopy[language];
  const title = lineTitle(position, language);
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];
  const turnInto = (mode: TenantOrderDraftLine['mode']) => onChange({ mode, productId: '', name: '', unitPrice: '' });

  const quantity = (
    <TextField
      label={copy.qty}
      value={line.quantity}
      onChangeText={(quantity) => onChange({ quantity })}
      onBlur={() => onChange({ quantity: String(quantityOf(line) ?? line.quantity) })}
      number="count"
    />
  );

  return (
    <View style={[tenantPresentation.inset, styles.line, { borderColor: theme.border }]}>
      <View style={styles.head}>
        <Text style={[tenantPresentation.buttonText, { color: theme.text }]}>{title}</Text>
        {onRemove && (
          <Button kind="danger" label={copy.remove} spokenLabel={`${copy.remove} ${title}`} onPress={onRemove} />
        )}
      </View>
      <TenantFilterGroup>
        <Chip label={copy.catalogItem} selected={line.mode === 'catalog'} onPress={() => turnInto('catalog')} />
        <Chip label={copy.customLine} selected={line.mode === 'custom'} onPress={() => turnInto('custom')} />
      </TenantFilterGroup>
      {line.mode === 'custom' ? (
        <>
          <TextField label={copy.itemName} value={line.name} onChangeText={(name) => onChange({ name })} />
          <FieldPair>
            {quantity}
            <TextField
              label={copy.unitPrice}
              value={line.unitPrice}
              onChangeText={(unitPrice) => onChange({ unitPrice })}
              number="amount"
            />
          </FieldPair>
        </>
      ) : (
        <>
          {catalog ? (
            <ReadView
              read={catalog}
              failure={{ title: errorText(catalog.error, language) ?? copy.noCatalog, retry: copy.retry }}
              empty={<Text style={quiet}>{copy.noCatalog}</Text>}
            >
              {(products) => (
                <Picker
                  label={copy.storeProduct}
                  options={products.map(({ id, name, priceCents }) => ({
                    id,
                    label: `${name} · ${formatMoney(readMinor(priceCents, currency), language)}`,
                  }))}
                  value={line.productId}
                  onChange={(productId) => onChange({ productId })}
                />
              )}
            </ReadView>
          ) : (
            <Text style={quiet}>{copy.selectStore}</Text>
          )}
          {quantity}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { gap: 12, borderWidth: 1 },
  head: { minHeight: 50, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
});
