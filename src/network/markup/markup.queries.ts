import { skipToken, useQuery } from '@tanstack/react-query';
import { z } from 'zod';
import { useAuth } from '@/core/auth/AuthProvider';
import { http } from '@/core/http';
import { mobileSessionOwner } from '@/core/session/revision';
import { markupGovernanceSchema } from './markup';

const economicRulesSchema = z.object({ workspace: z.object({ markupGovernance: markupGovernanceSchema }) });

/** Only an operator is told. */
export function useMarkupGovernance() {
  const { user } = useAuth();
  return useQuery({
    queryKey: ['tenant-markup-governance', mobileSessionOwner(user)],
    queryFn:
      user?.role === 'tenant'
        ? async () => {
            const path = '/api/tenant/finance/economic-rules';
            const { workspace } = await http({ path, session: user, answer: economicRulesSchema });
            return workspace.markupGovernance;
          }
        : skipToken,
  });
}
