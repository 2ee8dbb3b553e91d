/*
 * Reads and changes a store's own drivers over HTTP, with the merchant's session as the first
 * argument of each function. Listing, inviting and changing the team share one address and differ
 * in the HTTP method, while a driver's papers have an address of their own with the id filled in.
 * Answers that carry data pass through a zod schema before they reach the caller.
 */
import { z } from 'zod';
import { applicationDocumentSummarySchema } from '@/accounts/applications/documents';
import { call } from '@/core/call';
import { optionalText } from '@/core/fields';
import { http } from '@/core/http';
import { optionalList } from '@/core/listOf';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { type SettlementMode, storeDriverSchema, storeSettlementMode } from '@/network/ownDrivers/storeDriver';

const path = '/api/merchant/own-drivers';

/**
 * Renames the server's long field to `mode` for reading. Requests still send it as
 * `driverDeliverySettlementMode`, so the two names must not be mixed.
 */
const teamSchema = z
  .object({ drivers: optionalList(storeDriverSchema), driverDeliverySettlementMode: storeSettlementMode })
  .transform(({ drivers, driverDeliverySettlementMode: mode }) => ({ drivers, mode }));

/** The store's own drivers, and how they are paid unless a driver has another agreement. */
export type OwnTeam = z.infer<typeof teamSchema>;

export function getOwnTeam(merchant: MobileSession): Promise<OwnTeam> {
  return http({ path, ...call(merchant), answer: teamSchema });
}

export type Invitation = {
  name: string;
  phone: string;
  email: string;
  driverDeliverySettlementMode: SettlementMode;
  /** Language of the invitation email. */
  preferredLanguage?: Language;
};

/** Resolves to whether the email was sent. The invitation is valid in either case. */
export async function inviteDriver(merchant: MobileSession, invitation: Invitation): Promise<boolean> {
  const answer = z.object({ deliveryStatus: optionalText });
  const { deliveryStatus } = await http({ method: 'POST', path, ...call(merchant), body: invitation, answer });
  // A status other than 'sent', or none, gives false rather than an error, because the invitation
  // exists either way.
  return deliveryStatus === 'sent';
}

/**
 * `action` tells the two changes apart: 'settlement' applies to the whole store and so carries no
 * id, while 'revoke' names one driver.
 */
export type TeamChange =
  { action: 'settlement'; driverDeliverySettlementMode: SettlementMode } | { action: 'revoke'; id: string };

export async function changeTeam(merchant: MobileSession, change: TeamChange): Promise<void> {
  await http({ method: 'PATCH', path, ...call(merchant), body: change });
}

/**
 * A field may be null but not absent: an answer without `plateNumber` fails the schema, one with
 * `plateNumber: null` passes.
 */
const papersSchema = z.object({
  vehicleType: z.string().nullable(),
  plateNumber: z.string().nullable(),
  drivingLicenseNumber: z.string().nullable(),
  address: z.string().nullable(),
  documents: applicationDocumentSummarySchema.shape.documents,
});

export function getDriverPapers(merchant: MobileSession, id: string) {
  return http({
    path: '/api/merchant/own-drivers/{id}',
    values: { id },
    ...call(merchant),
    answer: papersSchema,
  });
}
