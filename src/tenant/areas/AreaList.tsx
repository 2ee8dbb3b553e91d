/*
 * Shows one page of areas as cards, or the loading, failure or empty state in their place.
 * `ReadView` chooses among these from the query result, and each card's action is passed up
 * together with its area. The list itself neither reads nor changes anything.
 */
import type { Area } from '@/accounts/geography/areas';
import type { useTenantAreas } from '@/accounts/geography/geography.queries';
import { geographyErrorCopy } from '@/accounts/geography/geographyErrors';
import { GeoLoading } from '@/accounts/geography/kit/GeoLoading';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { type AreaAction, AreaCard } from './AreaCard';
import { areasCopy } from './areas.copy';
import type { CoveredCity } from './coverage';

type AreaListProps = {
  /**
   * The whole query result and not just its data, because `ReadView` also needs the loading state
   * and the error.
   */
  areas: ReturnType<typeof useTenantAreas>;
  /**
   * Used to look up city names. A city that is not found gives undefined, and the card then
   * resolves the name from the id.
   */
  cities: CoveredCity[];
  disabled: boolean;
  /**
   * Goes to each card alike, so a command for one area also makes the unconfirmed buttons of its
   * neighbours pause.
   */
  changedAt: number;
  /** Text for an empty list. */
  none: string;
  onAction: (area: Area, action: AreaAction) => unknown;
};

/**
 * The list counts as empty by `total`, not by the items of the page, so a page without items does
 * not claim that there are no areas. `canManage` comes with the answer of the read and holds for
 * all cards on the page.
 */
export function AreaList({ areas, cities, disabled, changedAt, none, onAction }: AreaListProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = areasCopy[language];
  return (
    <ReadView
      read={areas}
      failure={{ title: geographyErrorCopy(areas.error, language), retry: copy.retry, Notice: FailureNotice }}
      loading={<GeoLoading />}
      isEmpty={({ total }) => total === 0}
      empty={<Text style={[geoStyles.body, { color: theme.textSecondary }]}>{none}</Text>}
    >
      {({ items, canManage }) =>
        items.map((area) => (
          <AreaCard
            key={area.id}
            area={area}
            cityName={cities.find(({ id }) => id === area.cityId)?.name}
            canManage={canManage}
            disabled={disabled}
            changedAt={changedAt}
            onAction={(action) => onAction(area, action)}
          />
        ))
      }
    </ReadView>
  );
}
