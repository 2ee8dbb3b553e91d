import { useAddressObstacle } from '@/checkout/address/addressObstacle';
import { useAvailableStores } from './homeReads';

/** What is wrong with the address while no store delivers to it. Said once, in place of all offers and stores. */
export const useHomeObstacle = () => useAddressObstacle(useAvailableStores().data?.length === 0);
