/*
 * Shows one customer, picked by the id in the route, on two cards: how to reach them, and what
 * they have ordered. The screen hands its read to ReadView together with the loading state and the
 * failure texts, and the customer that comes out of it goes to CustomerCards. Refreshing the page
 * refetches that same read.
 */
import { useLocalSearchParams } from 'expo-router';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { Fact, Facts } from '../kit/Fact';
import { customerCopy, customersCopy } from './customers.copy';
import type { TenantCustomer } from './partners';
import { useTenantCustomerDetails } from './partners.queries';

export function TenantCustomerDetailScreen() {
  const { language } = useI18n();
  const copy = customerCopy[language];
  // A route without an id gives an empty string, so the query hook below is called with a string
  // in either case.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const customer = useTenantCustomerDetails(id);
  return (
    <Page title={copy.title} home="/(tenant)/customers" onRefresh={customer.refetch}>
      <ReadView
        read={customer}
        failure={{ title: copy.error, missing: copy.missing }}
        loading={<EmptyState icon="person-outline" title={copy.loading} />}
      >
        {(shown) => <CustomerCards customer={shown} />}
      </ReadView>
    </Page>
  );
}

function CustomerCards({ customer }: { customer: TenantCustomer }) {
  const { language } = useI18n();
  const copy = customerCopy[language];
  // These three labels come from the copy of the customer list, so both screens name the same
  // figures alike.
  const { active, spend, nameless } = customersCopy[language];
  const { name, email, phone, address, city, notes } = customer;
  // Only a missing value becomes a dash, because `??` lets an empty string through. The address
  // row falls back to the city first, and the notes row is left out when there are no notes.
  const shown = (value: string | undefined) => localeValue(value ?? '-', language);
  return (
    <>
      <Card title={name ?? email ?? nameless}>
        <Facts>
          <Fact wide label={copy.email} value={shown(email)} />
          <Fact label={copy.phone} value={shown(phone)} />
          <Fact wide label={copy.address} value={shown(address ?? city)} />
        </Facts>
      </Card>
      <Card title={copy.summary}>
        <Facts>
          <Fact label={copy.delivered} value={formatCount(customer.deliveredOrders, language)} />
          <Fact label={active} value={formatCount(customer.activeOrders, language)} />
          <Fact label={spend} value={formatMoney(customer.spend, language)} />
          {notes && <Fact wide label={copy.notes} value={notes} />}
        </Facts>
      </Card>
    </>
  );
}
