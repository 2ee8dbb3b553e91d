import { StoreCollectionScreen } from '@/catalogue/collections/StoreCollectionScreen';
import { perVisit } from '@/ui/perVisit';

export default perVisit(StoreCollectionScreen);
