import { useState } from 'react';
import type { DeliveryFeePolicy } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';
import { PolicyPreviewRoad } from './PolicyPreviewRoad';
import { PolicyPreviewSimulation } from './PolicyPreviewSimulation';

type PolicyPreviewsProps = {
  place: PolicyPlace;
  /** Nothing while what stands in the editor is no policy yet. */
  draft: DeliveryFeePolicy | undefined;
};

/** What the draft would cost customers, before anybody saves it. Both previews go to the same zone. */
export function PolicyPreviews({ place, draft }: PolicyPreviewsProps) {
  const [destinationZoneId, setDestinationZoneId] = useState('');
  return (
    <>
      <PolicyPreviewSimulation {...{ draft, destinationZoneId }} onDestination={setDestinationZoneId} />
      <PolicyPreviewRoad {...{ place, draft, destinationZoneId }} />
    </>
  );
}
