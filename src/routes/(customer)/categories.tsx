import { AllCategoriesScreen } from '@/customer/categories/AllCategoriesScreen';
import { perVisit } from '@/ui/perVisit';

export default perVisit(AllCategoriesScreen);
