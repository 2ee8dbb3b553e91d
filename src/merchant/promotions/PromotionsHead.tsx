/*
 * Shows four totals above the promotion list, followed by a search field and three groups of
 * filters. The totals are counted from the promotions passed in and take no account of the
 * filters. The filters belong to the caller: every change sends it a complete new filter object,
 * and this component does not filter the list itself.
 */
import { StyleSheet } from 'react-native';
import { SearchField } from '@/ui/controls/SearchField';
import { useI18n } from '@/ui/language/I18nProvider';
import { spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { MerchantFilterGroup } from '@/ui/widgets/MerchantFilterGroup';
import { CountRow } from '../CountRow';
import { MerchantPanel } from '../workspace/MerchantPanel';
import type { MerchantPromotion } from './promotion';
import type { PromotionFilters } from './promotionFilters';
import { promotionScopeCopy, promotionsCopy, promotionTypeCopy } from './promotions.copy';

type PromotionsHeadProps = {
  promotions: MerchantPromotion[];
  filters: PromotionFilters;
  onFilter: (filters: PromotionFilters) => void;
};

/** Totals of the store's promotions, with search and filters for the list below. */
export function PromotionsHead({ promotions, filters, onFilter }: PromotionsHeadProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = promotionsCopy[language];
  // Counts the isActive flag, not the dates, so a promotion that has ended but is still switched
  // on is included. The inactive total is the remainder: 5 promotions with 3 active leave 2.
  const active = promotions.filter(({ isActive }) => isActive).length;
  // Number of different scopes in use, not of promotions or targets. Two product promotions and
  // one store-wide promotion give 2. Inactive promotions count as well.
  const scopes = new Set(promotions.map(({ appliesTo }) => appliesTo)).size;

  // Builds the buttons for one filter. The type parameter ties the labels to that filter, so a
  // label for a value it does not have fails to compile.
  function choices<Name extends 'status' | 'scope' | 'type'>(
    name: Name,
    labels: Partial<Record<PromotionFilters[Name], string>>,
  ) {
    // Object.entries types its keys as plain strings, hence the cast. Buttons appear in the order
    // of the labels, which is why ALL is written first in each call below.
    return (Object.entries(labels) as [PromotionFilters[Name], string][]).map(([key, label]) => ({
      key,
      label,
      active: filters[name] === key,
      // Replaces one filter and keeps the other two and the search text.
      onPress: () => onFilter({ ...filters, [name]: key }),
    }));
  }

  return (
    <>
      <CountRow
        counts={[
          {
            icon: 'pricetags-outline',
            color: commerceColors.info,
            count: promotions.length,
            label: copy.totalCampaigns,
          },
          { icon: 'play-outline', color: commerceColors.success, count: active, label: copy.activeCampaigns },
          {
            icon: 'pause-outline',
            color: theme.textSecondary,
            count: promotions.length - active,
            label: copy.inactiveCampaigns,
          },
          { icon: 'locate-outline', color: theme.tint, count: scopes, label: copy.liveTargets },
        ]}
      />
      <MerchantPanel style={styles.filters}>
        <SearchField
          text={filters.search}
          onChange={(search) => onFilter({ ...filters, search })}
          placeholder={copy.search}
        />
        <MerchantFilterGroup
          compact
          items={choices('status', { ALL: copy.allStatuses, ACTIVE: copy.active, INACTIVE: copy.inactive })}
        />
        <MerchantFilterGroup
          compact
          items={choices('scope', { ALL: copy.allScopes, ...promotionScopeCopy[language] })}
        />
        <MerchantFilterGroup compact items={choices('type', { ALL: copy.allTypes, ...promotionTypeCopy[language] })} />
      </MerchantPanel>
    </>
  );
}

const styles = StyleSheet.create({ filters: { gap: spacing.sm, padding: spacing.sm } });
