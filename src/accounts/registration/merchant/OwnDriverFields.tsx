/*
 * Asks a store whether it has drivers of its own and, if so, how many, who they are and how they
 * are settled with. The whole answer is one `OwnDelivery` value owned by the parent: each field
 * builds a new value from the current one and passes it up through `onChange`. `driversOf` decides
 * how many cards are drawn, and `withDriver` puts an edit in the card at its index. Only the count
 * field keeps something itself, namely the text being typed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MAX_OWN_DRIVERS } from '@/business/drivers/storeDriverOnboarding';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import { SettlementChoices } from '@/network/ownDrivers/SettlementChoices';
import { readCount } from '@/ui/input/digits';
import { RegistrationField } from '@/ui/kits/registration/RegistrationField';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { RegistrationSelector } from '@/ui/kits/registration/RegistrationSelector';
import { useI18n } from '@/ui/language/I18nProvider';
import { EmailField } from '../form/PersonFields';
import { phoneFault, shortFault } from '../form/person';
import { driversOf, isEmailTaken, type OwnDelivery, withDriver } from './ownDelivery';

/**
 * `onChange` expects the complete value, not a part of it as the `change` of the steps does. That
 * is why the handlers spread `value` first: a bare `{ count }` would lose the drivers and the
 * settlement.
 */
type OwnDriverFieldsProps = { value: OwnDelivery; onChange: (value: OwnDelivery) => void };

/** The people who deliver for one store alone. */
export function OwnDriverFields({ value, onChange }: OwnDriverFieldsProps) {
  const { language } = useI18n();
  const copy = ownDriverCopy[language];
  return (
    <>
      <RegistrationSelector
        label={copy.question}
        options={[
          { id: 'yes', label: copy.yes },
          { id: 'no', label: copy.no },
        ]}
        value={value.hasOwnDrivers ? 'yes' : 'no'}
        // The drivers stay in the form, so that "No" pressed by mistake loses nothing.
        onChange={(answer) => onChange({ ...value, hasOwnDrivers: answer === 'yes' })}
      />
      {value.hasOwnDrivers && (
        <>
          <CountField count={value.count} onChange={(count) => onChange({ ...value, count })} />
          {driversOf(value).map((driver, index) => (
            // A driver is known by his place in the list alone.
            // biome-ignore lint/suspicious/noArrayIndexKey: two of them may still be called the same
            <View key={index} style={styles.driver}>
              <RegistrationSection title={`${copy.drivers} · ${index + 1}`}>
                <RegistrationField
                  label={copy.name}
                  spokenLabel={`${copy.name} · ${index + 1}`}
                  value={driver.name}
                  onChangeText={(name) => onChange(withDriver(value, index, { name }))}
                  faultWhenLeft={shortFault(driver.name, language)}
                  autoCapitalize="words"
                />
                <RegistrationField
                  label={copy.phone}
                  spokenLabel={`${copy.phone} · ${index + 1}`}
                  value={driver.phone}
                  onChangeText={(phone) => onChange(withDriver(value, index, { phone }))}
                  faultWhenLeft={phoneFault(driver.phone, language)}
                  keyboardType="phone-pad"
                />
                <EmailField
                  spokenLabel={`${copy.email} · ${index + 1}`}
                  value={driver.email}
                  onChange={(email) => onChange(withDriver(value, index, { email }))}
                  error={isEmailTaken(value, index) ? copy.emailTaken : undefined}
                  autoComplete="off"
                />
              </RegistrationSection>
            </View>
          ))}
          <RegistrationSection title={copy.settlement} hint={copy.invitation}>
            <SettlementChoices value={value.mode} onChange={(mode) => onChange({ ...value, mode })} />
          </RegistrationSection>
        </>
      )}
    </>
  );
}

/**
 * The field keeps its own text while somebody types: on the way from 12 to 13 it reads 1, which must not be corrected.
 */
function CountField({ count, onChange }: { count: number; onChange: (count: number) => void }) {
  const { language } = useI18n();
  // Undefined means that nobody is typing and the field shows `count`. An empty text is something
  // else: the field was cleared and has to stay so until a digit follows, hence `??` and not `||`
  // below.
  const [typed, setTyped] = useState<string>();
  return (
    <RegistrationField
      label={ownDriverCopy[language].count}
      value={typed ?? String(count)}
      onChangeText={(text) => {
        // Stored before it is checked, so the field shows what was typed even where the count does
        // not follow.
        setTyped(text);
        const wanted = readCount(text);
        // Zero, a text without a number and a number above the maximum leave the last count
        // standing, and leaving the field brings that count back into view. From 12 to 13,
        // deleting the 2 reports 1 and typing the 3 reports 13, if the maximum allows it.
        if (wanted && wanted <= MAX_OWN_DRIVERS) onChange(wanted);
      }}
      onBlur={() => setTyped(undefined)}
      keyboardType="number-pad"
      maxLength={2}
    />
  );
}

const styles = StyleSheet.create({ driver: { gap: 16 } });
