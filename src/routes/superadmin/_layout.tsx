export { WorkspaceStack as default } from '@/ui/workspace/WorkspaceStack';
