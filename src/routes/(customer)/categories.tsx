export { AllCategoriesScreen as default } from '@/customer/categories/AllCategoriesScreen';
