export { PendingScreen as default } from '@/accounts/applications/PendingScreen';
