/*
 * Loads the content behind the address and appends it as a file with the given name and type.
 */
import type { FormFile } from './formFile';

export async function appendFile(form: FormData, field: string, { uri, name, type }: FormFile): Promise<void> {
  const content = await (await fetch(uri)).blob();
  form.append(field, new File([content], name, { type }));
}
