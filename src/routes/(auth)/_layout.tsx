export { AuthLayout as default } from '@/shell/start/AuthLayout';
