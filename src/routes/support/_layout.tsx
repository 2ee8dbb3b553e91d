export { SupportLayout as default } from '@/support/SupportLayout';
