/*
 * Shows tenant relationships from the merchant's side, through the role prop.
 */
import { TenantRelationships } from '@/network/relationships/TenantRelationships';

export default function Page() {
  return <TenantRelationships role="merchant" />;
}
