export { GatewayConsoleScreen as default } from '@/payments/console/GatewayConsoleScreen';
