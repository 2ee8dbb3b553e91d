import { toQR } from 'toqr';

const QUIET = 4;

/** The code that a phone reads to know whom to pay. */
export function drawReceivingCode(account: string): string {
  const cells = toQR(account);
  const size = Math.sqrt(cells.length);
  const squares = [...cells].map((dark, index) =>
    dark ? `M${QUIET + (index % size)} ${QUIET + Math.floor(index / size)}h1v1h-1z` : '',
  );
  const width = size + 2 * QUIET;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${width}" width="440" height="440"><rect width="${width}" height="${width}" fill="#FFFFFF"/><path d="${squares.join('')}"/></svg>`;
}
