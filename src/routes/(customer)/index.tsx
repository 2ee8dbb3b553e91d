import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function CustomerHome() {
  return <WorkspaceHome role="customer" />;
}
