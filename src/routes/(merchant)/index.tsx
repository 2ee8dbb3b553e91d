import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function MerchantHome() {
  return <WorkspaceHome role="merchant" />;
}
