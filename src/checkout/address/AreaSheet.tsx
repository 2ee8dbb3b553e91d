import { useState } from 'react';
import { GeoChoices } from '@/accounts/geography/kit/GeoChoices';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { useI18n } from '@/ui/language/I18nProvider';
import { geographyPickerCopy } from './deliveryAddress.copy';
import { type CustomerGeographyArea, useCustomerAreas } from './deliveryAreas.queries';

type AreasProps = {
  placeId: string;
  /** Area whose streets are listed. Without it, the delivery areas of the place are listed. */
  parentId?: string;
  onSelect: (area: CustomerGeographyArea) => void;
};

type AreaSheetProps = AreasProps & { visible: boolean; title: string; onClose: () => void };

/** Sheet to choose a delivery area of a place, or a street of an area. */
export function AreaSheet({ visible, title, onClose, ...areas }: AreaSheetProps) {
  return (
    <GeoSheet visible={visible} title={title} onClose={onClose}>
      {/* A closed sheet unmounts its content, so the next visit starts with an empty search. */}
      <Areas {...areas} />
    </GeoSheet>
  );
}

const PAGE_SIZE = 20;

function Areas({ placeId, parentId, onSelect }: AreasProps) {
  const { language } = useI18n();
  const copy = geographyPickerCopy[language];
  const [view, setView] = useState({ q: '', page: 1 });
  const areas = useCustomerAreas({ placeId, ...view, pageSize: PAGE_SIZE, parentId });
  return (
    <GeoChoices
      read={areas}
      pageSize={PAGE_SIZE}
      view={view}
      onView={setView}
      copy={copy}
      failure={copy.unread}
      onChoose={onSelect}
    />
  );
}
