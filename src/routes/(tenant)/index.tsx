import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function TenantHome() {
  return <WorkspaceHome role="tenant" />;
}
