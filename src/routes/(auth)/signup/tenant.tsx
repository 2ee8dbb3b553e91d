export { TenantRegistrationScreen as default } from '@/accounts/registration/tenant/TenantRegistrationScreen';
