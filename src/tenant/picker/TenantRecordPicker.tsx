import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { geographyErrorCopy } from '@/accounts/geography/geographyErrors';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { type ChoicesView, GeoChoices } from '@/accounts/geography/kit/GeoChoices';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner } from '@/core/session/revision';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { listedName, RECORD_PAGE_SIZE, type TenantRecordKind, type TenantRecordOption } from './records';
import { recordsCopy } from './records.copy';
import { useRecordName, useRecordPage } from './records.queries';

type TenantRecordPickerProps = {
  kind: TenantRecordKind;
  /** Label of the button and title of the list. */
  label: string;
  /** Id of the chosen record, or an empty text. */
  value: string;
  /** Name of the chosen record, if the form knows it. Otherwise it is read from the server. */
  selectedLabel?: string;
  /** Lists only the zones or areas of this city. */
  cityId?: string;
  /** Lists only the cities of this governorate. */
  governorateId?: string;
  /** Receives another record than the chosen one, or undefined when the user clears the choice. */
  onChange: (record: TenantRecordOption | undefined) => void;
  disabled?: boolean;
  allowClear?: boolean;
};

/** Chooses one of the operator's places or stores. */
export function TenantRecordPicker(picker: TenantRecordPickerProps) {
  const { user } = useAuth();
  const { kind, governorateId, cityId } = picker;
  // A new governorate or city starts with an empty search on the first page. The old ones might hide its records.
  return <Picker key={JSON.stringify([mobileSessionOwner(user), kind, governorateId, cityId])} {...picker} />;
}

function Picker(picker: TenantRecordPickerProps) {
  const { kind, label, value, selectedLabel, cityId, governorateId, onChange, disabled, allowClear } = picker;
  const { language } = useI18n();
  const { theme } = useTheme();
  const [isOpen, setOpen] = useState(false);
  const [chosen, setChosen] = useState<TenantRecordOption>();
  const [view, setView] = useState<ChoicesView>({ q: '', page: 1 });
  const knownName = selectedLabel || (chosen?.id === value && chosen.name);
  const saved = useRecordName(kind, value, value !== '' && !knownName);

  function choose(record: TenantRecordOption | undefined) {
    setChosen(record);
    // Forms clear what was chosen within a place when another one is reported.
    if (record?.id !== value) onChange(record);
    setOpen(false);
  }

  function buttonText(): string {
    const copy = recordsCopy[language];
    if (value === '') return copy.choose;
    return knownName || saved.name || (saved.isLoading ? copy.loadingName : copy.saved);
  }

  return (
    <View style={styles.picker}>
      <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
      <GeoButton
        icon="search"
        label={buttonText()}
        spokenLabel={`${label}: ${buttonText()}`}
        disabled={disabled}
        onPress={() => setOpen(true)}
      />
      <GeoSheet visible={isOpen} title={label} onClose={() => setOpen(false)}>
        <Records
          kind={kind}
          value={value}
          cityId={cityId}
          governorateId={governorateId}
          view={view}
          allowClear={allowClear}
          onView={setView}
          onChoose={choose}
        />
      </GeoSheet>
    </View>
  );
}

type RecordsProps = Pick<TenantRecordPickerProps, 'kind' | 'value' | 'cityId' | 'governorateId' | 'allowClear'> & {
  /** Page and search, which are kept while the list is closed. */
  view: ChoicesView;
  onView: (view: ChoicesView) => void;
  onChoose: (record: TenantRecordOption | undefined) => void;
};

function Records({ kind, value, cityId, governorateId, allowClear, view, onView, onChoose }: RecordsProps) {
  const { language } = useI18n();
  const copy = recordsCopy[language];
  const records = useRecordPage(kind, { ...view, cityId, governorateId });
  return (
    <GeoChoices
      read={records}
      pageSize={RECORD_PAGE_SIZE}
      view={view}
      onView={onView}
      copy={copy}
      failure={geographyErrorCopy(records.error, language)}
      chosenId={value}
      labelOf={listedName}
      onChoose={({ id, name }) => onChoose({ id, name })}
    >
      {allowClear && <GeoButton label={copy.noSelection} onPress={() => onChoose(undefined)} />}
    </GeoChoices>
  );
}

const styles = StyleSheet.create({
  picker: { gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});
