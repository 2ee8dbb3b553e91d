/*
 * Opens the shared Sheet in the middle of the screen at the geography size; callers cannot set its
 * place or styles, as the props leave them out.
 */
import { Sheet, type SheetProps } from '@/ui/controls/Sheet';
import { geoStyles } from './geoStyles';

type GeoSheetProps = Pick<SheetProps, 'visible' | 'title' | 'onClose' | 'busy' | 'children'>;

export function GeoSheet(sheet: GeoSheetProps) {
  return <Sheet {...sheet} place="middle" ownScroll titleStyle={geoStyles.title} style={geoStyles.sheet} />;
}
