import { Circle, G, Svg } from 'react-native-svg';

/** With this radius the circumference is 100, so lengths on the ring are percentages. */
const RADIUS = 100 / (2 * Math.PI);
const WIDTH = 5;
const BOX = 2 * RADIUS + WIDTH;
/** Gap between two shares, whose colours may be similar. */
const GAP = 1;

type Share = { key: string; count: number; tone: string };

/** Ring chart of shares. Hidden from screen readers, since the numbers are written beside it. */
export function SharesRing({ shares, size }: { shares: Share[]; size: number }) {
  const total = shares.reduce((sum, { count }) => sum + count, 0);
  const centre = BOX / 2;
  let start = 0;
  const arcs = shares.map((share) => {
    const length = (100 * share.count) / total;
    const arc = { ...share, length, start };
    start += length;
    return arc;
  });
  return (
    <Svg aria-hidden width={size} height={size} viewBox={`0 0 ${BOX} ${BOX}`}>
      <G transform={`rotate(-90 ${centre} ${centre})`}>
        {arcs.map(({ key, tone, length, start: offset }) => (
          <Circle
            key={key}
            cx={centre}
            cy={centre}
            r={RADIUS}
            fill="none"
            stroke={tone}
            strokeWidth={WIDTH}
            strokeDasharray={shares.length > 1 ? `${length - GAP} ${100 - length + GAP}` : undefined}
            strokeDashoffset={-offset}
          />
        ))}
      </G>
    </Svg>
  );
}
