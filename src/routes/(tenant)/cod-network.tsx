export { CodNetworkScreen as default } from '@/tenant/cod/CodNetworkScreen';
