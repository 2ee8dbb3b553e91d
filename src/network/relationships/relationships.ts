import { z } from 'zod';
import { listAnswer, optionalList } from '@/core/listOf';

const requestSchema = z.object({
  id: z.string(),
  tenantId: z.string(),
  status: z.enum(['PENDING', 'APPROVED', 'REJECTED']),
  createdAt: z.string(),
  reviewedAt: z.string().nullable(),
  rejectionReason: z.string().nullable(),
  /** Id of the rejected request that this one repeats. */
  previousRequestId: z.string().nullable(),
  merchant: z.object({ id: z.string(), name: z.string(), address: z.string().nullable() }).nullish(),
});

/** A store's request to work with an operator. */
export type TenantRelationshipRequest = z.infer<typeof requestSchema>;

const relationshipSchema = z.object({
  id: z.string(),
  tenantId: z.string(),
  status: z.string(),
  tenant: z.object({ name: z.string() }),
  merchant: z.object({ name: z.string() }).nullish(),
});

/** A link between a store and an operator, active or suspended. */
export type TenantRelationship = z.infer<typeof relationshipSchema>;

export const relationshipOverviewSchema = z.object({
  requests: listAnswer(requestSchema),
  /** The operators that deliver where the store is. */
  eligibleTenants: optionalList(z.object({ id: z.string(), name: z.string() })),
  relationships: optionalList(relationshipSchema),
});

export type RelationshipOverview = z.infer<typeof relationshipOverviewSchema>;

/** The operators that the store can still ask. One that has rejected the store can be asked again. */
export function offeredTenants({ eligibleTenants, relationships, requests }: RelationshipOverview) {
  const isTaken = (tenantId: string) =>
    relationships.some((link) => link.tenantId === tenantId) ||
    requests.some((request) => request.tenantId === tenantId && request.status === 'PENDING');
  return eligibleTenants.filter(({ id }) => !isTaken(id));
}

/** Name of the other side of a request. Undefined if the overview does not contain it. */
export function requestName(
  { merchant, tenantId }: TenantRelationshipRequest,
  { eligibleTenants, relationships }: RelationshipOverview,
): string | undefined {
  return (
    merchant?.name ||
    eligibleTenants.find(({ id }) => id === tenantId)?.name ||
    relationships.find((link) => link.tenantId === tenantId)?.tenant.name ||
    undefined
  );
}
