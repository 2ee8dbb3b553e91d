import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { MerchantPromotion, Promotions } from './promotion';
import { isStored, type PromotionInput } from './promotionForm';
import { createPromotion, deletePromotion, fetchPromotions, replacePromotion, switchPromotion } from './promotions.api';

const PROMOTIONS = ['merchant', 'promotions'];

/** With the products and categories that they can be for. */
export function useMerchantPromotions() {
  return useSessionQuery({ role: 'merchant', key: PROMOTIONS, read: fetchPromotions, refetchOnWindowFocus: 'always' });
}

export type PromotionCommand =
  /** `form` names the form that was filled in for it. */
  | { kind: 'create'; form: string; input: PromotionInput }
  | { kind: 'replace'; seen: MerchantPromotion; input: PromotionInput }
  | { kind: 'switch'; seen: MerchantPromotion; isActive: boolean }
  | { kind: 'delete'; seen: MerchantPromotion };

const nothingRead: Promotions = {
  generatedAt: '',
  promotionVersion: null,
  currencyCode: '',
  promotions: [],
  catalog: { products: [], categories: [] },
};

/** One change at a time: each names the version that the one before has made. */
export function usePromotionCommand() {
  return useCommand<PromotionCommand, Promotions>({
    role: 'merchant',
    shownBy: PROMOTIONS,
    lock: () => 'promotions',
    plan: (session, command, shown = nothingRead) => {
      const common = { before: shown, read: () => fetchPromotions(session) };
      if (command.kind === 'create') {
        const { form, input } = command;
        return {
          ...common,
          record: 'new promotion',
          form,
          intent: input,
          send: async (before) => withWritten(before, await createPromotion(session, before, input)),
          isDone: (now, before) => now.promotions.some((one) => !find(before, one) && isStored(input, one)),
          stillHolds: () => true,
        };
      }
      const { seen } = command;
      const change = {
        ...common,
        record: `promotion ${seen.id}`,
        // A colleague has changed another one.
        stillHolds: (now: Promotions) => find(now, seen)?.updatedAt === seen.updatedAt,
      };
      switch (command.kind) {
        case 'replace': {
          const { input } = command;
          return {
            ...change,
            intent: input,
            send: async (before) => withWritten(before, await replacePromotion(session, before, seen, input)),
            isDone: (now) => now.promotions.some((one) => one.id === seen.id && isStored(input, one)),
          };
        }
        case 'switch': {
          const { isActive } = command;
          return {
            ...change,
            intent: { isActive },
            send: async (before) => withWritten(before, await switchPromotion(session, before, seen, isActive)),
            isDone: (now) => find(now, seen)?.isActive === isActive,
          };
        }
        case 'delete':
          return {
            ...change,
            intent: 'delete',
            send: async (before) => {
              const { promotionVersion, deletedId } = await deletePromotion(session, before, seen);
              const promotions = before.promotions.filter(({ id }) => id !== deletedId);
              return { ...before, promotionVersion, promotions };
            },
            isDone: (now) => !find(now, seen),
          };
      }
    },
  });
}

const find = ({ promotions }: Promotions, { id }: { id: string }) => promotions.find((one) => one.id === id);

type Written = Pick<Promotions, 'promotionVersion'> & { promotion: MerchantPromotion };

/** A new one comes first, and a changed one keeps its place. */
function withWritten(before: Promotions, { promotionVersion, promotion }: Written): Promotions {
  const promotions = find(before, promotion)
    ? before.promotions.map((one) => (one.id === promotion.id ? promotion : one))
    : [promotion, ...before.promotions];
  return { ...before, promotionVersion, promotions };
}
