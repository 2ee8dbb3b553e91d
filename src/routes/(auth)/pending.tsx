export { WorkspaceHome as default } from '@/shell/access/WorkspaceHome';
