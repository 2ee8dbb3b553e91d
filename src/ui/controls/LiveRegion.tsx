import { View, type ViewProps } from 'react-native';

type LiveRegionProps = Pick<ViewProps, 'role' | 'style' | 'children'> & {
  /** Interrupts what the screen reader is saying. */
  urgent?: boolean;
};

/** Screen readers say what appears or changes inside. Android would drop a view that draws nothing, region and all. */
export function LiveRegion({ urgent = false, ...view }: LiveRegionProps) {
  return <View {...view} collapsable={false} accessibilityLiveRegion={urgent ? 'assertive' : 'polite'} />;
}
