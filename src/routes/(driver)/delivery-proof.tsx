export { DeliveryProofScreen as default } from '@/driver/proof/DeliveryProofScreen';
