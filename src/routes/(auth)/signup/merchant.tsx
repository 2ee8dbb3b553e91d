export { MerchantSignUpScreen as default } from '@/accounts/registration/merchant/MerchantSignUpScreen';
