type Point = { x: number; y: number };
type Paper = { width: number; height: number };

export type Signature = {
  /** The size of the paper on which the points lie. */
  paper?: Paper;
  strokes: Point[][];
  /** The stroke that the finger is drawing. */
  current: Point[];
};

export const noSignature: Signature = { strokes: [], current: [] };

/** Fewer points are a dot or a slip of the finger, not a signature. */
const FEWEST_POINTS = 8;

export function beginStroke(signature: Signature, at: Point, paper: Paper | undefined): Signature {
  return { strokes: onPaper(signature, paper).strokes, current: [at], paper };
}

export function continueStroke({ current, ...others }: Signature, at: Point): Signature {
  return { ...others, current: [...current, at] };
}

/** Ends the current stroke. A stroke without movement is dropped. */
export function endStroke({ strokes, current, paper }: Signature): Signature {
  return { strokes: current.length > 1 ? [...strokes, current] : strokes, current: [], paper };
}

/** Room between the ink and the edge of the paper. */
const MARGIN = 8;

/** From where to where the ink goes. What a finger has drawn beyond the edge of the paper does not count. */
function extent(points: Point[], axis: 'x' | 'y', side: number) {
  const places = points.map((point) => point[axis]);
  return { start: Math.max(0, Math.min(...places) - MARGIN), end: Math.min(side, Math.max(...places) + MARGIN) };
}

/**
 * The signature on a paper of another size, as after the phone was turned. All of it stays in view, as large as it
 * fits.
 */
export function onPaper(signature: Signature, paper: Paper | undefined): Signature {
  const { paper: before, strokes, current } = signature;
  if (!before || !paper || before === paper) return signature;
  const points = [...strokes, current].flat();
  const across = extent(points, 'x', before.width);
  const down = extent(points, 'y', before.height);
  const scale = Math.min(1, paper.width / (across.end - across.start), paper.height / (down.end - down.start));
  const place = (at: number, { start, end }: typeof across, side: number) =>
    (at - start) * scale + Math.min(start, side - (end - start) * scale);
  const moved = (stroke: Point[]) =>
    stroke.map(({ x, y }) => ({ x: place(x, across, paper.width), y: place(y, down, paper.height) }));
  return { paper, strokes: strokes.map(moved), current: moved(current) };
}

export function isSigned({ strokes, current }: Signature): boolean {
  return strokes.length > 0 && [...strokes, current].flat().length >= FEWEST_POINTS;
}

/** The stroke as an SVG path. */
export function pathFrom(points: Point[]): string {
  return points.map(({ x, y }, index) => `${index === 0 ? 'M' : 'L'} ${x.toFixed(1)} ${y.toFixed(1)}`).join(' ');
}
