export { SupportCaseMobileScreen as default } from '@/support/SupportCaseMobileScreen';
