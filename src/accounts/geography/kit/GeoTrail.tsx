import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { GeoButton } from './GeoButton';

type GeoTrailProps<Step> = {
  /** Name of the top level, such as the country. */
  top: string;
  /** The opened places, the outermost first. */
  trail: Step[];
  labelOf: (step: Step) => string;
  onMove: (trail: Step[]) => void;
};

/** The way back up to each place or area that was opened on the way down. */
export function GeoTrail<Step extends { id: string }>({ top, trail, labelOf, onMove }: GeoTrailProps<Step>) {
  return (
    <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={{ gap: 8 }}>
      <GeoButton label={top} icon="home-outline" onPress={() => onMove([])} />
      {trail.map((step, index) => (
        <GeoButton key={step.id} label={labelOf(step)} onPress={() => onMove(trail.slice(0, index + 1))} />
      ))}
    </SteadyScroll>
  );
}
