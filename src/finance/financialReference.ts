const READABLE = /^(?:NL|ORD|ORDER|INV|PAY|DLV|STMT)(?:-[A-Z0-9]{2,})+$/;

/** A short reference for a record, which people can read out on the phone. Readable ids are returned unchanged. */
export function displayFinancialReference(id: string | null | undefined, prefix = 'NL'): string {
  const value = (id ?? '').trim();
  if (value === '') return '-';
  if (value.length <= 32 && READABLE.test(value)) return value;
  return `${prefix}-${hash(value).toString(16).toUpperCase().padStart(8, '0')}`;
}

/**
 * The numbers under which pages show an order, for a search: somebody may read out any of them. Pages make them from the
 * order's id or from the server's own number, and show the whole, its end or its reference.
 */
export function orderNumbers(id: string, orderNumber?: string): string[] {
  return [...new Set([id, orderNumber || id])].flatMap((number) => [
    number,
    ...['ORD', 'DLV', 'NL'].map((prefix) => displayFinancialReference(number, prefix)),
  ]);
}

/** FNV-1a hash in 32 bits. Every device gets the same reference for the same record, so that support can find it. */
function hash(value: string): number {
  let result = 2_166_136_261;
  for (let index = 0; index < value.length; index += 1) {
    result = Math.imul(result ^ value.charCodeAt(index), 16_777_619);
  }
  return result >>> 0;
}
