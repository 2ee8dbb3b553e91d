import { Circle, G, Svg } from 'react-native-svg';

/** With this radius, the length of the ring is 100, and a share of it is a percentage. */
const RADIUS = 100 / (2 * Math.PI);
const WIDTH = 5;
const BOX = 2 * RADIUS + WIDTH;
/** Parts two shares, whose tones may be alike. */
const GAP = 1;

type Share = { key: string; count: number; tone: string };

/** Parts of a whole. What it shows stands beside it in numbers, so a screen reader passes it over. */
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
