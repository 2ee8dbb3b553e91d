/**
 * Writes the page's drawing commands first, wraps them in five numbered objects, and notes where
 * each one begins, so that the closing table can point to it.
 */
const LINE = 16;

/** A PDF of one page, which is as long as its lines need. It can only show Latin letters. */
export function onePagePdf(title: string, lines: string[] = []): string {
  // 40 lines still fit the minimum, as 200 + 40 * 16 is 840; 41 lines make the page 856 high.
  const height = Math.max(842, 200 + lines.length * LINE);
  const listed = lines.map((line) => `0 -${LINE} Td (${line.replace(/[()\\]/g, '\\$&')}) Tj`).join(' ');
  const text = `BT /F1 24 Tf 72 ${height - 122} Td (${title}) Tj /F1 10 Tf ${listed} ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 ${height}] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>`,
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let pdf = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    // Taken before the object is added, as the table needs the place of its first character.
    const place = pdf.length;
    pdf += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  return `${pdf}${table}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${pdf.length}\n%%EOF\n`;
}
