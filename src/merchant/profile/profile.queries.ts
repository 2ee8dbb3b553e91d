import { type ImageFile, type StorePicture, uploadStoreImage } from '@/business/catalogue/productImage';
import { beforeSending, isAnswerMissing } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  type AccountChanges,
  getMerchantAccount,
  getStoreProfile,
  type MerchantAccount,
  saveMerchantAccount,
  saveStoreProfile,
} from './profile.api';
import { haveSameValues, type StoreChanges, type StoreProfile } from './storeProfile';

/** How often the profile is read again. Colleagues open and close the store on their own devices. */
const STORE_POLLING_MS = 30_000;

export function useStoreProfile() {
  return useSessionQuery({
    role: 'merchant',
    key: qk.merchant.store(),
    read: getStoreProfile,
    refetchInterval: STORE_POLLING_MS,
  });
}

type StoreChange = { stored: StoreProfile; changes: StoreChanges };

/** Saves the user's changes. After a conflict they are sent again, unless a colleague has changed the same values. */
export function useSaveStore() {
  return useCommand<StoreChange, StoreProfile>({
    role: 'merchant',
    lock: () => 'store profile',
    shownBy: qk.merchant.store(),
    plan: (session, { stored, changes }) => ({
      record: `store ${session.storeId}`,
      intent: changes,
      before: stored,
      send: async (before) => {
        const saved = await saveStoreProfile(session, before, changes);
        const { isOpen = saved.isOpen } = changes;
        if (saved.isOpen !== isOpen) throw new Error('The server has left the store as it was.');
        return saved;
      },
      read: () => getStoreProfile(session),
      isDone: (now) => haveSameValues(now, changes, changes),
      stillHolds: (now, before) => haveSameValues(now, before, changes),
    }),
  });
}

export function useUploadStorePicture() {
  return useCommand({
    role: 'merchant',
    plan: (session, { place, picture }: { place: StorePicture; picture: ImageFile }) =>
      uploadStoreImage(session, place, picture),
  });
}

/**
 * Saves the account. The server never returns a password, so when an answer is lost, a newer `updatedAt` of the account
 * counts as success.
 */
export function useSaveAccount() {
  return useCommand<AccountChanges, MerchantAccount | undefined>({
    role: 'merchant',
    plan: (session, changes) => {
      let unanswered: MerchantAccount | undefined;
      return {
        record: `account ${session.id}`,
        intent: changes,
        before: undefined,
        send: async () => {
          const account = await beforeSending(getMerchantAccount(session));
          await saveMerchantAccount(session, account, changes).catch((error: unknown) => {
            if (isAnswerMissing(error)) unanswered = account;
            throw error;
          });
          return undefined;
        },
        read: () => getMerchantAccount(session),
        isDone: (now) => unanswered !== undefined && now !== undefined && now.updatedAt !== unanswered.updatedAt,
        stillHolds: () => true,
      };
    },
  });
}
