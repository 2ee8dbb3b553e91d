import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { readMajor } from '@/core/money';
import { notificationResourceFields } from '@/notifications/relatedFacts';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import type { AccountRole } from '../accounts/financialCenter.copy';
import { MissingEarning } from '../landing/DriverLanding';
import { landingCopy } from '../landing/landing.copy';
import { ManualSettlementPanel } from '../manualSettlements/ManualSettlementPanel';
import { awaitedReports } from '../manualSettlements/manualSettlements';
import { isWithoutSettlements, useSettlement } from '../manualSettlements/manualSettlements.queries';
import { ConfirmReceipt } from './ConfirmReceipt';
import { AWAITS_DRIVER } from './financeStatus';
import { type StatementLink, type StatementPart, statementLink, useStatementDetail } from './statementDetail.queries';

const copy = copyByLanguage({
  title: { ar: 'تفاصيل كشف التسوية', en: 'Settlement statement details' },
  subtitle: {
    ar: 'بيانات الكشف المسجّلة لهذا الحساب وعلاقته بالمستأجر.',
    en: 'Recorded statement details for this account and its tenant relationship.',
  },
  invalid: { ar: 'رابط الكشف غير صالح.', en: 'This statement link is invalid.' },
  failed: {
    ar: 'تعذر تحميل الكشف أو لم يعد متاحًا لهذا الحساب.',
    en: 'The statement could not be loaded or is unavailable for this account.',
  },
  missing: {
    ar: 'لم يُعثر على هذا الكشف. ربما حُذف، أو أنه لا يخص حسابك.',
    en: 'This statement was not found. It may have been deleted, or belong to another account.',
  },
  breakdown: { ar: 'تفاصيل المبالغ', en: 'Amount breakdown' },
  toBills: { ar: 'تأكيد الاستلام في الفواتير', en: 'Confirm receipt in Bills' },
});

const partCopy = copyByLanguage<StatementPart>({
  grossEligibleSalesCents: { ar: 'إجمالي المبيعات المؤهلة', en: 'Eligible sales' },
  merchantFundedDiscountCents: { ar: 'الخصم المموّل من التاجر', en: 'Merchant-funded discount' },
  tenantShareAmountCents: { ar: 'هامش المستأجر', en: 'Tenant markup' },
  merchantDeliveryFeeEntitlementCents: { ar: 'استحقاق توصيل المتجر', en: 'Store delivery entitlement' },
  merchantNetAmountCents: { ar: 'صافي استحقاق التاجر', en: 'Merchant net entitlement' },
});

/** The statement of a store or a driver for one period, with its payment. The operator sees the same. */
export function StatementDetails({ role }: { role: AccountRole }) {
  const { language } = useI18n();
  const { id, kind } = useLocalSearchParams();
  const link = statementLink(role, id, kind);
  const { title, subtitle, invalid } = copy[language];
  if (link) return <Statement role={role} link={link} />;
  return (
    <Page icon="wallet-outline" title={title} subtitle={subtitle}>
      <EmptyState icon="unlink-outline" title={invalid} />
    </Page>
  );
}

function Statement({ role, link }: { role: AccountRole; link: StatementLink }) {
  const { language } = useI18n();
  const detail = useStatementDetail(role, link);
  const sourceKind = link.kind === 'driver' ? 'DRIVER' : 'MERCHANT';
  const settlement = useSettlement(sourceKind, link.id);
  // Whoever comes from the bills because only a part has arrived is not sent back there to confirm the whole amount.
  const { arrived } = useLocalSearchParams();
  const refresh = () => Promise.all([detail.refetch(), settlement.refetch()]);
  const { title, subtitle, failed, missing, breakdown, toBills } = copy[language];
  return (
    <Page icon="wallet-outline" title={title} subtitle={subtitle} onRefresh={refresh}>
      <ReadView read={detail} failure={{ title: failed, missing }}>
        {({ statement: { facts, parts } }) => (
          <>
            <Card>
              {notificationResourceFields({ statement: facts }, 'statement', language, role).map(({ label, value }) => (
                <Fact key={label} label={label} value={value} />
              ))}
            </Card>
            {role === 'merchant' && (
              <ConfirmReceipt
                statementId={link.id}
                status={facts.status}
                amount={readMajor(facts.amount, facts.currency)}
              />
            )}
            {role === 'driver' && facts.status === AWAITS_DRIVER && arrived !== 'part' && (
              <Button label={toBills} onPress={() => openScreen('/(driver)/bills')} />
            )}
            {!isWithoutSettlements(settlement.error) && (
              <ManualSettlementPanel statementId={link.id} recipient={role !== 'tenant'} sourceKind={sourceKind} />
            )}
            {/* Without a transfer that can still be answered, only support can help. */}
            {arrived === 'part' &&
              !settlement.isPending &&
              !awaitedReports(settlement.data?.transfers ?? []).length && (
                <MissingEarning body={landingCopy[language].missingBody} />
              )}
            {parts && (
              <Card title={breakdown}>
                {parts.map(({ name, amount }) => (
                  <Fact key={name} label={partCopy[language][name]} value={formatMoney(amount, language)} />
                ))}
              </Card>
            )}
          </>
        )}
      </ReadView>
    </Page>
  );
}

function Fact({ label, value }: { label: string; value: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.fact}>
      <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
      <Text selectable style={[styles.value, { color: theme.text }]}>
        {localeValue(value, language)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  fact: { paddingVertical: 5 },
  label: { ...font.regular, fontSize: 13, lineHeight: 22 },
  value: { ...font.semibold, fontSize: 16, lineHeight: 26 },
});
