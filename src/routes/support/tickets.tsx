export { TicketWorkspace as default } from '@/tickets/TicketWorkspace';
