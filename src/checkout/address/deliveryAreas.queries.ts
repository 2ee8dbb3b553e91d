import { keepPreviousData, queryOptions } from '@tanstack/react-query';
import { z } from 'zod';
import { PLACES_FRESH_MS } from '@/accounts/geography/geography.queries';
import { useAuth } from '@/core/auth/AuthProvider';
import { call } from '@/core/call';
import { optionalText } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { Language } from '@/core/market';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { useI18n } from '@/ui/language/I18nProvider';
import { useRead } from '@/ui/reads/useRead';

/** An area to which an operator delivers, or a street in it. */
const area = z.object({
  id: z.string(),
  name: z.string(),
  tenantId: z.string(),
  zoneId: z.string(),
  areaId: optionalText,
});
export type CustomerGeographyArea = z.infer<typeof area>;

const areaPage = z.object({ items: listAnswer(area), total: z.int().min(0) });

/** Selects areas of a place. With a `parentId`, the streets of that area. */
export type AreaFilters = {
  placeId: string;
  q?: string;
  page?: number;
  pageSize?: number;
  parentId?: string;
  zoneId?: string;
  areaId?: string;
};

function customerAreasQuery(user: MobileSession | null, language: Language, filters: AreaFilters) {
  return queryOptions({
    queryKey: ['geography', 'customer-areas', user?.id, language, filters],
    queryFn: () => {
      const path = { path: '/api/customer/geography/areas', query: filters } as const;
      return http({ ...path, ...call(requireUser(user)), answer: areaPage });
    },
    staleTime: PLACES_FRESH_MS,
  });
}

export function useCustomerAreas(filters: AreaFilters | undefined, refetchInterval?: number) {
  const { user } = useAuth();
  const { language } = useI18n();
  return useRead({
    ...customerAreasQuery(user, language, filters ?? { placeId: '' }),
    enabled: user !== null && filters !== undefined,
    refetchInterval,
    // A list stays on view until its next page has come.
    placeholderData: filters?.page ? keepPreviousData : undefined,
  });
}
