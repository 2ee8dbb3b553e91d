import type { Area as AreaOfTheApp } from '../../src/accounts/geography/areas.ts';
import type { Language } from '../../src/core/market.ts';
import { cityQuarters } from './places.ts';
import { TENANT } from './tenant.ts';

export const CITY_ID = 'city-damascus';

/** A part of a city, as its operator has divided it. */
export type Area = {
  id: string;
  tenantId: string;
  cityId: string;
  nameAr?: string;
  nameEn?: string;
  kind: AreaOfTheApp['kind'];
  parentId: string | null;
  sortOrder: number;
  isActive: boolean;
  archivedAt: string | null;
};

export type AreaChange = {
  id: string;
  tenantId: string;
  action: 'AREA_CREATED' | 'AREA_UPDATED' | 'AREA_ARCHIVED' | 'AREA_RESTORED';
  changes: { after: Pick<Area, 'nameAr' | 'nameEn'> };
  actorName: string;
  createdAt: string;
};

/** The sample areas: the quarters of the city, each with its streets. */
export function createAreas(): Area[] {
  const common = { tenantId: TENANT.id, cityId: CITY_ID, isActive: true, archivedAt: null };
  return cityQuarters.flatMap(({ id, name, streets }, index): Area[] => [
    {
      id: `area-${id}`,
      nameAr: name.ar,
      nameEn: name.en,
      kind: 'NEIGHBORHOOD',
      parentId: null,
      ...common,
      sortOrder: index,
    },
    ...streets.map(
      (street, position): Area => ({
        id: `street-${id}-${position + 1}`,
        nameAr: street.ar,
        nameEn: street.en,
        kind: 'STREET',
        ...common,
        parentId: `area-${id}`,
        sortOrder: position,
      }),
    ),
  ]);
}

/** The ancestors of an area, outermost first. */
export function ancestorsOf({ parentId }: Area, areas: Area[]): Area[] {
  const parent = areas.find(({ id }) => id === parentId);
  return parent ? [...ancestorsOf(parent, areas), parent] : [];
}

/** Whether customers in an area can order: neither it nor an area around it is switched off or archived. */
export function isServed(area: Area, areas: Area[]): boolean {
  return [area, ...ancestorsOf(area, areas)].every(({ isActive, archivedAt }) => isActive && !archivedAt);
}

/** Id of the zone in the older lists that corresponds to the area. */
export function zoneOf(area: Area, areas: Area[]): string {
  return (ancestorsOf(area, areas)[0] ?? area).id.replace('area-', 'zone-');
}

/** Name of an area in this language, or in the other one if this one is missing. */
export function labelOf({ nameAr = '', nameEn = '' }: Area, language: Language): string {
  return language === 'ar' ? nameAr || nameEn : nameEn || nameAr;
}

export function isCalled({ nameAr = '', nameEn = '' }: Pick<Area, 'nameAr' | 'nameEn'>, search: string): boolean {
  const wanted = search.trim().toLowerCase();
  return nameAr.includes(wanted) || nameEn.toLowerCase().includes(wanted);
}
