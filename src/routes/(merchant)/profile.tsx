import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function MerchantProfile() {
  return <WorkspaceHome role="merchant" />;
}
