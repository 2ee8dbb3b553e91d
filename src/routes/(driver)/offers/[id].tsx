export { DriverOfferDetails as default } from '@/driver/offers/DriverOfferDetails';
