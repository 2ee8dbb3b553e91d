export { PayoutAccountReturnScreen as default } from '@/finance/payouts/PayoutAccountReturnScreen';
