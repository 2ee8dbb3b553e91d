/*
 * Keeps a set of small illustrations as pieces of SVG markup, and decides which of them, and which
 * colour, belong to each kind of store. The markup is put together once, while the module loads,
 * from the colours below and a helper for the pencils; after that it is only looked up. The way to
 * a shape leads from the kind of store to the names in `looks`, and from a name through `draw` to
 * its markup. The pieces have no svg element of their own, so whoever uses them has to provide one
 * and scale their square to the size needed.
 */
import type { StoreKind } from '../menus.ts';

/**
 * These colours have to stand above the drawings, whose templates read them while the module
 * loads; below them, they would throw a ReferenceError. The colours in `looks` are written out and
 * do not follow: the red here is also that of the grill, but changing it leaves the grill as it
 * was.
 */
const ink = '#0B1E3A';
/**
 * The milk carton and the cup are plain white without an outline, so they need a background of
 * another colour to be seen. With an opacity below 1, it also serves for bubbles and for the shine
 * on the apple.
 */
const white = '#FFFFFF';
/**
 * Has to differ from white, since some drawings set one against the other, such as the cream half
 * of a capsule in front of the white box.
 */
const cream = '#FFF3DC';
/**
 * The edge to the lighter sand: the pizza is a gold circle of radius 38 below a sand one of 31,
 * which leaves a crust 7 units wide. The bakery has this same value as its colour, so a loaf laid
 * straight on that colour would lose its outline.
 */
const gold = '#F59E0B';
const sand = '#FBBF24';
const brown = '#A16207';
/**
 * The shadow to brown. The skewers alternate the two for their meat, and the bag of beans has its
 * folded top in this one, so they have to stay easy to tell apart.
 */
const dark = '#6B3F0A';
const red = '#FF6B6B';
/**
 * Marks what lies on or next to the lighter red or a warm colour: the rim of the plant's pot, the
 * slices on the pizza and the cherry on the cake.
 */
const deepRed = '#DC4646';
const green = '#10B981';
/**
 * The lighter of two greens that meet in the plant, where the middle leaf is painted over the
 * outer pair, and in the soap, where it is the label on the bar. Made equal, those shapes would
 * merge.
 */
const leaf = '#22C55E';
const mint = '#00D4AA';
const blue = '#3B82F6';
/**
 * Goes with blue, which has the caps of the milk and the tube, while this one fills the larger
 * areas below them.
 */
const sky = '#60A5FA';
/**
 * Only the ear pieces of the headset use it, and electronics, the kind of store that shows the
 * headset, has the same value as its colour.
 */
const violet = '#8B5CF6';
const pink = '#F472B6';
/**
 * The stronger partner of pink: the icing that runs over the pink layer of the cake, and the dot
 * on the label of the pink bottle.
 */
const rose = '#EC4899';
const grey = '#94A3B8';

/** Drawings in a square of 100 by 100, each standing on a line at about 88. */
const motifs = {
  skewers:
    `<ellipse cx="50" cy="72" rx="44" ry="14" fill="${white}"/><ellipse cx="50" cy="70" rx="36" ry="9" fill="${cream}"/>` +
    [0, 1]
      .map(
        (row) =>
          `<g transform="translate(0 ${row * 17}) rotate(-8 50 45)"><path d="M6 45H94" stroke="${grey}" stroke-width="3" stroke-linecap="round"/>` +
          `<rect x="20" y="36" width="17" height="18" rx="7" fill="${brown}"/><circle cx="44" cy="45" r="7" fill="${red}"/>` +
          `<rect x="51" y="36" width="17" height="18" rx="7" fill="${dark}"/><circle cx="75" cy="45" r="6" fill="${leaf}"/></g>`,
      )
      .join(''),
  bowl:
    `<path d="M10 48H90C90 74 74 86 50 86S10 74 10 48Z" fill="${blue}"/><path d="M14 58C30 64 70 64 86 58" stroke="${white}" stroke-width="4" fill="none"/>` +
    `<ellipse cx="50" cy="48" rx="40" ry="12" fill="${cream}"/><path d="M26 47C34 38 44 54 54 45S70 42 76 48" stroke="${gold}" stroke-width="4" fill="none" stroke-linecap="round"/>` +
    `<circle cx="40" cy="50" r="3" fill="${leaf}"/><circle cx="62" cy="51" r="3" fill="${red}"/><circle cx="51" cy="42" r="3" fill="${leaf}"/>`,
  wrap:
    `<path d="M34 22C44 12 60 12 68 22L60 84C58 90 44 90 42 84Z" fill="${cream}"/><path d="M36 24C40 14 62 14 66 24C62 32 40 32 36 24Z" fill="${brown}"/>` +
    `<circle cx="44" cy="22" r="5" fill="${red}"/><circle cx="57" cy="21" r="5" fill="${leaf}"/><circle cx="51" cy="26" r="4" fill="${sand}"/>` +
    `<path d="M37 48L66 42L60 84C58 90 44 90 42 84Z" fill="${red}"/><path d="M39 60L64 55" stroke="${white}" stroke-width="4"/>`,
  pizza:
    `<circle cx="50" cy="52" r="38" fill="${gold}"/><circle cx="50" cy="52" r="31" fill="${sand}"/>` +
    `<circle cx="38" cy="42" r="6" fill="${deepRed}"/><circle cx="62" cy="40" r="6" fill="${deepRed}"/><circle cx="66" cy="61" r="6" fill="${deepRed}"/><circle cx="42" cy="66" r="6" fill="${deepRed}"/>` +
    `<path d="M50 52V14M50 52L83 71M50 52L17 71" stroke="${cream}" stroke-width="3"/><circle cx="51" cy="58" r="3" fill="${leaf}"/><circle cx="29" cy="56" r="3" fill="${leaf}"/>`,
  loaf:
    `<rect x="10" y="38" width="80" height="42" rx="21" fill="${gold}"/><path d="M12 62C16 74 24 80 32 80H68C76 80 84 74 88 62Z" fill="${brown}" opacity=".45"/>` +
    `<path d="M30 44L38 58M46 43L54 57M62 44L70 58" stroke="${cream}" stroke-width="5" stroke-linecap="round"/>`,
  pastry:
    `<ellipse cx="50" cy="56" rx="40" ry="28" fill="${gold}"/><ellipse cx="50" cy="53" rx="30" ry="19" fill="${leaf}"/>` +
    `<g fill="${cream}"><circle cx="38" cy="48" r="2.5"/><circle cx="52" cy="44" r="2.5"/><circle cx="63" cy="52" r="2.5"/><circle cx="45" cy="60" r="2.5"/><circle cx="57" cy="62" r="2.5"/></g>`,
  baklava:
    `<ellipse cx="50" cy="78" rx="42" ry="10" fill="${white}"/>` +
    [
      [30, 62],
      [70, 62],
      [50, 40],
    ]
      .map(
        ([x, y]) =>
          `<g transform="translate(${x} ${y})"><path d="M0 -16L20 0L0 16L-20 0Z" fill="${gold}"/><path d="M-20 0L0 16L20 0V7L0 23L-20 7Z" fill="${brown}"/><circle r="5" fill="${leaf}"/></g>`,
      )
      .join(''),
  cake:
    `<path d="M16 50H84V76C84 82 78 84 74 84H26C22 84 16 82 16 76Z" fill="${cream}"/><path d="M16 62H84V70H16Z" fill="${pink}"/>` +
    `<path d="M14 50C14 38 86 38 86 50C86 58 78 58 76 52C72 62 62 60 60 52C56 60 46 60 42 52C38 62 28 60 26 52C22 58 14 56 14 50Z" fill="${rose}"/><circle cx="50" cy="34" r="8" fill="${deepRed}"/><path d="M50 27C52 20 57 18 60 17" stroke="${green}" stroke-width="3" fill="none"/>`,
  cup:
    `<ellipse cx="46" cy="82" rx="38" ry="7" fill="${white}"/><path d="M18 40H72V58C72 74 62 80 45 80S18 74 18 58Z" fill="${white}"/><path d="M72 46C90 44 90 66 70 64" stroke="${white}" stroke-width="7" fill="none"/>` +
    `<ellipse cx="45" cy="41" rx="27" ry="7" fill="${dark}"/><path d="M36 28C30 22 42 18 36 10M52 28C46 22 58 18 52 10" stroke="${grey}" stroke-width="4" fill="none" stroke-linecap="round"/>`,
  glass:
    `<path d="M28 24H72L66 86H34Z" fill="${white}" opacity=".85"/><path d="M31 42H69L65 83H35Z" fill="${mint}"/><circle cx="45" cy="56" r="5" fill="${white}" opacity=".7"/><circle cx="56" cy="68" r="4" fill="${white}" opacity=".7"/>` +
    `<path d="M56 50L68 8" stroke="${red}" stroke-width="5" stroke-linecap="round"/><circle cx="30" cy="28" r="11" fill="${sand}"/><circle cx="30" cy="28" r="7" fill="${cream}"/>`,
  beans:
    `<path d="M26 30H74L80 84C80 88 20 88 20 84Z" fill="${brown}"/><path d="M26 30L30 18H70L74 30Z" fill="${dark}"/><circle cx="50" cy="60" r="16" fill="${cream}"/>` +
    `<ellipse cx="50" cy="60" rx="7" ry="10" fill="${dark}" transform="rotate(25 50 60)"/><path d="M46 52C54 58 46 62 54 68" stroke="${cream}" stroke-width="2" fill="none"/>`,
  apple:
    `<path d="M50 34C62 22 86 30 84 54C82 76 66 90 50 82C34 90 18 76 16 54C14 30 38 22 50 34Z" fill="${red}"/><path d="M50 36C49 26 52 18 56 14" stroke="${dark}" stroke-width="5" fill="none" stroke-linecap="round"/>` +
    `<path d="M56 22C64 10 78 12 80 14C78 24 66 28 56 22Z" fill="${leaf}"/><path d="M28 46C30 38 36 36 40 36" stroke="${white}" stroke-width="5" fill="none" stroke-linecap="round" opacity=".7"/>`,
  jar:
    `<rect x="28" y="14" width="44" height="14" rx="4" fill="${grey}"/><path d="M26 30H74C82 36 82 42 82 50V78C82 84 78 88 72 88H28C22 88 18 84 18 78V50C18 42 18 36 26 30Z" fill="${gold}"/>` +
    `<rect x="18" y="48" width="64" height="26" fill="${cream}"/><path d="M50 52C60 56 58 68 50 71C42 68 40 56 50 52Z" fill="${green}"/>`,
  milk: `<path d="M28 36L38 18H62L72 36V84C72 87 70 88 68 88H32C30 88 28 87 28 84Z" fill="${white}"/><rect x="38" y="10" width="24" height="9" rx="2" fill="${blue}"/><path d="M28 58C40 50 60 68 72 58V78H28Z" fill="${sky}"/>`,
  pills:
    `<rect x="14" y="30" width="54" height="54" rx="8" fill="${white}"/><path d="M41 42V70M27 56H55" stroke="${blue}" stroke-width="10" stroke-linecap="round"/>` +
    `<g transform="rotate(-35 72 70)"><rect x="50" y="60" width="44" height="20" rx="10" fill="${red}"/><path d="M72 60H84A10 10 0 0 1 84 80H72Z" fill="${cream}"/></g>`,
  tube: `<path d="M34 20H66L72 72H28Z" fill="${sky}"/><rect x="36" y="72" width="28" height="14" rx="3" fill="${blue}"/><path d="M30 14H70V22H30Z" fill="${blue}"/><path d="M50 34V54M40 44H60" stroke="${white}" stroke-width="6" stroke-linecap="round"/>`,
  soap:
    `<rect x="12" y="48" width="76" height="36" rx="12" fill="${green}"/><rect x="22" y="56" width="56" height="20" rx="8" fill="${leaf}"/><path d="M50 58C58 62 58 70 50 74C42 70 42 62 50 58Z" fill="${cream}"/>` +
    `<circle cx="34" cy="34" r="9" fill="${white}" opacity=".9"/><circle cx="54" cy="26" r="13" fill="${white}" opacity=".9"/><circle cx="72" cy="38" r="7" fill="${white}" opacity=".9"/>`,
  perfume: `<rect x="40" y="12" width="20" height="14" rx="3" fill="${gold}"/><rect x="44" y="26" width="12" height="8" fill="${grey}"/><rect x="22" y="34" width="56" height="54" rx="12" fill="${pink}"/><rect x="32" y="50" width="36" height="26" rx="5" fill="${white}"/><circle cx="50" cy="63" r="7" fill="${rose}"/>`,
  bouquet:
    `<path d="M34 54L50 90L66 54Z" fill="${cream}"/><path d="M38 62L62 62L50 90Z" fill="${sand}"/><path d="M30 52C20 60 18 50 14 44M70 52C80 60 82 50 86 44" stroke="${green}" stroke-width="6" fill="none" stroke-linecap="round"/>` +
    [
      [32, 40, rose],
      [68, 40, rose],
      [50, 26, red],
      [50, 48, pink],
    ]
      .map(
        ([x, y, colour]) =>
          `<circle cx="${x}" cy="${y}" r="14" fill="${colour}"/><circle cx="${x}" cy="${y}" r="5" fill="${sand}"/>`,
      )
      .join(''),
  plant:
    `<path d="M28 58H72L66 86C66 88 34 88 34 86Z" fill="${red}"/><rect x="24" y="52" width="52" height="10" rx="4" fill="${deepRed}"/>` +
    `<path d="M50 52C50 30 34 20 22 22C24 38 34 46 50 52ZM50 52C50 26 66 12 80 16C80 36 66 46 50 52Z" fill="${green}"/><path d="M50 52C44 34 46 18 52 8C60 20 58 38 50 52Z" fill="${leaf}"/>`,
  book: `<rect x="20" y="14" width="60" height="72" rx="6" fill="${blue}"/><path d="M26 76H80V84C80 85 79 86 78 86H26C18 86 18 76 26 76Z" fill="${cream}"/><rect x="34" y="28" width="32" height="6" rx="3" fill="${white}"/><rect x="40" y="40" width="20" height="5" rx="2.5" fill="${sand}"/><path d="M62 14H70V36L66 31L62 36Z" fill="${red}"/>`,
  pencils: `${pencil(26, red, -12)}${pencil(50, sand, 0)}${pencil(74, blue, 12)}<rect x="16" y="58" width="68" height="30" rx="6" fill="${ink}"/>`,
  headset: `<path d="M20 58V50C20 12 80 12 80 50V58" stroke="${ink}" stroke-width="8" fill="none"/><rect x="12" y="50" width="20" height="34" rx="9" fill="${violet}"/><rect x="68" y="50" width="20" height="34" rx="9" fill="${violet}"/>`,
  lamp: `<circle cx="50" cy="40" r="28" fill="${sand}"/><circle cx="50" cy="40" r="18" fill="${cream}"/><rect x="38" y="66" width="24" height="8" rx="2" fill="${grey}"/><rect x="40" y="76" width="20" height="8" rx="4" fill="${ink}"/>`,
  blocks: `<rect x="14" y="52" width="34" height="34" rx="4" fill="${red}"/><rect x="52" y="52" width="34" height="34" rx="4" fill="${blue}"/><path d="M50 14L70 48H30Z" fill="${sand}"/><circle cx="31" cy="69" r="8" fill="${white}"/><path d="M62 69H76M69 62V76" stroke="${white}" stroke-width="5"/>`,
  paw: `<ellipse cx="50" cy="64" rx="22" ry="18" fill="${brown}"/><ellipse cx="22" cy="46" rx="9" ry="12" fill="${brown}"/><ellipse cx="40" cy="28" rx="9" ry="13" fill="${brown}"/><ellipse cx="61" cy="28" rx="9" ry="13" fill="${brown}"/><ellipse cx="79" cy="46" rx="9" ry="12" fill="${brown}"/>`,
  shirt: `<path d="M32 16L10 32L20 50L28 44V86H72V44L80 50L90 32L68 16C62 26 38 26 32 16Z" fill="${sky}"/><path d="M38 18C42 27 58 27 62 18" stroke="${white}" stroke-width="4" fill="none"/><path d="M28 64H72" stroke="${white}" stroke-width="5"/>`,
  coffeePot: `<path d="M30 36H62L70 82C70 87 22 87 22 82Z" fill="${gold}"/><rect x="28" y="28" width="36" height="9" rx="3" fill="${brown}"/><path d="M64 40L92 24" stroke="${dark}" stroke-width="8" stroke-linecap="round"/><path d="M28 60C40 66 54 66 66 60" stroke="${cream}" stroke-width="4" fill="none"/>`,
  sack: `<path d="M30 24H70L82 80C82 88 18 88 18 80Z" fill="${cream}"/><path d="M28 14C36 22 64 22 72 14L70 28H30Z" fill="${sand}"/><path d="M30 26H70" stroke="${brown}" stroke-width="4"/><path d="M50 44V74M50 52C42 50 40 44 40 42M50 52C58 50 60 44 60 42M50 64C42 62 40 56 40 54M50 64C58 62 60 56 60 54" stroke="${gold}" stroke-width="4" fill="none" stroke-linecap="round"/>`,
};

/**
 * A function declaration, because the drawings above call it while the module loads. An arrow
 * function in a constant would not exist yet at that point. `x` is the middle of the pencil, and
 * `turn` is in degrees, clockwise when positive.
 */
function pencil(x: number, colour: string, turn: number): string {
  // The lead shares its point with the wood and follows the same slope. At 8 units below the
  // point, the wood reaches 8 × 8 / 22, or about 2.9, to each side, and the lead 3.
  const tip = `<path d="M${x - 8} 34L${x} 12L${x + 8} 34Z" fill="${cream}"/><path d="M${x - 3} 20L${x} 12L${x + 3} 20Z" fill="${colour}"/>`;
  // Turns about the foot at `x`,88, so the feet stay 24 units apart in the holder while the points
  // fan out. At -12 degrees the point of the red pencil moves from 26,12 to about 10,14. The
  // holder is painted after the pencils and hides them from 58 down.
  return `<g transform="rotate(${turn} ${x} 88)">${tip}<rect x="${x - 8}" y="34" width="16" height="54" fill="${colour}"/></g>`;
}

/**
 * Taken from the keys of the drawings, so a new drawing extends it by itself, and a name in
 * `looks` without a drawing does not compile. Giving `motifs` the type of a record with string
 * keys would lose that check. The lists in `looks` hold at least one name, so their first entry
 * can be used without a test, and a name may occur twice, as the bowl does for the grill.
 */
export type Motif = keyof typeof motifs;

/**
 * Returns the same finished string on each call, with its colours fixed. The markup contains no
 * ids, so one drawing can be put into a picture several times without a clash.
 */
export function draw(motif: Motif): string {
  // There is no fallback: a name forced past the type gives undefined, which would end up as that
  // word when put into a template.
  return motifs[motif];
}

/** The colour of each kind of store, and the drawings for the sections of its menu. */
export const looks: Record<StoreKind, { colour: string; motifs: [Motif, ...Motif[]] }> = {
  grill: { colour: '#FF6B6B', motifs: ['skewers', 'bowl', 'bowl'] },
  wraps: { colour: '#F97316', motifs: ['wrap', 'bowl', 'glass'] },
  pizza: { colour: '#FF6B6B', motifs: ['pizza', 'bowl', 'bowl'] },
  bakery: { colour: '#F59E0B', motifs: ['loaf', 'pastry'] },
  sweets: { colour: '#FBBF24', motifs: ['baklava', 'cake'] },
  coffee: { colour: '#A16207', motifs: ['cup', 'glass', 'beans'] },
  grocery: { colour: '#00D4AA', motifs: ['apple', 'jar', 'milk'] },
  pharmacy: { colour: '#3B82F6', motifs: ['pills', 'tube'] },
  beauty: { colour: '#F472B6', motifs: ['soap', 'perfume'] },
  flowers: { colour: '#EC4899', motifs: ['bouquet', 'plant'] },
  books: { colour: '#F97316', motifs: ['book', 'pencils'] },
  electronics: { colour: '#8B5CF6', motifs: ['headset', 'lamp'] },
  toys: { colour: '#60A5FA', motifs: ['blocks'] },
  pets: { colour: '#10B981', motifs: ['paw', 'paw'] },
  fashion: { colour: '#F59E0B', motifs: ['shirt'] },
  home: { colour: '#A16207', motifs: ['coffeePot', 'bowl'] },
};
