import { ExploreScreen } from '@/customer/explore/ExploreScreen';
import { perVisit } from '@/ui/perVisit';

export default perVisit(ExploreScreen);
