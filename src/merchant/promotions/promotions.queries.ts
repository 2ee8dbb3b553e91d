/*
 * Ties the promotion requests to the query cache: one hook reads the snapshot, the other plans
 * commands against it. Both name the key in `PROMOTIONS`, so a command starts from the snapshot
 * that is on view. For each command the plan supplies a `send`, which turns the server's answer
 * into the next snapshot, and an `isDone`, which looks for the intended result in a snapshot.
 */
import { keepPlaces } from '@/core/keepPlaces';
import { eachOnce } from '@/core/listOf';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { MerchantPromotion, MerchantPromotionSnapshot } from './promotion';
import { contentsOf, isPromotionStored, type MerchantPromotionInput } from './promotionForm';
import { createPromotion, deletePromotion, fetchPromotions, replacePromotion, switchPromotion } from './promotions.api';

const PROMOTIONS = ['merchant', 'promotions'];

/** The store's promotions, with the products and categories to which they can apply. */
export function useMerchantPromotions() {
  return useSessionQuery({
    role: 'merchant',
    key: PROMOTIONS,
    read: fetchPromotions,
    structuralSharing: keepPlaces('promotions'),
  });
}

export type PromotionCommand =
  /** `form` identifies the form, so that it creates only one promotion. */
  | { kind: 'create'; form: string; input: MerchantPromotionInput }
  | { kind: 'replace'; seen: MerchantPromotion; input: MerchantPromotionInput }
  | { kind: 'switch'; seen: MerchantPromotion; isActive: boolean }
  | { kind: 'delete'; seen: MerchantPromotion };

/**
 * Lets a command be planned before there is a snapshot. Its version is `null`, not an invented
 * one.
 */
const nothingRead: MerchantPromotionSnapshot = {
  generatedAt: '',
  promotionVersion: null,
  currencyCode: '',
  promotions: [],
  catalog: { products: [], categories: [] },
};

/** Commands run one at a time, since each names the version that the previous one has made. */
export function usePromotionCommand() {
  return useCommand<PromotionCommand, MerchantPromotionSnapshot>({
    role: 'merchant',
    shownBy: PROMOTIONS,
    // The same lock whichever promotion is meant, because the version covers them all. Two
    // switches of different promotions at once would both name version 7, say, and the slower one
    // would be refused.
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
          // Uses the `before` that is handed in, not the `shown` of the plan, so the version sent
          // is that of the snapshot given for this very attempt.
          send: async (before) => withWritten(before, await createPromotion(session, before, input)),
          // A new promotion has no known id to look for. If `before` has a and b, and `now` has a,
          // b and c, only c can count, and only if it matches the input. An older promotion with
          // the same contents does not.
          isDone: (now, before) => now.promotions.some((one) => !find(before, one) && isPromotionStored(input, one)),
          // A creation rests on no existing promotion, so no colleague's change can stand in its
          // way.
          stillHolds: () => true,
        };
      }
      const { seen } = command;
      /** The promotion, unless a colleague has changed it. */
      const asSeen = ({ promotions }: MerchantPromotionSnapshot) =>
        promotions.find((one) => one.id === seen.id && contentsOf(one) === contentsOf(seen));
      const change = {
        ...common,
        record: `promotion ${seen.id}`,
        // The version also changes with other promotions. The command is sent again if this promotion is unchanged.
        stillHolds: (now: MerchantPromotionSnapshot) => asSeen(now) !== undefined,
      };
      switch (command.kind) {
        case 'replace': {
          const { input } = command;
          return {
            ...change,
            intent: input,
            // Prefers the promotion in `before`, since its `updatedAt` can be newer while the
            // contents are the same. If it has changed or is gone, `seen` goes out with the
            // `updatedAt` that the user saw, which leaves the refusal to the server.
            send: async (before) =>
              withWritten(before, await replacePromotion(session, before, asSeen(before) ?? seen, input)),
            isDone: (now) => now.promotions.some((one) => one.id === seen.id && isPromotionStored(input, one, seen)),
          };
        }
        case 'switch': {
          const { isActive } = command;
          return {
            ...change,
            intent: { isActive },
            send: async (before) =>
              withWritten(before, await switchPromotion(session, before, asSeen(before) ?? seen, isActive)),
            // A promotion that is gone gives `undefined`, which equals neither `true` nor `false`,
            // so the switch does not count as done.
            isDone: (now) => find(now, seen)?.isActive === isActive,
          };
        }
        case 'delete':
          return {
            ...change,
            intent: 'delete',
            // No promotion comes back to merge, so the entry is filtered out here. The new version
            // has to be taken over too, or the next command would name the old one.
            send: async (before) => {
              const { promotionVersion, deletedId } = await deletePromotion(session, before, asSeen(before) ?? seen);
              const promotions = before.promotions.filter(({ id }) => id !== deletedId);
              return { ...before, promotionVersion, promotions };
            },
            // Absence is enough, so a deletion by a colleague counts as well.
            isDone: (now) => !find(now, seen),
          };
      }
    },
  });
}

/**
 * Compares ids alone, unlike `asSeen`, which also wants the contents unchanged.
 */
const find = ({ promotions }: MerchantPromotionSnapshot, { id }: { id: string }) =>
  promotions.find((one) => one.id === id);

type MerchantPromotionWriteResult = Pick<MerchantPromotionSnapshot, 'promotionVersion'> & {
  promotion: MerchantPromotion;
};

/** The cached promotions after a successful write. */
function withWritten(
  before: MerchantPromotionSnapshot,
  { promotionVersion, promotion }: MerchantPromotionWriteResult,
): MerchantPromotionSnapshot {
  // Version and list change together, so that the next command names the version belonging to this
  // list. The catalog stays as it was read.
  return { ...before, promotionVersion, promotions: eachOnce([...before.promotions, promotion]) };
}
