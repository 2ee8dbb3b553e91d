export { SupportKnowledgeScreen as default } from '@/support/GuidanceScreens';
