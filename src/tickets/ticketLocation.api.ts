import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';

const text = z.string().nullish();
const degrees = z.unknown().optional();
/** Checked with `placeOnEarth` where the map pins are made, so that a bad position does not hide the addresses. */
const place = { latitude: degrees, longitude: degrees };

const answer = z.object({
  destination: z
    .object({ ...place, addressLine: z.string(), locationLine: z.string(), addressGeography: z.unknown().optional() })
    .nullable(),
  merchant: z.object({ ...place, name: z.string(), address: text, city: z.string() }).nullable(),
  driver: z.object({ ...place, name: text }).nullable(),
});
/** The destination, store and driver of the order that a ticket is about, as far as the user may see them. */
export type SupportTicketGeography = z.infer<typeof answer>;

export function getSupportTicketGeography(session: MobileSession, id: string): Promise<SupportTicketGeography> {
  return http({ path: '/api/support/tickets/{id}/geography', values: { id }, ...call(session), answer });
}
