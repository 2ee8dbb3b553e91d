export { LegalDocumentScreen as default } from '@/accounts/legal/LegalDocumentScreen';
