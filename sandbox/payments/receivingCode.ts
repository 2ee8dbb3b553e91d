/*
 * Turns a text into a QR code drawn as SVG, with one unit square for each dark cell inside a white
 * margin.
 */
import { toQR } from 'toqr';

const QUIET = 4;

/** Draws the QR code of an account as SVG. */
export function drawReceivingCode(account: string): string {
  const cells = toQR(account);
  // The cells come as one flat list: 441 make 21 a side, 29 with margins.
  const size = Math.sqrt(cells.length);
  const width = size + 2 * QUIET;
  const squares = [...cells].map((dark, index) =>
    dark ? `<rect x="${QUIET + (index % size)}" y="${QUIET + Math.floor(index / size)}" width="1" height="1"/>` : '',
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${width}" width="${width * 16}" height="${width * 16}"><rect width="${width}" height="${width}" fill="#FFFFFF"/><g shape-rendering="crispEdges">${squares.join('')}</g></svg>`;
}
