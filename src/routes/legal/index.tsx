export { LegalAndInfoScreen as default } from '@/accounts/legal/LegalAndInfoScreen';
