// Counts the merchant's switches between tenants' workspaces. The merchant layout takes the count as its identity, so
// that no screen carries anything over from the last tenant.
let revision = 0;
const listeners = new Set<() => void>();

export function getMerchantWorkspaceRevision(): number {
  return revision;
}

export function subscribeMerchantWorkspaceRevision(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function advanceMerchantWorkspaceRevision(): void {
  revision += 1;
  for (const listener of [...listeners]) listener();
}
