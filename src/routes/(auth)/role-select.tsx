export { RoleSelectionScreen as default } from '@/shell/access/RoleSelectionScreen';
