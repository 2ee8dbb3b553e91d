export { SignupCompatibilityRoute as default } from '@/accounts/registration/SignupCompatibilityRoute';
