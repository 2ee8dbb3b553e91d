export { DeviceUpdateRequiredScreen as default } from '@/shell/devices/DeviceUpdateRequiredScreen';
