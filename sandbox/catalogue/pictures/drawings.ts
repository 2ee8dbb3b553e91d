/** What the icons lack, drawn in their manner and in their size of 128 by 128. */
export const drawings: Record<string, string> = {
  kebab: drawSkewers(['#7D4529', '#DB4A33', '#8A4D2E', '#6F9A3C', '#7D4529']),
  taouk: drawSkewers(['#E0A04A', '#6F9A3C', '#E9AE5C', '#DB4A33', '#E0A04A']),
  skewer: drawSkewers(['#8A4D2E', '#EAD8C3', '#7D4529', '#6F9A3C', '#8A4D2E']),
  'coffee-beans': [drawBean(37, 40, -35), drawBean(91, 50, 24), drawBean(52, 94, 78)].join(''),
  hummus: drawBowl('#D98452', '#A1502A', drawDip('#F2DCAE', '#CFA766') + drawChickpeas()),
  labneh: drawBowl('#6BB8FE', '#1D89FE', drawDip('#FFF', '#CFD8E2') + drawMint()),
  chickpeas: drawPulses('#F8D796', '#C08A3E'),
  lentils: drawPulses('#F07F4A', '#B9481B'),
  'white-beans': drawPulses('#FFFBF0', '#C9B994'),
  'fava-beans': drawPulses('#A8703F', '#5F3718'),
  baklava: drawBaklava(),
  kunafa: drawKunafa(),
};

/** Two skewers that lie side by side, with pieces of meat and vegetables in these colours. */
function drawSkewers(pieces: string[]): string {
  const rows = [44, 84].map((y) => {
    const things = pieces.map((colour, index) => {
      // A wide piece is 21 units across in steps of 20. The narrow ones are centred on 21 as well:
      // the second starts at 34 + 3 = 37 and ends at 52, which leaves 2 units of bare skewer on
      // either side of it.
      const [x, wide] = [14 + index * 20, index % 2 === 0 ? 21 : 15];
      const piece = `<rect x="${x + (21 - wide) / 2}" y="${y - 15}" width="${wide}" height="30" rx="7" fill="${colour}"/>`;
      return `${piece}<rect x="${x + 5}" y="${y - 10}" width="10" height="4" rx="2" fill="#FFF" opacity=".3"/>`;
    });
    return `<path d="M5 ${y}H123" stroke="#AEB6C2" stroke-width="4" stroke-linecap="round"/>${things.join('')}`;
  });
  return `<g transform="rotate(-32 64 64)">${rows.join('')}</g>`;
}

/** A roasted coffee bean with its furrow. */
function drawBean(x: number, y: number, turn: number): string {
  // Everything is drawn around 0,0 and turned before it is moved, so a bean turns about its own
  // centre. The group switches the fill off for the two lines, which would otherwise be filled
  // with black; the ellipses bring their own.
  return `<g transform="translate(${x} ${y}) rotate(${turn})" fill="none" stroke-linecap="round">
<ellipse rx="25" ry="34" fill="#4E2C1D"/><ellipse cx="-1" cy="-2" rx="22" ry="30" fill="#80502F"/>
<path d="M3 -30C-13 -13 13 11 -3 30" stroke="#3A1C10" stroke-width="7"/>
<path d="M-15 -11C-17 -4 -16 3 -14 8" stroke="#C08F68" stroke-width="5"/></g>`;
}

/** A wide bowl, seen from above at an angle. */
function drawBowl(colour: string, shade: string, content: string): string {
  // The content comes last and nothing clips it, so it has to keep to the opening by itself. That
  // spans 11 to 117 across and 26 to 90 down.
  return `<path d="M3 56C5 92 32 114 64 114S123 92 125 56Z" fill="${shade}"/><ellipse cx="64" cy="56" rx="61" ry="39" fill="${colour}"/>
<ellipse cx="64" cy="58" rx="53" ry="32" fill="${shade}"/>${content}`;
}

/** A thick dip that a spoon has spread in rings, with olive oil in the middle. */
function drawDip(colour: string, shade: string): string {
  // The rings are one arc and its half turn about 64,59, the middle of the dip. The oil lies 1.5
  // units lower than its darker rim, so more of the rim shows at the top, as in a hollow.
  return `<ellipse cx="64" cy="59" rx="51" ry="30" fill="${colour}"/>
<path d="M24 54C30 39 46 33 64 33S98 39 104 54M104 64C98 79 82 85 64 85S30 79 24 64" fill="none" stroke="${shade}" stroke-width="3.5" stroke-linecap="round"/>
<ellipse cx="64" cy="58" rx="32" ry="18" fill="${shade}"/><ellipse cx="64" cy="59.5" rx="30" ry="16" fill="#E0A90F"/>
<path d="M41 64C45 70 54 73 62 73" fill="none" stroke="#FCE38C" stroke-width="3" stroke-linecap="round"/>`;
}

/**
 * The dots are lines of no length, which are visible only through their round caps. The lighter
 * ones are smaller and lie 1 unit higher, so that more of the dark edge is left below them.
 */
function drawChickpeas(): string {
  return `<g stroke-linecap="round"><path d="M50 55h0M78 54h0M64 45h0M65 63h0" stroke="#A9692A" stroke-width="19"/>
<path d="M50 54h0M78 53h0M64 44h0M65 62h0" stroke="#F8D796" stroke-width="15.5"/></g>`;
}

/** A bowl full of pulses. */
function drawPulses(colour: string, shade: string): string {
  // Each row has its height, the x of its first pulse and the number of pulses. The rows go from
  // top to bottom, so that nearer pulses overlap those behind.
  const rows = [
    [31, 42, 5],
    [39, 26, 7],
    [49, 21, 7],
    [59, 19, 8],
    [69, 25, 7],
    [79, 37, 5],
  ] as const;
  const pulses = rows.flatMap(([y, start, count]) =>
    Array.from({ length: count }, (_, index) => {
      // A row ends as far from the right edge as it starts from the left: with 42 and 5, the
      // pulses stand at 42, 53, 64, 75 and 86. A row of a single pulse would divide by zero.
      const x = start + (index * (128 - 2 * start)) / (count - 1);
      return `<ellipse cx="${x}" cy="${y}" rx="9" ry="7.5" fill="${colour}" stroke="${shade}" stroke-width="2.5"/>`;
    }),
  );
  return drawBowl('#D98452', '#A1502A', pulses.join(''));
}

function drawMint(): string {
  return `<path d="M58 62C50 44 60 30 80 27C88 44 78 60 58 62Z" fill="#4A972C"/><path d="M58 62L76 34" stroke="#A5D46A" stroke-width="2.5" stroke-linecap="round"/>
<path d="M58 62C44 66 34 60 31 49C43 43 55 49 58 62Z" fill="#6BB536"/>`;
}

/** Chopped pistachios, of which some lie in the light. */
function drawPistachios(dark: string, light: string): string {
  // Each piece is a very short line that its width and round caps make into a lump. The
  // coordinates are those of the caller: around 0,0 for one piece of baklava, but on the whole
  // canvas for kunafa.
  return `<g stroke-width="6" stroke-linecap="round"><path d="${dark}" stroke="#4F8526"/><path d="${light}" stroke="#A9D655"/></g>`;
}

/** Diamonds of thin leaves with pistachios on them. */
function drawBaklava(): string {
  const pistachios = drawPistachios('M-10 0l2 1M1 1l2 -1M0 8l2 0', 'M-3 -6l3 1M8 -2l2 1');
  const piece = `<path d="M-29 0L0 19L29 0V24L0 43L-29 24Z" fill="#F7CF7C"/>
<path d="M-28 7L0 25L28 7M-28 13L0 31L28 13M-28 19L0 37L28 19" fill="none" stroke="#B5651A" stroke-width="2.5"/>
<path d="M0 -19L29 0L0 19L-29 0Z" fill="#E8952A"/>
<path d="M-23 -1L0 -16L6 -12" fill="none" stroke="#FBC769" stroke-width="3" stroke-linecap="round"/>${pistachios}`;
  // From back to front, because a piece hides some of the sides of those behind it. Steps of 31
  // across and 21 down are 2 more than half a piece's top, 29 by 19, which keeps the tops apart.
  const spots = ['64 24', '33 45', '95 45', '64 66'];
  return spots.map((spot) => `<g transform="translate(${spot})">${piece}</g>`).join('');
}

/** A piece of soft cheese below orange threads of pastry, on a plate. */
function drawKunafa(): string {
  const pistachios = drawPistachios(
    'M63 28l3 1M76 35l3 0M39 48l3 1M66 51l3 -1M91 44l3 1M73 61l3 -1',
    'M49 38l3 1M61 41l3 -1M53 51l3 0M80 48l3 1M59 62l3 0',
  );
  // Painted from the plate upwards. The cheese starts above the lower edge of the crust, so no gap
  // shows between them. Its right half is painted again in a darker tone along the same outline,
  // so a drip on that side has to be changed in both paths.
  return `<ellipse cx="64" cy="80" rx="61" ry="36" fill="#BCC5D1"/><ellipse cx="64" cy="76" rx="61" ry="36" fill="#F4F6F8"/>
<path d="M12 52L64 86L116 52V66C116 73 108 74 105 70L92 78V84C92 90 84 90 83 84L64 97L47 86C46 95 35 93 35 85V78L23 70C20 74 12 73 12 66Z" fill="#FFF3CF"/>
<path d="M64 86V97L83 84C84 90 92 90 92 84V78L105 70C108 74 116 73 116 66V52Z" fill="#F2D693"/>
<path d="M12 46L64 80L116 46V57L64 91L12 57Z" fill="#C4500F"/><path d="M64 12L116 46L64 80L12 46Z" fill="#F4861C"/>
<path d="M24 46L40 50M32 40L37 30M44 34L60 32M56 24L62 18M70 24L86 30M92 38L98 48M84 54L96 52M76 64L80 58M52 62L66 70M40 56L46 64M72 36L82 38M36 44L46 42" stroke="#FFBE62" stroke-width="3" stroke-linecap="round"/>
<path d="M30 50L34 42M50 28L56 30M66 18L76 22M88 34L92 32M88 46L100 42M66 62L74 70M56 66L60 60M42 38L50 38" stroke="#C4500F" stroke-width="2.5" stroke-linecap="round"/>
${pistachios}`;
}
