import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';

const text = z.string().nullish();
const degrees = z.unknown().optional();
/** Whether they are a place that a map can show is asked where the pins are made. */
const place = { latitude: degrees, longitude: degrees };

const answer = z.object({
  destination: z
    .object({ ...place, addressLine: z.string(), locationLine: z.string(), addressGeography: z.unknown() })
    .nullable(),
  merchant: z.object({ ...place, name: z.string(), address: text, city: z.string() }).nullable(),
  driver: z.object({ ...place, name: text }).nullable(),
});
/** Where the order of a ticket goes, where it comes from, and who brings it, as far as the reader may know. */
export type SupportTicketGeography = z.infer<typeof answer>;

export function getSupportTicketGeography(session: MobileSession, id: string): Promise<SupportTicketGeography> {
  return http({ path: '/api/support/tickets/{id}/geography', values: { id }, ...call(session), answer });
}
