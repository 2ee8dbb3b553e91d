export { ZonesScreen as default } from '@/tenant/areas/ZonesScreen';
