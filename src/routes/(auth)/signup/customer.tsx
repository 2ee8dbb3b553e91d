export { CustomerRegistrationScreen as default } from '@/accounts/registration/customer/CustomerRegistrationScreen';
