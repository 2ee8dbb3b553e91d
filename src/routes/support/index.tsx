import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function SupportHome() {
  return <WorkspaceHome role="support" />;
}
