export { SignUpRedirect as default } from '@/accounts/registration/SignUpRedirect';
