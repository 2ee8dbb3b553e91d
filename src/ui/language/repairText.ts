/** Characters that Windows-1252 has in place of the Latin-1 control codes, with their bytes. */
const windows1252Bytes = new Map([
  ['\u20AC', 0x80],
  ['\u201A', 0x82],
  ['\u0192', 0x83],
  ['\u201E', 0x84],
  ['\u2026', 0x85],
  ['\u2020', 0x86],
  ['\u2021', 0x87],
  ['\u02C6', 0x88],
  ['\u2030', 0x89],
  ['\u0160', 0x8a],
  ['\u2039', 0x8b],
  ['\u0152', 0x8c],
  ['\u017D', 0x8e],
  ['\u2018', 0x91],
  ['\u2019', 0x92],
  ['\u201C', 0x93],
  ['\u201D', 0x94],
  ['\u2022', 0x95],
  ['\u2013', 0x96],
  ['\u2014', 0x97],
  ['\u02DC', 0x98],
  ['\u2122', 0x99],
  ['\u0161', 0x9a],
  ['\u203A', 0x9b],
  ['\u0153', 0x9c],
  ['\u017E', 0x9e],
  ['\u0178', 0x9f],
]);

/**
 * Characters that appear when UTF-8 bytes are read as Latin-1 or Windows-1252. Only texts that hold one are repaired.
 */
const damageSign = /[\u00C2\u00C3\u00C5\u00D8\u00D9\u2018-\u201D\u2020-\u2022\u2030-\u203A\u20AC\u2122]/;

const MOST_PASSES = 6;

/** Repairs a text whose UTF-8 bytes were read as Windows-1252 ("Ø§" instead of "ا"), once or several times. */
export function repairText(text: string): string {
  let current = text;
  for (let pass = 0; pass < MOST_PASSES && damageSign.test(current); pass += 1) {
    const repaired = decodeLatin1MojibakeOnce(current);
    if (!repaired || repaired === current) break;
    current = repaired;
  }
  return current;
}

/** Returns a copy of a record or table in which every text is repaired. Keys stay as they are. */
export function repairRecordStrings<Value>(value: Value): Value;
export function repairRecordStrings(value: unknown): unknown {
  if (typeof value === 'string') return repairText(value);
  if (Array.isArray(value)) return value.map((item) => repairRecordStrings(item));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, repairRecordStrings(item)]));
}

/** Undoes one wrong reading, or returns the text unchanged if its bytes are not valid UTF-8. */
function decodeLatin1MojibakeOnce(text: string): string {
  const bytes: number[] = [];
  for (const character of text) {
    const byte = toWindows1252Byte(character);
    if (byte === undefined) return text;
    bytes.push(byte);
  }
  try {
    return decodeURIComponent(bytes.map((byte) => `%${byte.toString(16).padStart(2, '0')}`).join(''));
  } catch {
    return text;
  }
}

function toWindows1252Byte(character: string): number | undefined {
  const codePoint = character.codePointAt(0) ?? 0;
  return codePoint <= 0xff ? codePoint : windows1252Bytes.get(character);
}
