export { CustomerDeliveryAddressScreen as default } from '@/checkout/address/CustomerDeliveryAddressScreen';
