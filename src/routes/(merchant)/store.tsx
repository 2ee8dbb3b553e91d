export { MerchantCatalogueScreen as default } from '@/merchant/catalogue/MerchantCatalogueScreen';
