import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  deletedPromotion,
  type MerchantPromotion,
  type Promotions,
  promotionsAnswer,
  writtenPromotion,
} from './promotion';
import type { PromotionInput } from './promotionForm';

const ALL = '/api/merchant/promotions';
const ONE = '/api/merchant/promotions/{promotionId}';

/** Each change is made to the promotions as they were read, and to the one of them that the person saw. */
type Version = Pick<Promotions, 'promotionVersion'>;
type Seen = Pick<MerchantPromotion, 'id' | 'updatedAt'>;

function versions({ promotionVersion }: Version, { updatedAt }: Seen) {
  return { expectedPromotionVersion: promotionVersion, expectedUpdatedAt: updatedAt };
}

export function fetchPromotions(session: MobileSession) {
  return http({ path: ALL, ...call(session), answer: promotionsAnswer });
}

export function createPromotion(session: MobileSession, { promotionVersion }: Version, input: PromotionInput) {
  const body = { expectedPromotionVersion: promotionVersion, ...input };
  return http({ method: 'POST', path: ALL, ...call(session), body, answer: writtenPromotion });
}

export function replacePromotion(session: MobileSession, version: Version, seen: Seen, input: PromotionInput) {
  return http({
    method: 'PATCH',
    path: ONE,
    values: { promotionId: seen.id },
    ...call(session),
    body: { operation: 'REPLACE', ...versions(version, seen), ...input },
    answer: writtenPromotion.refine(({ promotion }) => promotion.id === seen.id),
  });
}

export function switchPromotion(session: MobileSession, version: Version, seen: Seen, isActive: boolean) {
  return http({
    method: 'PATCH',
    path: ONE,
    values: { promotionId: seen.id },
    ...call(session),
    body: { operation: 'STATUS', ...versions(version, seen), isActive },
    answer: writtenPromotion.refine(({ promotion }) => promotion.id === seen.id && promotion.isActive === isActive),
  });
}

export function deletePromotion(session: MobileSession, version: Version, seen: Seen) {
  return http({
    method: 'DELETE',
    path: ONE,
    values: { promotionId: seen.id },
    ...call(session),
    body: versions(version, seen),
    answer: deletedPromotion.refine(({ deletedId }) => deletedId === seen.id),
  });
}
