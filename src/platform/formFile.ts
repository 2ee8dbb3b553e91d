import { File } from 'expo-file-system';

export type FormFile = { uri: string; name: string; type: string };

/** Adds a file of the device to a form. */
export async function appendFile(form: FormData, field: string, { uri, name, type }: FormFile): Promise<void> {
  // `formBody` reads the bytes of each part. React Native's usual part has only the file's address.
  const part = { name, type, bytes: () => new File(uri).bytes() };
  form.append(field, part as unknown as Blob);
}
