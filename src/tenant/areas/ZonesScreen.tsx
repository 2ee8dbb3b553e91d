import { useRef, useState } from 'react';
import type { ScrollViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { ReferencePlaceBrowser } from '@/accounts/geography/ReferencePlaceBrowser';
import { useAuth } from '@/core/auth/AuthProvider';
import { mobileSessionOwner } from '@/core/session/revision';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/baseTokens';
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
  const page = useRef<ScrollViewInstance>(null);
  const { top } = useSafeAreaInsets();

  return (
    <Page title={copy.title} onRefresh={coverage.refetch} ref={page}>
      <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{copy.subtitle}</Text>
      <Badge label={copy.coverageBadge} variant="info" />
      <GeoButton icon="globe-outline" label={copy.directory} onPress={() => setBrowsing(true)} />
      <ReferencePlaceBrowser visible={isBrowsing} onClose={() => setBrowsing(false)} />
      <TenantAreaManager
        key={mobileSessionOwner(user)}
        cities={coverage.data?.cities}
        onScrollTo={(y) => page.current?.scrollTo({ y: y - top - spacing.lg, animated: false })}
      />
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
