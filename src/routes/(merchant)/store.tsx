export { StoreScreen as default } from '@/merchant/catalogue/StoreScreen';
