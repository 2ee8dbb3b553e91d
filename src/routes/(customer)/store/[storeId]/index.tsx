import { StoreDetailsScreen } from '@/catalogue/storefront/StoreDetailsScreen';
import { perVisit } from '@/ui/perVisit';

export default perVisit(StoreDetailsScreen);
