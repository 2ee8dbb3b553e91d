export { CartScreen as default } from '@/checkout/basket/CartScreen';
