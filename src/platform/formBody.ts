/*
 * Writes a multipart body by hand: each entry becomes a header and its content in a list of byte
 * chunks, which are joined at the end. The boundary between the parts is also named in the
 * Content-Type header, so both must come from the same call.
 */
import { joined } from './bytes';
import { randomUuid } from './randomId';

export type FormBody = { headers: Record<string, string>; body: FormData | Uint8Array<ArrayBuffer> };

type FormEntry = [field: string, value: string | { name: string; type: string; bytes: () => Promise<Uint8Array> }];

/**
 * Encodes a form as browsers do. React Native's `fetch` would percent-encode file names, so that an Arabic one arrives
 * as `%D9%81…`.
 */
export async function formBody(form: FormData): Promise<FormBody> {
  const boundary = `form-${randomUuid()}`;
  const encoder = new TextEncoder();
  const parts: Uint8Array[] = [];
  const write = (text: string) => parts.push(encoder.encode(text));
  for (const [field, value] of form.entries() as Iterable<FormEntry>) {
    // The header line stays open here, because a file still adds its name to it.
    write(`--${boundary}\r\nContent-Disposition: form-data; name="${escaped(field)}"`);
    if (typeof value === 'string') {
      write(`\r\n\r\n${value}`);
    } else {
      write(`; filename="${escaped(value.name)}"\r\nContent-Type: ${value.type}\r\n\r\n`);
      // Waiting here keeps the bytes of a file directly behind its own header.
      parts.push(await value.bytes());
    }
    write('\r\n');
  }
  write(`--${boundary}--\r\n`);
  return { headers: { 'Content-Type': `multipart/form-data; boundary=${boundary}` }, body: joined(parts) };
}

/**
 * A quote or line break would end the quoted name early, so `a"b` becomes `a%22b`. Arabic letters
 * stay as they are.
 */
const escaped = (name: string) => name.replace(/["\r\n]/g, encodeURIComponent);
