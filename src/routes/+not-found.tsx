export { NotFoundScreen as default } from '@/shell/access/NotFoundScreen';
