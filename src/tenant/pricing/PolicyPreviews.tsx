/*
 * Places the two price previews side by side in one tree and writes their changes back to the
 * shared inputs of the parent. Each preview sends only what changed, and the merge happens here.
 */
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
  /** Undefined while the form is invalid. */
  draft: DeliveryFeePolicy | undefined;
};

/** Price previews for a draft before it is saved. Both use the same destination zone. */
export function PolicyPreviews({ place, draft, inputs, onInputs }: PolicyPreviewsProps) {
  const { simulation, road, destinationZoneId } = inputs;
  // The updates work on the latest state, not on the inputs of this render, so two changes in
  // quick succession do not undo each other. The nested spread keeps the other fields of the same
  // preview, and the outer one keeps the other preview.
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
