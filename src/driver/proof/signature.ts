type Point = { x: number; y: number };

export type Signature = {
  strokes: Point[][];
  /** The stroke that the finger is drawing. */
  current: Point[];
};

export const noSignature: Signature = { strokes: [], current: [] };

/** Fewer points are a dot or a slip of the finger, not a signature. */
const FEWEST_POINTS = 8;

export function beginStroke({ strokes }: Signature, at: Point): Signature {
  return { strokes, current: [at] };
}

export function continueStroke({ strokes, current }: Signature, at: Point): Signature {
  return { strokes, current: [...current, at] };
}

/** Ends the current stroke. A stroke without movement is dropped. */
export function endStroke({ strokes, current }: Signature): Signature {
  return { strokes: current.length > 1 ? [...strokes, current] : strokes, current: [] };
}

export function isSigned({ strokes, current }: Signature): boolean {
  return strokes.length > 0 && [...strokes, current].flat().length >= FEWEST_POINTS;
}

/** The stroke as an SVG path. */
export function pathFrom(points: Point[]): string {
  return points.map(({ x, y }, index) => `${index === 0 ? 'M' : 'L'} ${x.toFixed(1)} ${y.toFixed(1)}`).join(' ');
}
