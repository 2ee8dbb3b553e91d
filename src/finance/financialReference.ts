const READABLE = /^(?:NL|ORD|ORDER|INV|PAY|DLV|STMT)(?:-[A-Z0-9]{2,})+$/;

/** A record's id as people can read it out to each other: the server's ids are long and say nothing. */
export function displayFinancialReference(id: string | null | undefined, prefix = 'NL'): string {
  const value = (id ?? '').trim();
  if (value === '') return '-';
  if (value.length <= 32 && READABLE.test(value)) return value;
  return `${prefix}-${hash(value).toString(16).toUpperCase().padStart(8, '0')}`;
}

/** FNV-1a in 32 bits: support sees the same reference for the same record. */
function hash(value: string): number {
  let result = 2_166_136_261;
  for (let index = 0; index < value.length; index += 1) {
    result = Math.imul(result ^ value.charCodeAt(index), 16_777_619);
  }
  return result >>> 0;
}
