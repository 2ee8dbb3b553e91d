import { z } from 'zod';
import { call } from '@/core/call';
import type { JsonRecord } from '@/core/coercion';
import { http, httpMultipart } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { signedInSession } from '@/core/session/revision';
import { appendFile, type FormFile } from '@/platform/formFile';

/** All that the editor knows of a store. The server checks it. */
export type MerchantForm = JsonRecord & { name: string };

export async function createMerchant(session: MobileSession, body: MerchantForm): Promise<string> {
  const { merchant } = await http({
    method: 'POST',
    path: '/api/tenant/merchants',
    ...call(session),
    body,
    answer: z.object({ merchant: z.object({ id: z.string() }) }),
  });
  return merchant.id;
}

export async function updateMerchant(session: MobileSession, merchantId: string, body: MerchantForm): Promise<void> {
  await http({
    method: 'PATCH',
    path: '/api/tenant/merchants/{merchantId}',
    values: { merchantId },
    ...call(session),
    body,
  });
}

/** What the editor begins with, as the server has it now. */
export async function getMerchantEditor(session: MobileSession, merchantId: string): Promise<JsonRecord> {
  const { editor } = await http({
    path: '/api/tenant/merchants/{merchantId}',
    values: { merchantId },
    ...call(session),
    answer: z.object({ editor: z.record(z.string(), z.unknown()) }),
  });
  return editor;
}

export type MerchantPicture = { type: string; merchantId: string; file: FormFile };

export async function uploadMerchantPicture(session: MobileSession, picture: MerchantPicture): Promise<unknown> {
  const formData = new FormData();
  formData.append('type', picture.type);
  formData.append('merchantId', picture.merchantId);
  await appendFile(formData, 'file', picture.file);
  return httpMultipart({
    path: '/api/tenant/uploads/store-image',
    ...call(session),
    currentSession: signedInSession,
    formData,
  });
}
