import { View, type ViewProps } from 'react-native';

type LiveRegionProps = Pick<ViewProps, 'role' | 'style' | 'children'>;

/**
 * Screen readers say what appears or changes inside, one region after the other. Android would drop a view that draws
 * nothing, region and all.
 */
export function LiveRegion(view: LiveRegionProps) {
  return <View {...view} collapsable={false} accessibilityLiveRegion="polite" />;
}
