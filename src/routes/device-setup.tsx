export { DeviceSetupScreen as default } from '@/shell/devices/DeviceSetupScreen';
