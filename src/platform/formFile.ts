import { File } from 'expo-file-system';

export type FormFile = { uri: string; name: string; type: string };

/** Puts a file of the device into a form that is about to be sent. */
export async function appendFile(form: FormData, field: string, { uri, name, type }: FormFile): Promise<void> {
  // `formBody` asks a part for its bytes. The usual part of React Native only names the uri.
  const part = { name, type, bytes: () => new File(uri).bytes() };
  form.append(field, part as unknown as Blob);
}
