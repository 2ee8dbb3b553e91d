import {
  type Area,
  type AreaCreation,
  type AreaPatch,
  areaCreateSchema,
  areaPatchSchema,
} from '@/accounts/geography/areas';
import { readCount } from '@/ui/input/digits';
import type { TenantRecordOption } from '../picker/records';

/** What the form is for: `area` is changed, or a new area is added, inside `parent` if there is one. */
export type AreaTarget = { area?: Area; parent?: Area };

export type AreaForm = {
  nameAr: string;
  nameEn: string;
  cityId: string;
  kind: Area['kind'];
  sortOrder: string;
  /** The place of the national directory that a new area corresponds to. */
  place?: TenantRecordOption;
};

export function areaFormFor({ area, parent }: AreaTarget, usualCityId = ''): AreaForm {
  return {
    nameAr: area?.nameAr ?? '',
    nameEn: area?.nameEn ?? '',
    cityId: (area ?? parent)?.cityId ?? usualCityId,
    kind: area?.kind ?? (parent ? 'SUBZONE' : 'ZONE'),
    sortOrder: String(area?.sortOrder ?? 0),
  };
}

export type AreaFormCommand = { kind: 'create'; body: AreaCreation } | { kind: 'change'; area: Area; body: AreaPatch };
/**
 * "values": an existing name was removed, or the order is not a number. "names": the city or a valid name is missing.
 */
export type AreaFault = 'values' | 'names';

/** The command for the typed values, or why they are not valid. */
export function readAreaForm(form: AreaForm, { area, parent }: AreaTarget): AreaFormCommand | AreaFault {
  const nameAr = form.nameAr.trim() || undefined;
  const nameEn = form.nameEn.trim() || undefined;
  const sortOrder = readCount(form.sortOrder);
  const losesName = (area?.nameAr && !nameAr) || (area?.nameEn && !nameEn);
  if (sortOrder === undefined || losesName) return 'values';

  if (area) {
    const { success, data } = areaPatchSchema.safeParse({ nameAr, nameEn, sortOrder });
    return success ? { kind: 'change', area, body: data } : 'names';
  }
  const { cityId, kind, place } = form;
  const body = { cityId, nameAr, nameEn, kind, parentId: parent?.id, placeId: place?.id, sortOrder };
  const { success, data } = areaCreateSchema.safeParse(body);
  return success ? { kind: 'create', body: data } : 'names';
}
