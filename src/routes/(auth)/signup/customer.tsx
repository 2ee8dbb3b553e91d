export { CustomerSignUpScreen as default } from '@/accounts/registration/customer/CustomerSignUpScreen';
