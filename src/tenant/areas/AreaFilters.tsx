/*
 * Lets the user narrow the area list by governorate, city and archived state. The component is
 * controlled: it shows the `view` it is given and reports each choice as a partial change, which
 * the parent merges and passes back. Each change also names the values that the choice makes
 * obsolete, so the parent need not know these dependencies.
 */
import { StyleSheet, View } from 'react-native';
import type { Area } from '@/accounts/geography/areas';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { useI18n } from '@/ui/language/I18nProvider';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import { areasCopy } from './areas.copy';
import type { CoveredCity } from './coverage';

/** Filters and page of the area list. */
export type AreaView = {
  /**
   * Neither shown nor changed by the filters here, just like `page`.
   */
  q: string;
  page: number;
  /**
   * Undefined means no filter. The picker receives an empty text in that case.
   */
  governorateId?: string;
  cityId?: string;
  archived: boolean;
  /** The areas that the user has opened, outermost first. The list shows what is inside the last one. */
  path: Area[];
};

type AreaFiltersProps = {
  view: AreaView;
  cities: CoveredCity[];
  /** Called with the changed filters. The caller also returns to the first page. */
  onChange: (changed: Partial<AreaView>) => void;
};

/**
 * The wider filter clears the narrower ones: a new governorate drops the city and the opened
 * areas, while a new city or the archive switch drops just the opened areas. Without this, the
 * list could remain inside an area that the new filter excludes.
 */
export function AreaFilters({ view, cities, onChange }: AreaFiltersProps) {
  const { language } = useI18n();
  const copy = areasCopy[language];
  const { governorateId, cityId, archived } = view;
  return (
    <View style={styles.filters}>
      <View style={styles.picker}>
        <TenantRecordPicker
          kind="GOVERNORATE"
          label={copy.governorate}
          value={governorateId ?? ''}
          onChange={(chosen) => onChange({ governorateId: chosen?.id, cityId: undefined, path: [] })}
          allowClear
        />
      </View>
      <View style={styles.picker}>
        <TenantRecordPicker
          kind="CITY"
          label={copy.cityFilter}
          value={cityId ?? ''}
          selectedLabel={cities.find(({ id }) => id === cityId)?.name}
          governorateId={governorateId}
          onChange={(chosen) => onChange({ cityId: chosen?.id, path: [] })}
          allowClear
        />
      </View>
      <GeoButton
        label={copy.archivedFilter}
        icon="archive-outline"
        selected={archived}
        onPress={() => onChange({ archived: !archived, path: [] })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  filters: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: 12 },
  picker: { flexGrow: 1, flexShrink: 1, flexBasis: 200 },
});
