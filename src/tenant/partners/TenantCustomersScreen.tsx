/*
 * Lists the customers as cards that open the detail screen of the one pressed. ListPage gets the
 * read itself for its states and the rows taken from it, and CustomerCard turns one row into texts
 * in the user's language.
 */
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { RecordCard } from '../kit/RecordCard';
import { customersCopy } from './customers.copy';
import type { TenantCustomer } from './partners';
import { useTenantCustomers } from './partners.queries';

/** Customers who have ordered from the operator's stores. */
export function TenantCustomersScreen() {
  const { language } = useI18n();
  const copy = customersCopy[language];
  const customers = useTenantCustomers();
  // Until the read has data, `rows` is undefined rather than an empty array, which keeps "not
  // loaded yet" apart from "no customers".
  return (
    <ListPage
      title={copy.title}
      read={customers}
      failure={{ title: copy.error }}
      loading={<EmptyState icon="people-outline" title={copy.loading} />}
      empty={<EmptyState icon="people-outline" title={copy.empty} />}
      rows={customers.data?.customers}
      keyOf={({ id }) => id}
      renderRow={(customer) => <CustomerCard customer={customer} />}
    />
  );
}

function CustomerCard({ customer }: { customer: TenantCustomer }) {
  const { language } = useI18n();
  const copy = customersCopy[language];
  // Title and contact fall back separately. A customer with no name but with an email shows that
  // email in both places; one with only a city is titled as nameless, with the city as contact.
  const { id, name, email, phone, city, ordersCount, activeOrders, spend } = customer;
  return (
    <RecordCard
      title={name ?? email ?? copy.nameless}
      contact={localeValue(email ?? phone ?? city ?? '-', language)}
      lines={[
        `${copy.orders}: ${formatCount(ordersCount, language)}`,
        `${copy.active}: ${formatCount(activeOrders, language)}`,
        `${copy.spend}: ${formatMoney(spend, language)}`,
      ]}
      onPress={() => openScreen({ pathname: '/(tenant)/customers/[id]', params: { id } })}
    />
  );
}
