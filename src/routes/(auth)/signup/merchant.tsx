export { MerchantRegistrationScreen as default } from '@/accounts/registration/merchant/MerchantRegistrationScreen';
