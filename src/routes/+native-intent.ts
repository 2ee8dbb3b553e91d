export { redirectSystemPath } from '@/shell/start/incomingLinks';
