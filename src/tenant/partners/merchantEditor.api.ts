/*
 * Sends the operator's changes to stores: a new store, changed terms or a picture. Each function
 * makes one request for the given session and leaves repeats and checks to its caller.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import type { JsonRecord } from '@/core/coercion';
import { http, httpMultipart } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { appendFile } from '@/platform/formFile';

/** The fields of the store form. The server validates them. */
export type MerchantBody = JsonRecord & { name: string };

/** Creates a store. The server creates only one store for each idempotency key. */
export async function createMerchant(session: MobileSession, body: MerchantBody, key: string): Promise<string> {
  // A repeat has to carry the same key, or the server takes it for another store.
  const { merchant } = await http({
    method: 'POST',
    path: '/api/tenant/merchants',
    ...call(session, { 'idempotency-key': key }),
    body,
    answer: z.object({ merchant: z.object({ id: z.string() }) }),
  });
  return merchant.id;
}

/**
 * Returns nothing of the saved store, so useUpdateTenantMerchant reads it again afterwards.
 */
export async function updateMerchant(session: MobileSession, merchantId: string, body: MerchantBody): Promise<void> {
  await http({
    method: 'PATCH',
    path: '/api/tenant/merchants/{merchantId}',
    values: { merchantId },
    ...call(session),
    body,
  });
}

export type MerchantPicture = {
  /** Use of the picture, such as "logo". */
  type: string;
  merchantId: string;
  uri: string;
  /**
   * If left out, the name is built from the type and the current time in milliseconds, such as
   * "logo-1700000000000.jpg".
   */
  fileName?: string;
  fileType?: string;
};

export async function uploadMerchantPicture(
  session: MobileSession,
  { type, merchantId, uri, fileName = `${type}-${Date.now()}.jpg`, fileType = 'image/jpeg' }: MerchantPicture,
): Promise<unknown> {
  const formData = new FormData();
  formData.append('type', type);
  formData.append('merchantId', merchantId);
  // Awaited, so that the file is in the form before it is sent.
  await appendFile(formData, 'file', { uri, name: fileName, type: fileType });
  return httpMultipart({
    path: '/api/tenant/uploads/store-image',
    ...call(session),
    formData,
    answer: z.unknown(),
  });
}
