export { DriverSignUpScreen as default } from '@/accounts/registration/driver/DriverSignUpScreen';
