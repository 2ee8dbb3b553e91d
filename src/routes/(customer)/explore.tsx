export { ExploreScreen as default } from '@/customer/explore/ExploreScreen';
