import { EmptyState, type EmptyStateProps } from '@/ui/controls/EmptyState';
import { useTheme } from '@/ui/theme/useTheme';
import { LinkNotice } from '@/ui/widgets/LinkNotice';
import { type AddressObstacle, useAddressObstacle } from './addressObstacle';

/** Says above stores that cannot deliver what is wrong with the address. A press leads to it. */
export function AddressNotice({ obstacle: { title, body, open } }: { obstacle: AddressObstacle }) {
  const { theme } = useTheme();
  return (
    <LinkNotice icon="location-outline" title={title} body={body} theme={theme} color={theme.tint} onPress={open} />
  );
}

/** Takes the place of an empty list of stores or offers. Where the address is to blame, it says so and leads there. */
export function NothingDelivered(empty: EmptyStateProps) {
  const obstacle = useAddressObstacle(true);
  if (!obstacle) return <EmptyState {...empty} />;
  const { title, body, action, open } = obstacle;
  return <EmptyState icon="location-outline" title={title} body={body} action={{ label: action, onPress: open }} />;
}
