import { z } from 'zod';
import { hasStatus } from '@/core/apiError';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { applicantTypes } from './applicantTypes';
import { applicantSummarySchema, type OwnApplication } from './applications';

/** The signed-in person's own. Nothing for an account that waits without one. */
export async function getApplicantApplication(session: MobileSession): Promise<OwnApplication | null> {
  const isOfRole = ({ type }: OwnApplication) =>
    Object.entries(applicantTypes).some(([role, own]) => role === session.role && own === type);
  try {
    const answer = applicantSummarySchema.refine(isOfRole);
    return await http({ path: '/api/applications/me', ...call(session), answer });
  } catch (error) {
    if (hasStatus(error, 404)) return null;
    throw error;
  }
}

/** Begins a new draft after a rejection. The rejected application stays on the server with its decision. */
export async function reapplyApplicant(session: MobileSession, rejectedId: string): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/applications/reapply',
    ...call(session),
    body: { applicationId: rejectedId },
    answer: z.object({
      success: z.literal(true),
      applicationId: z.string().refine((id) => id !== rejectedId),
      status: z.literal('DRAFT'),
    }),
  });
}
