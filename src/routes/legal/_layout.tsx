export { LegalLayout as default } from '@/accounts/legal/LegalLayout';
