/*
 * Draws the tiles of a map of Damascus as SVG. A request names zoom, column and row in the usual
 * Web Mercator grid; the handler turns them into a window in units around CENTRE, and drawGround
 * fills it with fixed shapes, generated streets and names. The quarters serve twice, as centres of
 * the street grids and as labels. The streets are laid on the first request and shared by all
 * later ones.
 */
import { Hono } from 'hono';
import { createRandom } from '../server/random.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { type Words, words } from '../server/words.ts';
import { DAMASCUS, type Point, quarters } from './places.ts';

/**
 * CENTRE and the results of onGlobe count from the north-west corner of the world, the spots of
 * places and streets from CENTRE. In both, y grows to the south.
 */
type Spot = readonly [x: number, y: number];
type Place = { name: Words; spot: Spot };
type Street = [from: Spot, to: Spot];

/** Width of the world in the drawing. One unit is a pixel at zoom 14, which is 8 metres in Damascus. */
const WORLD = 256 * 2 ** 14;
const CENTRE = onGlobe({ lat: 33.513, lng: 36.292 });

const slopes =
  'M-5600 2000L-1500 -260C-900 -330 -500 -210 -330 -290S-60 -330 60 -400S500 -560 760 -1100L6000 -9000L2000 -10000L-7000 -1000Z';
const heights =
  'M-5400 1200L-1300 -480C-900 -520 -600 -330 -400 -400S-100 -480 40 -560S400 -800 500 -1100L5000 -9000L2500 -9400L-6200 -900Z';
const parks = 'M-262 -72L-196 -82L-186 -20L-250 -6ZM-120 -128L-92 -134L-86 -112L-114 -106ZM-20 -10L22 -14L24 4L-18 10Z';
const river = 'M-1500 -420C-900 -300 -700 -90 -500 -120S-300 -30 -181 10S-60 20 60 -8S240 -30 300 -20S700 -120 2500 60';
/**
 * Where roads meet, their strings repeat the same point, such as -181 -7 in three of them, so a
 * moved junction has to move in each. Every string starts with M, so they join into one valid
 * path.
 */
const roads = [
  'M-6000 1500L-816 321L-419 140L-181 -7L-58 -50L41 -91L221 -105L315 -147L620 -400L1500 -1000L6000 -9000',
  'M-233 -224L-140 -98M-181 -7L-140 -98L-35 -189L93 -307L268 -230L315 -147',
  'M93 -307L80 -168L41 -91L52 0L20 100L58 238L60 410L-100 900L-200 2000L900 9000',
  'M-181 -7L-41 49L52 40L80 88L190 98L303 56L291 -10L52 0M-41 49L-221 238L-300 385L-500 800L-781 1244L-1100 1900',
  'M-816 321C-500 400 -200 370 60 410S440 300 460 100S400 -80 315 -147M303 56L455 160L2500 1500',
].join('');

const towns = Object.values(quarters).map(({ id, name, ...place }) => ({ id, name, spot: spotOf(place) }));
const mountain: Place = { name: words('جبل قاسيون', 'Mount Qasioun'), spot: [-330, -470] };
const city: Place = { name: DAMASCUS.name, spot: [0, 0] };

/** The ground below the pins of a map: one drawing of Damascus, of which each picture shows a window. */
export const ground = new Hono<SandboxEnv>().get('/media/ground/:zoom/:column/:row', (c) => {
  const { zoom, column, row } = c.req.param();
  // A tile is 256 units wide at zoom 14 and 64 at zoom 16. Column 9843 at zoom 14 begins at
  // 2519808 and CENTRE lies at about 2519984, so the left edge is about -176.
  const size = WORLD / 2 ** Number(zoom);
  const drawing = drawGround(Number(zoom), Number(column) * size - CENTRE[0], Number(row) * size - CENTRE[1], size);
  return c.body(drawing, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'public, max-age=86400' });
});

function onGlobe({ lat, lng }: Point): Spot {
  const north = Math.asinh(Math.tan((lat * Math.PI) / 180)) / Math.PI;
  return [((lng + 180) / 360) * WORLD, ((1 - north) / 2) * WORLD];
}

function spotOf(place: Point): Spot {
  const [x, y] = onGlobe(place);
  return [Math.round(x - CENTRE[0]), Math.round(y - CENTRE[1])];
}

const distance = ([x, y]: Spot, [toX, toY]: Spot) => Math.hypot(x - toX, y - toY);

/** Laid with the first picture, because most tests never ask for one. */
let streets: Street[] | undefined;

/** The streets of a quarter, in blocks turned by its own angle. They end where another quarter is nearer. */
function layStreets({ id, spot }: (typeof towns)[number]): Street[] {
  const random = createRandom(id);
  const angle = random.between(0, 90) * (Math.PI / 180);
  const [long, short] = [random.between(17, 24), random.between(11, 14)];
  // A tie counts as here, which also lets the quarter pass the comparison with itself.
  const isHere = (place: Spot) =>
    distance(place, spot) < 170 && towns.every((other) => distance(place, other.spot) >= distance(place, spot));

  const laid: Street[] = [];
  // Both passes run over the same grid of points: the second turns by a right angle and swaps step
  // and gap, so the streets cross at shared corners.
  for (const [turn, step, gap] of [
    [angle, long, short],
    [angle + Math.PI / 2, short, long],
  ] as const) {
    const [east, south] = [Math.cos(turn), Math.sin(turn)];
    for (let side = -15 * gap; side <= 15 * gap; side += gap) {
      let from: Spot | undefined;
      for (let way = -15 * step; way <= 15 * step; way += step) {
        const place = [spot[0] + way * east - side * south, spot[1] + way * south + side * east] as const;
        const goesOn = isHere(place) && !random.chance(0.08);
        // A street ends at the first point that fails, not at the last good one. With good, good,
        // failing, good, one stretch runs from the first point to the third, and a new one begins
        // at the fourth.
        if (from && !goesOn) laid.push([from, place]);
        from = goesOn ? (from ?? place) : undefined;
      }
    }
  }
  return laid;
}

function drawGround(zoom: number, left: number, top: number, size: number): string {
  // Units per pixel of the tile: 1 at zoom 14 and 0.25 at zoom 16. There wide(4) is 4 * 0.25 * 2 =
  // 2 units, or 8 pixels, while a block has grown fourfold.
  const pixel = size / 256;
  /** Roads grow half as fast as the blocks between them. */
  const wide = (pixels: number) => pixels * pixel * 2 ** ((zoom - 14) / 2);
  // The margin of 20 covers the widest street stroke, 24 units: the corner of its square end lies
  // about 17 units from the end point.
  const isNear = (from: number, to: number, start: number) =>
    Math.max(from, to) > start - 20 && Math.min(from, to) < start + size + 20;
  streets ??= towns.flatMap(layStreets);
  const near = streets
    .filter(([[x, y], [toX, toY]]) => isNear(x, toX, left) && isNear(y, toY, top))
    .map((ends) => `M${ends.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}`);

  const named: Place[] = [];
  // Depends on the zoom alone, not on the window, so neighbouring tiles choose the same names, and
  // one cut by an edge goes on in the next tile. Earlier places win: at zoom 12 a name needs more
  // than 400 units sideways or 152 up or down from each one kept.
  for (const place of zoom < 12 ? [city] : [...towns, mountain]) {
    const isApart = ({ spot: [x, y] }: Place) =>
      Math.abs(x - place.spot[0]) > 100 * pixel || Math.abs(y - place.spot[1]) > 38 * pixel;
    if (named.every(isApart)) named.push(place);
  }
  // Below their place, as stores stand there, and a pin would lie over the name.
  const names = named.map(
    ({ name, spot: [x, y] }) =>
      `<text x="${x}" y="${y + 16 * pixel}">${name.ar}</text><text x="${x}" y="${y + 31 * pixel}" font-size="${13 * pixel}">${name.en}</text>`,
  );

  // One pixel more than its own window, as the map lets each picture lie over the edge of the next one.
  const shown = size + pixel;
  // Later shapes cover earlier ones, so their order matters. Text sizes are multiplied by pixel to
  // stay the same on screen at each zoom.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${left} ${top} ${shown} ${shown}" width="257" height="257" style="background:#E9EFDD" fill="none" stroke-linecap="round" stroke-linejoin="round">
<defs><path id="streets" d="${near.join('')}"/><path id="roads" d="${roads}"/></defs>
<path d="${slopes}" fill="#EAE3D3"/><path d="${heights}" fill="#E2D9C5"/>
<use href="#streets" stroke="#E9ECF0" stroke-width="24" stroke-linecap="square"/>
${zoom > 15 ? '<use href="#streets" stroke="#DADEE4" stroke-width="9" stroke-dasharray="3 .8 2 .8" stroke-linecap="butt"/>' : ''}
<path d="${parks}" fill="#C9E3BC"/><path d="${river}" stroke="#A5D0E6" stroke-width="${wide(4)}"/>
<use href="#streets" stroke="#FFF" stroke-width="${wide(1.8)}"/>
<use href="#roads" stroke="#DDBE7C" stroke-width="${wide(5.6)}"/><use href="#roads" stroke="#FCE7B4" stroke-width="${wide(4.2)}"/>
<g text-rendering="geometricPrecision" font-family="sans-serif" font-weight="600" font-size="${15 * pixel}" text-anchor="middle" fill="#4A5362" stroke="#FFF" stroke-width="${3 * pixel}" paint-order="stroke">${names.join('')}</g></svg>`;
}
