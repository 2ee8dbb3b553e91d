export { CustomerStoreFallback as default } from '@/catalogue/storefront/CustomerStoreFallback';
