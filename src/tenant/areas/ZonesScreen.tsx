/*
 * Puts the coverage of the operator and the manager of its delivery areas on one page. A single
 * coverage read feeds both: the sections wait for it inside `ReadView`, while the manager gets its
 * cities as soon as they are there. The directory browser opens from a local flag and takes no
 * part in that read.
 */
import { useState } from 'react';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { ReferencePlaceBrowser } from '@/accounts/geography/ReferencePlaceBrowser';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner } from '@/core/session/revision';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { tenantPresentation } from '../kit/tenantPresentation';
import { useTenantGeo } from './areas.queries';
import { CoverageSections } from './CoverageSections';
import { coverageCopy } from './coverage.copy';
import { TenantAreaManager } from './TenantAreaManager';

/** The operator's assigned coverage, and the delivery areas into which it divides that. */
export function ZonesScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { user } = useAuth();
  const copy = coverageCopy[language];
  const coverage = useTenantGeo();
  const [isBrowsing, setBrowsing] = useState(false);

  // The manager stands outside `ReadView`, so a failed coverage read does not hide the areas. Its
  // key is the owner of the session: when another one signs in, React mounts it anew, and filters,
  // open forms and typed text do not carry over.
  return (
    <Page title={copy.title} onRefresh={coverage.refetch}>
      <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{copy.subtitle}</Text>
      <Badge label={copy.coverageBadge} variant="info" />
      <GeoButton icon="globe-outline" label={copy.directory} onPress={() => setBrowsing(true)} />
      <ReferencePlaceBrowser visible={isBrowsing} onClose={() => setBrowsing(false)} />
      <TenantAreaManager key={mobileSessionOwner(user)} cities={coverage.data?.cities} />
      <ReadView
        read={coverage}
        failure={{ title: copy.title, body: queryErrorCopy(language) }}
        loading={<EmptyState icon="map-outline" title={copy.title} description={copy.subtitle} />}
      >
        {(data) => <CoverageSections coverage={data} />}
      </ReadView>
    </Page>
  );
}
