/*
 * Turns rows of cells into a file for spreadsheets, either as CSV text or as an XLSX workbook. A
 * workbook is a ZIP archive of five XML parts that refer to one another by path, so a part can't
 * be renamed on its own. `zip` builds the archive in memory.
 */
import { crc32 } from 'node:zlib';

type Cell = string | number;

/** Text of a CSV file. It begins with a byte order mark, without which spreadsheets show Arabic text wrongly. */
export function csvOf(rows: Cell[][]): string {
  // Quotes only text that would break the row: `5" pipe, red` becomes `"5"" pipe, red"`.
  const cell = (value: Cell) =>
    typeof value === 'string' && /[",\r\n]/.test(value) ? `"${value.replaceAll('"', '""')}"` : value;
  return `\ufeff${rows.map((row) => row.map(cell).join(',')).join('\r\n')}`;
}

const xml = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const office = 'http://schemas.openxmlformats.org';
const kinds = 'application/vnd.openxmlformats-officedocument.spreadsheetml';

/** An XLSX workbook with one sheet. Numbers stay numbers, so that they can be added up. */
export function workbookOf(rows: Cell[][]): Uint8Array<ArrayBuffer> {
  // The ampersand has to go first; otherwise `<` would end up as `&amp;lt;`.
  const escaped = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  // Inline text spares the workbook a separate part with shared strings.
  const cell = (value: Cell) =>
    typeof value === 'number' ? `<c><v>${value}</v></c>` : `<c t="inlineStr"><is><t>${escaped(value)}</t></is></c>`;
  const sheet = rows.map((row) => `<row>${row.map(cell).join('')}</row>`).join('');
  // `rId1` can be fixed because each of these parts holds one relation. The sheet in
  // `xl/workbook.xml` refers to it. Targets are relative to the folder above `_rels`.
  const relation = (type: string, target: string) =>
    `${xml}<Relationships xmlns="${office}/package/2006/relationships"><Relationship Id="rId1" Type="${office}/officeDocument/2006/relationships/${type}" Target="${target}"/></Relationships>`;
  return zip({
    '[Content_Types].xml': `${xml}<Types xmlns="${office}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${kinds}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${kinds}.worksheet+xml"/></Types>`,
    '_rels/.rels': relation('officeDocument', 'xl/workbook.xml'),
    'xl/workbook.xml': `${xml}<workbook xmlns="${office}/spreadsheetml/2006/main" xmlns:r="${office}/officeDocument/2006/relationships"><sheets><sheet name="Account" sheetId="1" r:id="rId1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': relation('worksheet', 'worksheets/sheet1.xml'),
    'xl/worksheets/sheet1.xml': `${xml}<worksheet xmlns="${office}/spreadsheetml/2006/main"><sheetData>${sheet}</sheetData></worksheet>`,
  });
}

/** Packs files into a ZIP archive, without compression. */
function zip(files: Record<string, string>): Uint8Array<ArrayBuffer> {
  const parts: Buffer[] = [];
  const directory: Buffer[] = [];
  let place = 0;
  for (const [name, text] of Object.entries(files)) {
    const content = Buffer.from(text);
    // These 26 bytes are the same in a file's own header and in its directory entry. Bytes left at
    // zero include the method, which means stored, so both sizes are the content's length.
    const about = Buffer.alloc(26);
    about.writeUInt16LE(20, 0);
    // The date in DOS form: 33 is 1 * 32 + 1, the first of January 1980.
    about.writeUInt16LE(33, 8);
    about.writeUInt32LE(crc32(content), 10);
    about.writeUInt32LE(content.length, 14);
    about.writeUInt32LE(content.length, 18);
    // Counts characters, which equals bytes as the names are plain ASCII.
    about.writeUInt16LE(name.length, 22);
    const rest = Buffer.alloc(14);
    // Where this file's header starts, so it must be written before `place` moves on.
    rest.writeUInt32LE(place, 10);
    directory.push(Buffer.from('PK\x01\x02\x14\x00'), about, rest, Buffer.from(name));
    const file = Buffer.concat([Buffer.from('PK\x03\x04'), about, Buffer.from(name), content]);
    parts.push(file);
    place += file.length;
  }
  const listed = Buffer.concat(directory);
  const end = Buffer.alloc(22);
  end.write('PK\x05\x06');
  end.writeUInt16LE(parts.length, 8);
  end.writeUInt16LE(parts.length, 10);
  end.writeUInt32LE(listed.length, 12);
  // `place` is now the length of all files together, which is where the directory begins.
  end.writeUInt32LE(place, 16);
  return new Uint8Array(Buffer.concat([...parts, listed, end]));
}
