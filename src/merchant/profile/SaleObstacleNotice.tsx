import { useAuth } from '@/core/auth/AuthProvider';
import { useRelationships } from '@/network/relationships/relationships.queries';
import { useMerchantWorkspaceIdentity } from '@/network/workspace/merchantWorkspace.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { LinkNotice } from '@/ui/widgets/LinkNotice';
import { useHasNothingOnSale } from '../catalogue/catalogue.queries';
import { storeCopy } from './profile.copy';

/** How often the operator's decision is read again. A tablet at the counter shows the same screen all day. */
const SUSPENSION_POLLING_MS = 5 * 60_000;

type SaleObstacle = { reason: 'suspended' | 'nothingOnSale'; operator?: string };

/** What keeps customers from ordering even while the store's switch says "open". */
export function useSaleObstacle(): SaleObstacle | undefined {
  const { user } = useAuth();
  const { data: workspace } = useMerchantWorkspaceIdentity();
  const { data: overview } = useRelationships('merchant', SUSPENSION_POLLING_MS);
  const hasNothingOnSale = useHasNothingOnSale();
  // Another operator, for whom the store may work as well, has not suspended it.
  const tenantId = workspace?.tenant.id ?? user?.tenantId;
  const link = overview?.relationships.find((one) => one.tenantId === tenantId);
  if (link?.status === 'SUSPENDED') return { reason: 'suspended', operator: link.tenant.name };
  return hasNothingOnSale ? { reason: 'nothingOnSale' } : undefined;
}

export function SaleObstacleNotice() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { warning } = useStatusColors();
  const obstacle = useSaleObstacle();
  if (!obstacle) return null;
  const { reason, operator } = obstacle;
  const text = storeCopy[language][reason];
  return (
    <LinkNotice
      icon="alert-circle-outline"
      title={operator ? `${inOwnDirection(operator)}: ${text}` : text}
      theme={theme}
      color={warning}
      onPress={() => openScreen(reason === 'suspended' ? '/(merchant)/merchant-support' : '/(merchant)/store')}
    />
  );
}
