export { DeviceLockedScreen as default } from '@/shell/devices/DeviceLockedScreen';
