import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { UndeliveredAddress } from './address/UndeliveredAddress';
import type { CustomerSavedLocation } from './addresses';
import type { CheckoutQuote } from './quote';
import type { Obstacle } from './review/terms';

type OrderObstacleProps = {
  obstacle: Obstacle;
  /** Says in general that there is an obstacle. The reason stands below it. */
  title: string;
  location: CustomerSavedLocation | undefined;
  quote: CheckoutQuote | undefined;
};

/** Says why the basket cannot be ordered, in the same way in the basket, before paying and in the review. */
export function OrderObstacle({ obstacle, title, location, quote }: OrderObstacleProps) {
  if (obstacle.isUndelivered && location && quote) return <UndeliveredAddress location={location} quote={quote} />;
  return <V2Notice tone="warning" title={title} body={obstacle.reason} />;
}
