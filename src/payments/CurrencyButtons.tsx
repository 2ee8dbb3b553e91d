import { CodButton } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { type ManualCurrency, manualCurrencies } from './manualAmounts';

type CurrencyButtonsProps = {
  value: ManualCurrency;
  disabled: boolean;
  onChange: (currency: ManualCurrency) => void;
};

/** A button for each currency in which money is sent by hand. They stand in a row of the caller. */
export function CurrencyButtons({ value, disabled, onChange }: CurrencyButtonsProps) {
  const { language } = useCodUI();
  return manualCurrencies.map((code) => (
    <CodButton
      key={code}
      label={currencyLabel(code, language)}
      selected={code === value}
      disabled={disabled}
      onPress={() => onChange(code)}
    />
  ));
}
