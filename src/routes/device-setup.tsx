export { MerchantDeviceSetupScreen as default } from '@/shell/devices/MerchantDeviceSetupScreen';
