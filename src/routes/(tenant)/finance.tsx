export { FinanceScreen as default } from '@/tenant/finance/FinanceScreen';
