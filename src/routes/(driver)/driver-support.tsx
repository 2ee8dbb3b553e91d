export { SupportWorkspace as default } from '@/tickets/SupportWorkspace';
