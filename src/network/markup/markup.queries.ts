/*
 * Reads the platform's markup rule in an operator's session and checks the answer against a schema
 * before handing it on.
 */
import { z } from 'zod';
import { http } from '@/core/http';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { markupGovernanceSchema } from './markup';

/**
 * Describes just the part of the answer that is used, so the rule is validated where it is nested.
 */
const economicRulesSchema = z.object({ workspace: z.object({ markupGovernance: markupGovernanceSchema }) });

/** The platform's markup rule. Only operators can read it. */
export function useMarkupGovernance() {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant-markup-governance'],
    read: async (session) => {
      const path = '/api/tenant/finance/economic-rules';
      const { workspace } = await http({ path, session, answer: economicRulesSchema });
      return workspace.markupGovernance;
    },
  });
}
