import { type Context, Hono } from 'hono';
import { createRandom } from '../../server/random.ts';
import { refuse, type SandboxEnv } from '../../server/requests.ts';
import { type Item, menus, type StoreKind } from '../menus.ts';
import type { Store } from '../stores.ts';
import { drawings } from './drawings.ts';

/** Pictures of stores and what they sell, drawn on request. */
export const pictures = new Hono<SandboxEnv>()
  .get('/media/store/:file', async (c) => picture(c, await drawStore(findStore(c))))
  .get('/media/logo/:file', async (c) => {
    const store = findStore(c);
    return picture(c, frame(200, 200, menus[store.kind].colour, await drawGoods(goodsOf(store).slice(0, 1))));
  })
  .get('/media/goods/:kind/:file', async (c) =>
    picture(c, frame(200, 200, colourOf(c), await drawGoods(nameOf(c).split('+')))),
  )
  // The home cuts a square from the middle and covers its lower half with text, and lists show the whole width.
  .get('/media/offer/:kind/:file', async (c) => {
    const goods = await drawGoods(nameOf(c).split('+'));
    return picture(c, frame(400, 220, colourOf(c), `<g transform="translate(122 9) scale(.78)">${goods}</g>`));
  });

const nameOf = (c: Context<SandboxEnv>) => c.req.param('file')?.replace(/\.png$/, '') ?? '';
const notFound = () => refuse(404, 'There is no such picture.');

function colourOf(c: Context<SandboxEnv>): string {
  const kind = c.req.param('kind') as StoreKind;
  return menus[kind]?.colour ?? notFound();
}

function findStore(c: Context<SandboxEnv>): Store {
  return c.var.world.stores.find(({ id }) => id === nameOf(c)) ?? notFound();
}

/** Rendered pictures by their SVG. Several stores, and several sandboxes of a test run, share them. */
const rendered = new Map<string, Promise<Uint8Array<ArrayBuffer>>>();

export async function picture(c: Context<SandboxEnv>, drawing: string): Promise<Response> {
  const png = rendered.get(drawing) ?? render(drawing);
  rendered.set(drawing, png);
  return c.body(await png, 200, { 'content-type': 'image/png', 'cache-control': 'public, max-age=86400' });
}

/** Renders an SVG as PNG. The renderer is loaded with the first picture, because most tests never ask for one. */
async function render(drawing: string): Promise<Uint8Array<ArrayBuffer>> {
  const { renderAsync } = await import('@resvg/resvg-js');
  const image = await renderAsync(drawing, { font: { loadSystemFonts: false } });
  return new Uint8Array(image.asPng());
}

/** Draws a thing around a point. */
async function draw(name: string, [x, y, size]: Place): Promise<string> {
  // The icons are many, so they are loaded with the first picture.
  const { icons } = (await import('@iconify-json/noto')).icons;
  const body = drawings[name] ?? icons[name]?.body ?? notFound();
  const corner = `x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}"`;
  return `<g filter="url(#shadow)"><svg ${corner} viewBox="0 0 128 128">${body}</svg></g>`;
}

type Place = [x: number, y: number, size: number];

/** Where one, two or three things lie in a picture of 200 by 200. Later ones lie in front. */
const places: Place[][] = [
  [[100, 100, 116]],
  [
    [86, 92, 110],
    [137, 126, 74],
  ],
  [
    [100, 76, 92],
    [68, 124, 76],
    [134, 124, 76],
  ],
];

async function drawGoods(names: string[]): Promise<string> {
  const spots = places[names.length - 1] ?? notFound();
  const things = await Promise.all(spots.map((spot, index) => draw(names[index] ?? '', spot)));
  return things.join('');
}

/** Three different goods of a store, from all over its menu. The first is one that it is known for. */
export function goodsOf({ id, kind }: Store): string[] {
  const items: Item[] = menus[kind].sections.flatMap((section) => section.items);
  const names = [...new Set(items.flatMap(([, , , icons]) => icons?.split('+')[0] ?? []))];
  const random = createRandom(id);
  const third = names.length / 3;
  return [0, 1, 2].map((part) => random.pick(names.slice(part * third, (part + 1) * third)));
}

/** A shelf with goods of the store, below an awning. */
async function drawStore(store: Store): Promise<string> {
  const { colour } = menus[store.kind];
  const stripes = Array.from({ length: 8 }, (_, index) => {
    const fill = index % 2 === 0 ? colour : '#FFFFFF';
    return `<path d="M${index * 40} 0H${index * 40 + 40}V34A20 16 0 0 1 ${index * 40} 34Z" fill="${fill}"/>`;
  });
  const shelf = `<rect y="166" width="320" height="6" fill="${tint(colour, 0.7)}"/><rect y="172" width="320" height="28" fill="${tint(colour, 0.45)}"/>`;
  const [middle = '', start = '', end = ''] = goodsOf(store);
  const things = [
    await draw(start, [88, 132, 74]),
    await draw(end, [232, 132, 74]),
    await draw(middle, [160, 120, 100]),
  ];
  return frame(320, 200, colour, `${shelf}${things.join('')}<g filter="url(#shadow)">${stripes.join('')}</g>`);
}

/** Draws something on a ground that is lighter in the middle. */
function frame(width: number, height: number, colour: string, content: string): string {
  const shadow = `<filter id="shadow" height="150%"><feDropShadow dx="0" dy="4" stdDeviation="4" flood-color="${colour}" flood-opacity=".45"/></filter>`;
  const light = `<radialGradient id="light"><stop stop-color="${tint(colour, 0.08)}"/><stop offset="1" stop-color="${tint(colour, 0.3)}"/></radialGradient>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 2}" height="${height * 2}">${shadow}${light}<rect width="${width}" height="${height}" fill="url(#light)"/>${content}</svg>`;
}

/** A colour mixed with white. At strength 0 it is white. */
function tint(colour: string, strength: number): string {
  const parts = [1, 3, 5].map((start) => Number.parseInt(colour.slice(start, start + 2), 16));
  const mixed = parts.map((part) => Math.round(255 - (255 - part) * strength));
  return `#${mixed.map((part) => part.toString(16).padStart(2, '0')).join('')}`;
}
