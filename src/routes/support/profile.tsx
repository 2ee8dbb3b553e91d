export { SupportProfileScreen as default } from '@/support/SupportProfileScreen';
