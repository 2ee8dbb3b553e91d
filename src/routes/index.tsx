export { IndexScreen as default } from '@/shell/access/IndexScreen';
