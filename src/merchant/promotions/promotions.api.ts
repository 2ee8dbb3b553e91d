/*
 * Reads, creates, edits, switches and deletes the store's promotions with HTTP requests made for
 * the given session. Reading and creating use the collection path, and the other commands use the
 * path of one promotion, filled with the `id` of `seen`. A write needs the version from a snapshot
 * that the caller already holds.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  type MerchantPromotion,
  type MerchantPromotionSnapshot,
  merchantPromotionDeleteResultSchema,
  merchantPromotionSnapshotSchema,
  merchantPromotionWriteResultSchema,
} from './promotion';
import type { MerchantPromotionInput } from './promotionForm';

const ALL = '/api/merchant/promotions';
const ONE = '/api/merchant/promotions/{promotionId}';

/**
 * Every command names the version of all promotions, and a change also the `updatedAt` of the promotion as the user saw
 * it, so that the server refuses it if a colleague was faster.
 */
type Version = Pick<MerchantPromotionSnapshot, 'promotionVersion'>;
type Seen = Pick<MerchantPromotion, 'id' | 'updatedAt'>;

/**
 * Gives both values the `expected…` names used in the request body. A creation has no promotion to
 * compare yet, so it sends the first one by itself.
 */
function versions({ promotionVersion }: Version, { updatedAt }: Seen) {
  return { expectedPromotionVersion: promotionVersion, expectedUpdatedAt: updatedAt };
}

export function fetchPromotions(session: MobileSession) {
  return http({ path: ALL, ...call(session), answer: merchantPromotionSnapshotSchema });
}

export function createPromotion(session: MobileSession, { promotionVersion }: Version, input: MerchantPromotionInput) {
  const body = { expectedPromotionVersion: promotionVersion, ...input };
  return http({ method: 'POST', path: ALL, ...call(session), body, answer: merchantPromotionWriteResultSchema });
}

/**
 * Replacing and switching share a path and a method, so `operation` tells them apart. The refined
 * schema turns down an answer about another promotion, which would otherwise end up in the list as
 * the edited one.
 */
export function replacePromotion(session: MobileSession, version: Version, seen: Seen, input: MerchantPromotionInput) {
  return http({
    method: 'PATCH',
    path: ONE,
    values: { promotionId: seen.id },
    ...call(session),
    body: { operation: 'REPLACE', ...versions(version, seen), ...input },
    answer: merchantPromotionWriteResultSchema.refine(({ promotion }) => promotion.id === seen.id),
  });
}

/**
 * The answer must also show the requested state: if `false` was sent and the promotion comes back
 * with `true`, the answer does not pass the schema.
 */
export function switchPromotion(session: MobileSession, version: Version, seen: Seen, isActive: boolean) {
  return http({
    method: 'PATCH',
    path: ONE,
    values: { promotionId: seen.id },
    ...call(session),
    body: { operation: 'STATUS', ...versions(version, seen), isActive },
    answer: merchantPromotionWriteResultSchema.refine(
      ({ promotion }) => promotion.id === seen.id && promotion.isActive === isActive,
    ),
  });
}

/**
 * The answer has a `deletedId` in place of a promotion, so that is compared with the one asked
 * for.
 */
export function deletePromotion(session: MobileSession, version: Version, seen: Seen) {
  return http({
    method: 'DELETE',
    path: ONE,
    values: { promotionId: seen.id },
    ...call(session),
    body: versions(version, seen),
    answer: merchantPromotionDeleteResultSchema.refine(({ deletedId }) => deletedId === seen.id),
  });
}
