import { StoreLinks } from '@/merchant/StoreLinks';
import { WorkspaceHome } from '@/shell/access/WorkspaceHome';

export default function MerchantProfile() {
  return (
    <WorkspaceHome role="merchant">
      <StoreLinks />
    </WorkspaceHome>
  );
}
