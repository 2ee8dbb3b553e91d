// Counts how often the merchant has switched between the workspaces of tenants. The merchant layout uses the count as
// its key, so that no screen keeps anything of the last tenant.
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
