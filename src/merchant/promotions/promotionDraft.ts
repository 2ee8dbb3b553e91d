import { z } from 'zod';
import { createDraftStorage, type EditedRecord } from '../editorDrafts';
import { type MerchantPromotion, type Promotions, promotionScopes, promotionTypes } from './promotion';
import { isStored, type PromotionForm, promotionFormOf, readPromotionForm } from './promotionForm';

export type EditedPromotion = EditedRecord<MerchantPromotion, Partial<PromotionForm>>;

const text = z.string();
const ids = z.array(z.string());

export const promotionDraft = createDraftStorage<Partial<PromotionForm>>(
  '@nolto_sy_promotion_form',
  z
    .object({
      name: text,
      description: text,
      imageUrl: text,
      couponCode: text,
      type: z.enum(promotionTypes),
      appliesTo: z.enum(promotionScopes),
      productIds: ids,
      categoryIds: ids,
      percentOff: text,
      amountOff: text,
      secondItemPercentOff: text,
      bundlePrice: text,
      minSubtotal: text,
      buyQty: text,
      getQty: text,
      bundleQty: text,
      startAt: text,
      endAt: text,
      allowsStacking: z.boolean(),
      isActive: z.boolean(),
    } satisfies Record<keyof PromotionForm, z.ZodType>)
    .partial(),
);

/** No two new promotions share a picture: each upload has an address of its own. */
export const isPromotionSaved =
  (catalog: Promotions['catalog'] | undefined) =>
  (changes: Partial<PromotionForm>, promotion: MerchantPromotion, isNew: boolean): boolean => {
    const form = { ...promotionFormOf(isNew ? undefined : promotion, catalog), ...changes };
    const read = readPromotionForm(form, { currency: promotion.currencyCode, isNew });
    return 'input' in read && isStored(read.input, promotion);
  };
