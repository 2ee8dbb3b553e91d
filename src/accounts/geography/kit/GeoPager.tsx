/*
 * Gives the shared Pager the look of the geography buttons.
 */
import { Pager, type PagerProps } from '@/ui/controls/Pager';
import { useGeoButtonLook } from './GeoButton';

export function GeoPager(pager: Omit<PagerProps, 'look'>) {
  return <Pager {...pager} look={useGeoButtonLook()} />;
}
