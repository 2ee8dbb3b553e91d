/*
 * Shows a tenant the audit summary as a row of figures, followed by one card for each statement
 * record. A single query feeds both parts: the counters of its summary are labelled here, and its
 * records go to ListPage, which also receives the texts for loading, failure and an empty list.
 * Each card formats its own record in the current language and theme.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { ListPage } from '@/ui/page/ListPage';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Figures } from '../kit/Figures';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import type { TenantAuditRecord } from './audit';
import { auditCopy, auditCounterLabel, roleLabel } from './audit.copy';
import { useTenantAudit } from './audit.queries';

/** The last change of each driver's statement, and who made it. */
export function TenantAuditScreen() {
  const { language } = useI18n();
  const { menu, common } = tenantMobileCopy(language);
  const audit = useTenantAudit();
  // The figures keep the order of the keys in the summary, so the server decides what comes first.
  // A counter name without wording of its own is still shown, under a general label. Before the
  // data arrives there are no figures.
  const figures = Object.entries(audit.data?.summary ?? {}).map(([name, count]) => ({
    label: auditCounterLabel(name, language),
    count,
  }));

  // `rows` is undefined until an answer has arrived and an empty array when there are no records,
  // so ListPage can tell the two cases apart.
  return (
    <ListPage
      title={menu.audit}
      read={audit}
      failure={{ title: common.error, body: errorText(audit.error, language), retry: common.refresh }}
      loading={<EmptyState icon="time-outline" title={common.loading} />}
      empty={<EmptyState icon="time-outline" title={common.empty} />}
      rows={audit.data?.records}
      keyOf={({ id }) => id}
      renderRow={(record) => <RecordCard record={record} />}
      head={<Figures figures={figures} />}
    />
  );
}

/**
 * Matching is exact: 'high', any other value or a missing severity finds nothing here, and the
 * badge falls back to 'info'. The key type includes undefined so that an optional severity can be
 * looked up directly.
 */
const severities = new Map<string | undefined, 'warning' | 'success'>([
  ['HIGH', 'warning'],
  ['LOW', 'success'],
]);

/**
 * The badge combines two fields: its text comes from `status` and its colour from `severity`. A
 * record waiting for approval with severity 'HIGH' therefore shows the approval text in the
 * warning colour. A missing number, time or actor appears as '-', so the card keeps its lines.
 */
function RecordCard({ record }: { record: TenantAuditRecord }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = auditCopy[language];
  const { driverName, actorRole } = record;
  const quiet = [tenantPresentation.body, { color: theme.textSecondary }];
  // Filtering removes a missing driver name together with its separator: 'Omar' without a role
  // gives 'Omar · User', and no name gives just 'User'.
  const people = [driverName, roleLabel(actorRole, language)].filter(Boolean).join(' · ');

  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text fits style={[styles.title, { color: theme.text }]}>
            {record.statementNumber ?? '-'}
          </Text>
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
        <Text style={[styles.due, { color: theme.text }]}>
          {`${copy.totalDue}: ${formatMoney(record.totalDue, language)}`}
        </Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 10 },
  titles: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
  title: { ...font.bold, fontSize: 15, lineHeight: 24 },
  due: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
