export { SupportCaseScreen as default } from '@/support/SupportCaseScreen';
