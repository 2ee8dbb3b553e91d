export { SupportKbScreen as default } from '@/support/GuidanceScreens';
