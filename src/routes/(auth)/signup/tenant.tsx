export { TenantSignUpScreen as default } from '@/accounts/registration/tenant/TenantSignUpScreen';
