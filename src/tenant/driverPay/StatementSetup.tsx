/*
 * Draws the fields for the driver, the period and the pay terms of a new statement. It keeps no
 * state: each value comes from `form`, and each control hands only what it changed to `onChange`,
 * for the parent to merge. Choosing a driver is the exception, as it passes on whatever
 * `withDriver` makes of the form and that driver.
 */
import { StyleSheet, View } from 'react-native';
import { Chip } from '@/ui/controls/Chip';
import { Picker } from '@/ui/controls/Picker';
import { OnOffSwitch } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { FieldPair, TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { useTheme } from '@/ui/theme/useTheme';
import { DayPair } from '../kit/DayPair';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import type { DriverPayTerms } from './driverPayouts';
import { newStatementCopy } from './driverPayouts.copy';
import { type DriverPayoutWizardForm, withDriver } from './newStatement';

type StatementSetupProps = {
  form: DriverPayoutWizardForm;
  disabled: boolean;
  drivers: DriverPayTerms[];
  /**
   * Gets a part of the form. A parent that replaced the form with it would lose the other fields.
   */
  onChange: (changed: Partial<DriverPayoutWizardForm>) => void;
};

/** The driver, the period and the pay terms of a new statement. */
export function StatementSetup({ form, drivers, disabled, onChange }: StatementSetupProps) {
  const { language } = useI18n();
  const copy = newStatementCopy[language];
  // One name picks the label in `copy`, the value in `form` and the field to change, so it has to
  // exist in both. Typing 1500 as the salary reports `{ salaryAmount: '1500' }`: the text as
  // typed, not a number.
  const field = (name: 'salaryAmount' | 'salaryPeriod' | 'commissionValue') => ({
    label: copy[name],
    value: form[name],
    disabled,
    onChangeText: (text: string) => onChange({ [name]: text }),
  });
  // The type does not tie `values` to `name`, so each call has to pair a field with its own
  // values. A value is also the key of its label in `copy`.
  const choice = (
    name: 'employmentType' | 'commissionType',
    values: readonly ('CONTRACTOR' | 'EMPLOYED' | 'PERCENT' | 'FIXED')[],
  ) => (
    <TenantFilterGroup role="radiogroup">
      {values.map((value) => (
        <Chip
          key={value}
          role="radio"
          label={copy[value]}
          selected={form[name] === value}
          disabled={disabled}
          onPress={() => onChange({ [name]: value })}
        />
      ))}
    </TenantFilterGroup>
  );

  // The picker gives an id, but `withDriver` needs the driver's terms. An id that is not in the
  // list changes nothing.
  function choose(id: string) {
    const driver = drivers.find((one) => one.id === id);
    if (driver) onChange(withDriver(form, driver));
  }

  // Typed days are reported together with `isPeriodKept`, which marks the period as entered by
  // hand. The salary and commission fields stay in view whatever is chosen, even with the
  // commission switched off. A driver without a name is listed by id.
  return (
    <>
      {drivers.length === 0 && <Heading>{copy.noDrivers}</Heading>}
      <Picker
        label={copy.chooseDriver}
        options={drivers.map(({ id, name = id }) => ({ id, label: inOwnDirection(name) }))}
        value={form.driverId}
        disabled={disabled || drivers.length === 0}
        onChange={choose}
      />
      <DayPair
        days={form}
        labels={copy}
        disabled={disabled}
        onChange={(typed) => onChange({ ...typed, isPeriodKept: true })}
      />
      <Heading>{copy.employmentType}</Heading>
      {choice('employmentType', ['CONTRACTOR', 'EMPLOYED'])}
      <FieldPair>
        <TextField {...field('salaryAmount')} number="amount" />
        <TextField {...field('salaryPeriod')} autoCapitalize="characters" autoCorrect={false} />
      </FieldPair>
      <View style={styles.row}>
        <Heading>{copy.commissionEnabled}</Heading>
        <OnOffSwitch
          label={copy.commissionEnabled}
          value={form.commissionEnabled}
          disabled={disabled}
          onChange={(commissionEnabled) => onChange({ commissionEnabled })}
        />
      </View>
      {choice('commissionType', ['PERCENT', 'FIXED'])}
      <TextField {...field('commissionValue')} number="amount" hint={copy.commissionHint} />
    </>
  );
}

/**
 * `flexShrink` lets a long text wrap next to the switch; React Native does not shrink it by
 * default, and it could push the switch out of the row.
 */
function Heading({ children }: { children: string }) {
  const { theme } = useTheme();
  return <Text style={[tenantPresentation.buttonText, { flexShrink: 1, color: theme.text }]}>{children}</Text>;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
});
