export { StoreCollectionScreen as default } from '@/catalogue/collections/StoreCollectionScreen';
