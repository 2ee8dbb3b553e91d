/** The latest deliveries, newest first. The server may list them in another order. */
export function latestDeliveries<Delivery extends { deliveredAt?: string | undefined }>(
  deliveries: Delivery[],
  count: number,
): Delivery[] {
  const timeOf = ({ deliveredAt }: Delivery) => Date.parse(deliveredAt ?? '') || 0;
  return [...deliveries].sort((one, other) => timeOf(other) - timeOf(one)).slice(0, count);
}
