/*
 * Hands the form on unchanged and without headers, as a browser encodes it and names the boundary
 * itself when sending.
 */
import type { FormBody } from './formBody';

export async function formBody(form: FormData): Promise<FormBody> {
  return { headers: {}, body: form };
}
