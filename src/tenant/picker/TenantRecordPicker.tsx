import { useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { geographyErrorCopy } from '@/accounts/geography/geographyErrors';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { GeoLoading } from '@/accounts/geography/kit/GeoLoading';
import { GeoPager } from '@/accounts/geography/kit/GeoPager';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner } from '@/core/session/revision';
import { useSearchPause } from '@/ui/input/searchPause';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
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
  const [view, setView] = useState<ListView>({ q: '', page: 1 });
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
        <Records {...{ kind, value, cityId, governorateId, view, allowClear }} onView={setView} onChoose={choose} />
      </GeoSheet>
    </View>
  );
}

/** Where in the list the person is. It stays while the list is closed. */
type ListView = { q: string; page: number };

type RecordsProps = Pick<TenantRecordPickerProps, 'kind' | 'value' | 'cityId' | 'governorateId' | 'allowClear'> & {
  view: ListView;
  onView: (view: ListView) => void;
  onChoose: (record: TenantRecordOption | undefined) => void;
};

const SEARCH_PAUSE_MS = 250;

function Records({ kind, value, cityId, governorateId, allowClear, view, onView, onChoose }: RecordsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = recordsCopy[language];
  const list = useRef<ScrollViewInstance>(null);
  const [search, setSearch] = useState(view.q);
  const records = useRecordPage(kind, { ...view, cityId, governorateId });
  useSearchPause(search, view.q, (q) => onView({ q, page: 1 }), SEARCH_PAUSE_MS);

  function turnTo(page: number) {
    onView({ ...view, page });
    list.current?.scrollTo({ y: 0, animated: false });
  }

  return (
    <ScrollView ref={list} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.records}>
      <GeoField label={copy.search} value={search} onChange={setSearch} />
      {allowClear && <GeoButton label={copy.noSelection} onPress={() => onChoose(undefined)} />}
      <ReadView
        read={records}
        failure={{ title: geographyErrorCopy(records.error, language), retry: copy.retry, Notice: FailureNotice }}
        loading={<GeoLoading />}
        isEmpty={({ options }) => options.length === 0}
        empty={<Text style={[localeText(language), geoStyles.body, { color: theme.textSecondary }]}>{copy.empty}</Text>}
      >
        {({ options }) =>
          options.map((record) => (
            <GeoButton
              key={record.id}
              label={record.name}
              selected={record.id === value}
              onPress={() => onChoose({ id: record.id, name: record.name })}
            />
          ))
        }
      </ReadView>
      <GeoPager
        page={view.page}
        total={records.data?.total ?? 0}
        pageSize={RECORD_PAGE_SIZE}
        busy={records.isFetching}
        onPage={turnTo}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  picker: { gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  records: { gap: 12, padding: 20 },
});
