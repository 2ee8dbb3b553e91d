import { FlashList } from '@shopify/flash-list';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DEFAULT_CURRENCY } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { localeText } from '@/ui/locale/locale';
import { formatCurrencyDisplay } from '@/ui/money/money';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { Figures } from '../kit/Figures';
import { TenantTitle } from '../kit/TenantTitle';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import type { TenantAuditRecord } from './audit';
import { auditCopy, auditCounterLabel, roleLabel } from './audit.copy';
import { useTenantAudit } from './audit.queries';

/** Who did what with the drivers' statements. */
export function TenantAuditScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const end = useScreenEnd();
  const { menu, common } = tenantMobileCopy(language);
  const audit = useTenantAudit();
  const { refreshing, onRefresh } = useManualRefresh(audit.refetch);

  const failure = { title: common.error, body: audit.error?.message, retry: common.refresh };
  const figures = Object.entries(audit.data?.summary ?? {}).map(([name, count]) => ({
    label: auditCounterLabel(name, language),
    count,
  }));

  return (
    <FlashList
      data={audit.data?.records}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <RecordCard record={item} />}
      ListHeaderComponent={
        <View style={styles.header}>
          <TenantTitle>{menu.audit}</TenantTitle>
          <ReadNotice read={audit} failure={failure} />
          <Figures figures={figures} />
        </View>
      }
      ListEmptyComponent={
        <ReadPlaceholder
          read={audit}
          failure={failure}
          loading={<EmptyState icon="time-outline" title={common.loading} />}
          empty={<EmptyState icon="time-outline" title={common.empty} />}
        />
      }
      refreshing={refreshing}
      onRefresh={onRefresh}
      maintainVisibleContentPosition={{ disabled: true }}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={{ paddingTop: top + 16, paddingBottom: end, paddingHorizontal: 16 }}
    />
  );
}

const severities = new Map<string | undefined, 'warning' | 'success'>([
  ['HIGH', 'warning'],
  ['LOW', 'success'],
]);

function RecordCard({ record }: { record: TenantAuditRecord }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = auditCopy[language];
  const { driverName, actorRole, totalDueCents, currency = DEFAULT_CURRENCY } = record;
  const quiet = [tenantPresentation.body, localeText(language), { color: theme.textSecondary }];
  const people = [driverName, roleLabel(actorRole, language)].filter(Boolean).join(' · ');

  return (
    <View
      style={[tenantPresentation.card, styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text style={[styles.title, localeText(language), { color: theme.text }]}>{record.statementNumber}</Text>
          <Text style={quiet}>{people}</Text>
          <Text style={quiet}>{formatDate(record.timestamp, 'dateAndTime', language) || '-'}</Text>
        </View>
        <Badge
          label={localizeTenantStatusLabel(record.status, language)}
          variant={severities.get(record.severity) ?? 'info'}
        />
      </View>
      <View>
        <Text style={quiet}>{`${copy.actor}: ${record.actor ?? '-'}`}</Text>
        <Text style={quiet}>{`${copy.orders}: ${formatCount(record.totalOrders, language)}`}</Text>
        <Text style={[styles.due, localeText(language), { color: theme.text }]}>
          {`${copy.totalDue}: ${formatCurrencyDisplay(totalDueCents / 100, currency, language)}`}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 14, paddingBottom: 14 },
  card: { gap: 10, marginBottom: 12, borderWidth: 1 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  titles: { flex: 1 },
  title: { ...font.bold, fontSize: 15, lineHeight: 24 },
  due: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
