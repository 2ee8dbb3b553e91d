import { type Context, Hono } from 'hono';
import { createRandom } from '../../server/random.ts';
import { refuse, type SandboxEnv } from '../../server/requests.ts';
import type { Product, Store } from '../stores.ts';
import { draw, looks, type Motif } from './motifs.ts';

/** Pictures of stores, products and offers, drawn on request. */
export const pictures = new Hono<SandboxEnv>()
  .get('/media/store/:file', (c) => picture(c, drawStore(findStore(c))))
  .get('/media/logo/:file', (c) => {
    const { colour, motifs } = looks[findStore(c).kind];
    return picture(c, frame(100, 100, tint(colour, 0.25), place(motifs[0], 50, 50, 72)));
  })
  .get('/media/product/:file', (c) => {
    for (const store of c.var.world.stores) {
      const product = store.products.find(({ id }) => id === nameOf(c));
      if (product) return picture(c, drawProduct(store, product));
    }
    return refuse(404, 'There is no such picture.');
  })
  .get('/media/offer/:file', (c) => {
    const offer = c.var.world.offers.find(({ id }) => id === nameOf(c));
    const store = c.var.world.stores.find(({ id }) => id === offer?.storeId);
    return store ? picture(c, drawOffer(store)) : refuse(404, 'There is no such picture.');
  });

function nameOf(c: Context<SandboxEnv>): string | undefined {
  return c.req.param('file')?.replace(/\.png$/, '');
}

function findStore(c: Context<SandboxEnv>): Store {
  return c.var.world.stores.find(({ id }) => id === nameOf(c)) ?? refuse(404, 'There is no such picture.');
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

/** A shelf with goods of the store, below an awning. */
function drawStore({ id, kind }: Store): string {
  const { colour, motifs } = looks[kind];
  const random = createRandom(id);
  const things = [0, 1, 2].map((index) => motifs[(index + random.between(0, 2)) % motifs.length] ?? motifs[0]);
  const stripes = Array.from({ length: 8 }, (_, index) => {
    const fill = index % 2 === 0 ? colour : '#FFFFFF';
    return `<path d="M${index * 40} 0H${index * 40 + 40}V34A20 16 0 0 1 ${index * 40} 34Z" fill="${fill}"/>`;
  });
  const shelf = `<rect y="172" width="320" height="8" fill="${colour}"/><rect y="180" width="320" height="20" fill="${tint(colour, 0.45)}"/>`;
  const shown = things.map((thing, index) => place(thing, 60 + index * 100, 122, index === 1 ? 112 : 88, 172));
  return frame(320, 200, tint(colour, 0.18), shelf + shown.join('') + stripes.join(''));
}

/** One product, with its own background, size and angle, so that the pictures of a menu differ. */
function drawProduct(store: Store, product: Product): string {
  const { colour, motifs } = looks[store.kind];
  const random = createRandom(product.id);
  const section = store.categories.findIndex(({ id }) => id === product.categoryId);
  const motif = motifs[Math.max(0, section) % motifs.length] ?? motifs[0];
  const light = `<circle cx="${random.between(70, 130)}" cy="${random.between(80, 110)}" r="${random.between(66, 82)}" fill="#FFFFFF" opacity=".45"/>`;
  const shadow = `<ellipse cx="100" cy="164" rx="58" ry="9" fill="#0B1E3A" opacity=".08"/>`;
  const size = random.between(110, 138);
  const thing = `<g transform="rotate(${random.between(-9, 9)} 100 104)">${place(motif, 100, 104, size)}</g>`;
  return frame(200, 200, tint(colour, random.between(16, 34) / 100), light + shadow + thing);
}

function drawOffer({ kind }: Store): string {
  const { colour, motifs } = looks[kind];
  const rays = Array.from(
    { length: 12 },
    (_, index) =>
      `<path d="M250 110L900 60V160Z" fill="#FFFFFF" opacity=".14" transform="rotate(${index * 30} 250 110)"/>`,
  );
  return frame(400, 220, colour, `${rays.join('')}${disc(250, 112, 98)}${place(motifs[0], 250, 112, 136)}`);
}

function disc(x: number, y: number, radius: number): string {
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="#FFFFFF" opacity=".88"/>`;
}

function frame(width: number, height: number, background: string, content: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 2}" height="${height * 2}"><rect width="${width}" height="${height}" fill="${background}"/>${content}</svg>`;
}

/** Draws a motif around a point, or standing on a line if `floor` is given. */
function place(motif: Motif, x: number, y: number, size: number, floor?: number): string {
  const top = floor === undefined ? y - size / 2 : floor - size * 0.88;
  return `<g transform="translate(${x - size / 2} ${top}) scale(${size / 100})">${draw(motif)}</g>`;
}

/** A colour mixed with white. At strength 0 it is white. */
function tint(colour: string, strength: number): string {
  const parts = [1, 3, 5].map((start) => Number.parseInt(colour.slice(start, start + 2), 16));
  const mixed = parts.map((part) => Math.round(255 - (255 - part) * strength));
  return `#${mixed.map((part) => part.toString(16).padStart(2, '0')).join('')}`;
}
