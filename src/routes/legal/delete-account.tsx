export { DeleteAccountScreen as default } from '@/accounts/deletion/DeleteAccountScreen';
