export { DriverRegistrationScreen as default } from '@/accounts/registration/driver/DriverRegistrationScreen';
