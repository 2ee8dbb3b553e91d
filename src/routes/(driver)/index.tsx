import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function DriverHome() {
  return <WorkspaceHome role="driver" />;
}
