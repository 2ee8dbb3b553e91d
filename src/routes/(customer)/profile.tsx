export { ProfileScreen as default } from '@/customer/profile/ProfileScreen';
