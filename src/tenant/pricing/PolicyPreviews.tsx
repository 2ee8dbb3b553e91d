import type { Dispatch, SetStateAction } from 'react';
import type { DeliveryFeePolicy } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';
import type { PreviewInputs } from './deliveryPolicyPreview';
import { PolicyPreviewRoad } from './PolicyPreviewRoad';
import { PolicyPreviewSimulation } from './PolicyPreviewSimulation';

export type PolicyPreviewsProps = {
  inputs: PreviewInputs;
  onInputs: Dispatch<SetStateAction<PreviewInputs>>;
  place: PolicyPlace;
  /** Nothing while what stands in the editor is no policy yet. */
  draft: DeliveryFeePolicy | undefined;
};

/** What the draft would cost customers, before anybody saves it. Both previews go to the same zone. */
export function PolicyPreviews({ place, draft, inputs, onInputs }: PolicyPreviewsProps) {
  const { simulation, road, destinationZoneId } = inputs;
  return (
    <>
      <PolicyPreviewSimulation
        draft={draft}
        destinationZoneId={destinationZoneId}
        inputs={simulation}
        onChange={(changed) => onInputs((now) => ({ ...now, simulation: { ...now.simulation, ...changed } }))}
        onDestination={(zoneId) => onInputs((now) => ({ ...now, destinationZoneId: zoneId }))}
      />
      <PolicyPreviewRoad
        place={place}
        draft={draft}
        destinationZoneId={destinationZoneId}
        inputs={road}
        onChange={(changed) => onInputs((now) => ({ ...now, road: { ...now.road, ...changed } }))}
      />
    </>
  );
}
