import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function SuperAdminHome() {
  return <WorkspaceHome role="superadmin" />;
}
