/** How a picture is zoomed (about its centre) and then moved, in points. */
export type ProofViewport = { scale: number; x: number; y: number };
type CanvasSize = { width: number; height: number };

const LARGEST = 4;

export const originalSize: ProofViewport = { scale: 1, x: 0, y: 0 };

/** Limits zoom and position, so that the picture always fills its canvas. */
export function constrainProofViewport(viewport: ProofViewport, { width, height }: CanvasSize): ProofViewport {
  const scale = Number.isFinite(viewport.scale) ? within(viewport.scale, 1, LARGEST) : 1;
  const most = (side: number) => (Math.max(0, side) * (scale - 1)) / 2;
  return { scale, x: offset(viewport.x, most(width)), y: offset(viewport.y, most(height)) };
}

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

// Adding 0 turns -0 into 0.
const offset = (value: number, most: number) => (Number.isFinite(value) ? within(value, -most, most) + 0 : 0);

type Touch = { pageX: number; pageY: number };

/** Number and position of the fingers on the screen. `distance` lies between the first two. */
export type FingerPositions = { fingers: number; x: number; y: number; distance: number };

export function fingerPositionsOf(touches: readonly Touch[]): FingerPositions {
  const [first = { pageX: 0, pageY: 0 }, second] = touches;
  const distance = second ? Math.hypot(second.pageX - first.pageX, second.pageY - first.pageY) : 0;
  return { fingers: touches.length, x: first.pageX, y: first.pageY, distance };
}

/** One finger moves the picture, two zoom it. */
export function followFingers(viewport: ProofViewport, from: FingerPositions, to: FingerPositions): ProofViewport {
  if (from.distance > 0) return { ...viewport, scale: (viewport.scale * to.distance) / from.distance };
  return { ...viewport, x: viewport.x + to.x - from.x, y: viewport.y + to.y - from.y };
}
