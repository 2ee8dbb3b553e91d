// Creates every picture of the app from its vector source in assets/art: `node scripts/pictures.ts`.

import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';

type Picture = { source: string; target: string; width: number; background?: string; silhouette?: boolean };

const NAVY = '#001334';

const pictures: Picture[] = [
  { source: 'launch-poster', target: 'branding/devid/launch-poster', width: 1080 },
  { source: 'role-customer', target: 'branding/devid/roles/customer', width: 960 },
  { source: 'role-driver', target: 'branding/devid/roles/driver', width: 960 },
  { source: 'role-merchant', target: 'branding/devid/roles/merchant', width: 960 },
  { source: 'role-tenant', target: 'branding/devid/roles/tenant', width: 960 },
  { source: 'role-support', target: 'branding/devid/roles/support', width: 960 },
  { source: 'wordmark-ar', target: 'branding/devid/wordmark-ar', width: 1000 },
  { source: 'wordmark-en', target: 'branding/devid/wordmark-en', width: 1000 },
  { source: 'icon', target: 'icon', width: 1024, background: NAVY },
  { source: 'icon', target: 'splash-icon', width: 1024 },
  { source: 'icon-foreground', target: 'adaptive-icon-foreground', width: 1024 },
  { source: 'icon-foreground', target: 'adaptive-icon-monochrome', width: 1024, silhouette: true },
  { source: 'icon-small', target: 'notification-icon', width: 96, silhouette: true },
  { source: 'icon-small', target: 'favicon', width: 48, background: NAVY },
];

const assets = join(import.meta.dirname, '..', 'assets');
const readArt = (name: string) => readFileSync(join(assets, 'art', `${name}.svg`), 'utf8');

// The renderer does not follow references into parts.svg, as a browser does, so the shared shapes are copied into each
// picture.
const sharedShapes = readArt('parts').match(/<defs>.*<\/defs>/s)?.[0] ?? '';

function readPicture(source: string): string {
  return readArt(source)
    .replaceAll('href="parts.svg#', 'href="#')
    .replace(/<\/svg>\s*$/, `${sharedShapes}</svg>`);
}

// Makes every colour white: of this kind of icon, Android only uses the shape.
function inWhite(svg: string): string {
  return svg.replace(/"#[0-9A-F]{3,6}"/gi, '"#fff"');
}

for (const { source, target, width, background, silhouette } of pictures) {
  const svg = readPicture(source);
  const picture = new Resvg(silhouette ? inWhite(svg) : svg, {
    background,
    fitTo: { mode: 'width', value: width },
    font: { loadSystemFonts: false },
  });
  const file = join(assets, `${target}.png`);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, picture.render().asPng());
}
