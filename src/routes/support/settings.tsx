export { SupportSettingsScreen as default } from '@/support/GuidanceScreens';
