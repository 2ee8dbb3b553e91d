/*
 * Defines how an unfinished promotion form is kept as a draft and tells whether such a draft is
 * already stored on the server. A draft holds only some of the form's fields, so it is laid over a
 * full form before it is read as a request.
 */
import { z } from 'zod';
import { createDraftStorage, type EditedRecord } from '../editorDrafts';
import { type MerchantPromotion, type MerchantPromotionSnapshot, promotionScopes, promotionTypes } from './promotion';
import { isPromotionStored, type MerchantPromotionForm, readPromotionForm, toForm } from './promotionForm';

export type EditedPromotion = EditedRecord<MerchantPromotion, Partial<MerchantPromotionForm>>;

/**
 * Typed values stay unchecked texts, since a draft may hold half-typed or faulty input.
 */
const text = z.string();
const ids = z.array(z.string());

/**
 * `satisfies` makes a new form field a compile error until it is listed here.
 */
export const promotionDraft = createDraftStorage<Partial<MerchantPromotionForm>>(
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
    } satisfies Record<keyof MerchantPromotionForm, z.ZodType>)
    .partial(),
);

/** Whether a draft has already been saved as this promotion. */
export const isPromotionSaved =
  (catalog: MerchantPromotionSnapshot['catalog'] | undefined) =>
  (changes: Partial<MerchantPromotionForm>, promotion: MerchantPromotion, isNew: boolean): boolean => {
    // The changes come last so that they win over the stored values. A new promotion starts from
    // the defaults, as its draft was never based on a stored one.
    const form = { ...toForm(isNew ? undefined : promotion, catalog), ...changes };
    const read = readPromotionForm(form, { currency: promotion.currencyCode, isNew });
    // A form with faults cannot have been sent, so it never counts as saved.
    return 'input' in read && isPromotionStored(read.input, promotion, isNew ? undefined : promotion);
  };
