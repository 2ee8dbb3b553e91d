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
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { RECORD_PAGE_SIZE, type TenantRecordKind, type TenantRecordOption } from './records';
import { recordsCopy } from './records.copy';
import { useRecordName, useRecordPage } from './records.queries';

type TenantRecordPickerProps = {
  kind: TenantRecordKind;
  /** Above the button, and the title of the list. */
  label: string;
  /** The id that the form holds; empty without a choice. */
  value: string;
  /** What the form itself calls it. Otherwise its name is read. */
  selectedLabel?: string;
  /** Only the zones or areas of this city. */
  cityId?: string;
  /** Only the cities of this governorate. */
  governorateId?: string;
  /** Gets nothing when the person wants no choice. */
  onChange: (record: TenantRecordOption | undefined) => void;
  disabled?: boolean;
  allowClear?: boolean;
};

/** Chooses one of the operator's own places or stores. */
export function TenantRecordPicker(picker: TenantRecordPickerProps) {
  const { user } = useAuth();
  const { kind, governorateId, cityId } = picker;
  // The page and the search of one governorate would hide the cities of the next.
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
    onChange(record);
    setOpen(false);
  }

  function buttonText(): string {
    const copy = recordsCopy[language];
    if (value === '') return copy.choose;
    return knownName || saved.name || (saved.isLoading ? copy.loadingName : copy.saved);
  }

  return (
    <View style={styles.picker}>
      <Text style={[localeText(language), styles.label, { color: theme.text }]}>{label}</Text>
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
  /** Kept while the list is closed. */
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
