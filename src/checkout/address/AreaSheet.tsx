import { useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { GeoLoading } from '@/accounts/geography/kit/GeoLoading';
import { GeoPager } from '@/accounts/geography/kit/GeoPager';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { useSearchPause } from '@/ui/input/searchPause';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { geographyPickerCopy } from './deliveryAddress.copy';
import { type CustomerGeographyArea, useCustomerAreas } from './deliveryAreas.queries';

type AreasProps = {
  placeId: string;
  /** The area whose streets are listed. */
  parentId?: string;
  onSelect: (area: CustomerGeographyArea) => void;
};

type AreaSheetProps = AreasProps & { visible: boolean; title: string; onClose: () => void };

/** The areas of a place in which somebody delivers, or the streets of one of them. */
export function AreaSheet({ visible, title, onClose, ...areas }: AreaSheetProps) {
  return (
    <GeoSheet visible={visible} title={title} onClose={onClose}>
      {/* A closed sheet holds nothing, so the next visit starts with an empty search. */}
      <Areas {...areas} />
    </GeoSheet>
  );
}

const SEARCH_PAUSE_MS = 250;
const PAGE_SIZE = 20;

function Areas({ placeId, parentId, onSelect }: AreasProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = geographyPickerCopy[language];
  const [search, setSearch] = useState('');
  const [{ q, page }, setView] = useState({ q: '', page: 1 });
  const areas = useCustomerAreas({ placeId, q, page, pageSize: PAGE_SIZE, parentId });

  useSearchPause(search, q, (words) => setView({ q: words, page: 1 }), SEARCH_PAUSE_MS);

  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
      <GeoField label={copy.search} placeholder={copy.searchHint} value={search} onChange={setSearch} />
      <ReadView
        read={areas}
        failure={{ title: copy.unread, retry: copy.retry, Notice: FailureNotice }}
        loading={<GeoLoading />}
        isEmpty={({ items }) => items.length === 0}
        empty={<Text style={[localeText(language), geoStyles.body, { color: theme.textSecondary }]}>{copy.empty}</Text>}
      >
        {({ items }) =>
          items.map((area) => <GeoButton key={area.id} label={area.name} onPress={() => onSelect(area)} />)
        }
      </ReadView>
      <GeoPager
        page={page}
        total={areas.data?.total ?? 0}
        pageSize={PAGE_SIZE}
        busy={areas.isFetching}
        onPage={(next) => setView({ q, page: next })}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { gap: 12, padding: 20 } });
