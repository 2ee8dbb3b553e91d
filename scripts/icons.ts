// Creates a font with only those MaterialCommunityIcons that the app uses, because the whole font has seven thousand.
// `npm run icons` creates it again, `npm run icons store clock-outline` adds two icons.

import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { projectRoot } from './expo.ts';

const glyphsFile = join(projectRoot, 'src/ui/icons/materialCommunityGlyphs.json');
const fontFile = join(projectRoot, 'assets/fonts/MaterialCommunityIcons.ttf');

type Glyphs = Record<string, number>;

const icons = '@expo/vector-icons/build/vendor/react-native-vector-icons';
const findIn = (path: string) => createRequire(import.meta.url).resolve(`${icons}/${path}`);
const readGlyphs = (file: string): Glyphs => JSON.parse(readFileSync(file, 'utf8'));

const all = readGlyphs(findIn('glyphmaps/MaterialCommunityIcons.json'));
const names = new Set([...Object.keys(readGlyphs(glyphsFile)), ...process.argv.slice(2)]);
const used: Glyphs = {};
for (const name of [...names].sort()) {
  const glyph = all[name];
  if (glyph === undefined) throw new Error(`There is no icon "${name}".`);
  used[name] = glyph;
}

const font = readFileSync(findIn('Fonts/MaterialCommunityIcons.ttf'));
const text = String.fromCodePoint(...Object.values(used));
writeFileSync(fontFile, await subsetFont(font, text, { targetFormat: 'truetype' }));
writeFileSync(glyphsFile, `${JSON.stringify(used, null, 2)}\n`);
